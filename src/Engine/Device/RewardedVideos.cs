namespace Velmora.Engine;

/// <summary>
/// An advertising network that rewards who watches. Every show that begins ends with either
/// <see cref="Closed"/> or <see cref="ShowFailed"/>, on the main thread.
/// </summary>
public sealed class RewardedVideos
{
    /// <summary>No video was ready, or it could not be shown.</summary>
    private const int ShowError = 510;

    private readonly Stage _stage;
    private readonly Device _device;
    private bool _isShowing;
    private bool _isLoaded;

    internal RewardedVideos(Stage stage, Device device, string network) => (_stage, _device, Network) = (stage, device, network);

    /// <summary>A video was loaded for a placement.</summary>
    public event Action<string>? Cached;

    /// <summary>There is a video, or there is none any more.</summary>
    public event Action<bool>? AvailabilityChanged;

    public event Action<string>? Opened;

    public event Action<string>? Started;

    public event Action<string>? Ended;

    /// <summary>The video was watched to its reward.</summary>
    public event Action<string>? Rewarded;

    public event Action<string>? Closed;

    /// <summary>Placement, error code and description.</summary>
    public event Action<string, int, string>? ShowFailed;

    public string Network { get; }

    public bool IsInitialized { get; private set; }

    /// <summary>The application's key at the network.</summary>
    public string AppKey { get; private set; } = "";

    public string UserId { get; set; } = "";

    /// <summary>The network has videos to give; off, nothing ever loads.</summary>
    public bool HasVideos { get; set; } = true;

    public bool IsReady => IsInitialized && _isLoaded && !_isShowing && HasVideos;

    /// <summary>Starts the network, which then loads a first video.</summary>
    public void Initialize(string appKey)
    {
        AppKey = appKey;
        IsInitialized = true;
        Load(null);
    }

    /// <summary>Asks for a video to be loaded.</summary>
    public void Cache(string placement)
    {
        if (IsInitialized)
        {
            Load(placement);
        }
    }

    public void Show(string placement)
    {
        if (!IsReady)
        {
            _stage.Post(() => ShowFailed?.Invoke(placement, ShowError, "No video is ready"));
            return;
        }

        _isShowing = true;
        _isLoaded = false;

        // The next video comes while this one plays.
        Load(null);
        AvailabilityChanged?.Invoke(false);

        // Asked first: whatever listeners do, the show has an end.
        _device.Screens.Ask(new DeviceQuestion(DeviceQuestionKind.Advert, Network, placement), answer => End(placement, answer));
        Opened?.Invoke(placement);
        Started?.Invoke(placement);
    }

    private void End(string placement, DeviceAnswer answer)
    {
        _isShowing = false;
        if (answer == DeviceAnswer.Fail)
        {
            ShowFailed?.Invoke(placement, ShowError, "The video could not be shown");
            return;
        }

        try
        {
            if (answer == DeviceAnswer.Accept)
            {
                Ended?.Invoke(placement);
                Rewarded?.Invoke(placement);
            }
        }
        finally
        {
            // Whatever the reward leads to, the game goes on only when it hears that the advert is over.
            Closed?.Invoke(placement);
        }
    }

    private void Load(string? placement) => _stage.Post(() =>
    {
        if (!HasVideos)
        {
            return;
        }

        if (!_isLoaded)
        {
            _isLoaded = true;
            AvailabilityChanged?.Invoke(true);
        }

        if (placement is not null)
        {
            Cached?.Invoke(placement);
        }
    });
}
