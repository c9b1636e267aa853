namespace Velmora.Engine;

/// <summary>
/// What a phone would offer, answered by this machine. A stage without a window keeps its data in a folder
/// that goes with it and answers every question as <see cref="Screens"/> says.
/// </summary>
public sealed class Device : IDisposable
{
    private const string OwnPage = "page:";
    private const string Market = "market:";

    private readonly Stage _stage;
    private readonly Dictionary<string, RewardedVideos> _videos = [];
    private readonly Dictionary<string, SignInProvider> _providers = [];
    private readonly Dictionary<string, NativeClass> _natives = [];
    private readonly List<CallFile> _callFiles = [];
    private readonly List<string> _openedLinks = [];
    private string? _folder;
    private bool _ownsFolder;
    private Preferences? _preferences;

    internal Device(Stage stage)
    {
        _stage = stage;
        Screens = new ScriptedScreens(stage);
        Facts = new DeviceFacts(this);
        Notifications = new Notifications(this);
        Store = new Store(stage, this);
    }

    /// <summary>The private folder. Set it before anything is read from it.</summary>
    public string DataFolder
    {
        get
        {
            if (_folder is null)
            {
                _folder = Directory.CreateTempSubdirectory("velmora-").FullName;
                _ownsFolder = true;
            }

            return _folder;
        }

        set
        {
            Directory.CreateDirectory(value);
            _folder = Path.GetFullPath(value);
            _preferences = null;
        }
    }

    public Preferences Preferences => _preferences ??= new Preferences(Path.Combine(DataFolder, "preferences.json"));

    public DeviceFacts Facts { get; }

    /// <summary>How the player is asked about purchases, sign-ins, shares and adverts.</summary>
    public IDeviceScreens Screens { get; set; }

    public Notifications Notifications { get; }

    public Store Store { get; }

    public IClipboard Clipboard { get; set; } = new MemoryClipboard();

    /// <summary>Opens an address outside the program; false when the system cannot.</summary>
    public Func<string, bool> LinkOpener { get; set; } = static _ => true;

    /// <summary>Addresses given to the system, oldest first.</summary>
    public IReadOnlyList<string> OpenedLinks => _openedLinks;

    /// <summary>The screen does not go dark while nobody touches it.</summary>
    public bool KeepAwake { get; set; }

    /// <summary>The link that started the program, or was followed last; or empty.</summary>
    public string LaunchLink { get; set; } = "";

    /// <summary>The folder of a program for the current user.</summary>
    public static string FolderFor(string program) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), program);

    /// <summary>An advertising network by name.</summary>
    public RewardedVideos Videos(string network)
    {
        if (!_videos.TryGetValue(network, out var videos))
        {
            _videos[network] = videos = new RewardedVideos(_stage, this, network);
        }

        return videos;
    }

    /// <summary>A class of the platform's own libraries, by name.</summary>
    public NativeClass Native(string name)
    {
        if (!_natives.TryGetValue(name, out var found))
        {
            _natives[name] = found = new NativeClass(name);
        }

        return found;
    }

    /// <summary>Somewhere to sign in, by name: "facebook", "google", "apple" and others.</summary>
    public SignInProvider SignIn(string provider)
    {
        if (!_providers.TryGetValue(provider, out var found))
        {
            _providers[provider] = found = new SignInProvider(this, provider);
        }

        return found;
    }

    /// <summary>Keeps what some methods of a class are told from now on: it would leave the machine elsewhere, and stays in a file here.</summary>
    /// <param name="name">Of the file in the folder "reports".</param>
    public void Keep(string name, NativeClass told, params string[] methods) => _callFiles.Add(new CallFile(this, _stage.Background, name, told, methods));

    /// <summary>The address leads to a page of the program's own, not out of it.</summary>
    public static bool IsOwnPage(string address) => address.StartsWith(OwnPage, StringComparison.Ordinal);

    /// <summary>
    /// Opens "page:NAME" here, and a web or mail address outside the program. Others are refused: they could start anything.
    /// There is no store of programs: in its place a page tells about other games.
    /// When the system opens nothing, the player reads why, and the address.
    /// </summary>
    public bool OpenLink(string address)
    {
        if (IsOwnPage(address))
        {
            _openedLinks.Add(address);
            Show(address[OwnPage.Length..]);
            return true;
        }

        if (address.StartsWith(Market, StringComparison.Ordinal))
        {
            _openedLinks.Add(address);
            Show("Games");
            return true;
        }

        if (!Uri.TryCreate(address, UriKind.Absolute, out var link) || link.Scheme is not ("http" or "https" or "mailto"))
        {
            Log.Warning($"Not opened, for it is no web or mail address: {address}");
            return false;
        }

        _openedLinks.Add(address);
        if (LinkOpener(link.AbsoluteUri))
        {
            return true;
        }

        Show("Outside", address);
        return false;
    }

    /// <summary>A link that leads here was followed elsewhere: the player was away for it, and is back.</summary>
    public void FollowLink(string link)
    {
        _stage.Pause(true);
        LaunchLink = link;
        _stage.Pause(false);
        _stage.Focus(true);
    }

    /// <summary>Offers a text to other programs. The stage is out of focus meanwhile. It ends with whether the player took it.</summary>
    public void Share(string title, string text, Action<bool>? ended = null)
    {
        _stage.Focus(false);
        Screens.Ask(new DeviceQuestion(DeviceQuestionKind.Share, title, text), answer =>
        {
            if (answer == DeviceAnswer.Accept)
            {
                Clipboard.Text = text;
            }

            _stage.Focus(true);
            ended?.Invoke(answer == DeviceAnswer.Accept);
        });
    }

    /// <summary>Shows a code that a letter would bring, since no mail is sent.</summary>
    public void ReceiveMail(string address, string code) => Screens.Ask(new DeviceQuestion(DeviceQuestionKind.Mail, address, code), answer =>
    {
        if (answer == DeviceAnswer.Accept)
        {
            Clipboard.Text = code;
        }
    });

    private void Show(string page, string detail = "") =>
        Screens.Ask(new DeviceQuestion(DeviceQuestionKind.Page, page, detail), static _ => { });

    public void Dispose()
    {
        _callFiles.ForEach(static file => file.Dispose());

        if (_ownsFolder)
        {
            try
            {
                Directory.Delete(_folder!, recursive: true);
            }
            catch (IOException error)
            {
                Log.Exception(error, "A temporary folder stays behind");
            }
        }
    }

    /// <summary>Lets what waits for its time come; the window calls it while minimised too.</summary>
    internal void Update() => Notifications.Update();
}
