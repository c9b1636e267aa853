namespace Velmora.Engine;

/// <summary>A clip with a reward for who watches it to its end. Closing it sooner gives none, and the player is told so first.</summary>
public sealed class AdvertClip : Behaviour, IDeviceScreen
{
    private const string ShownKey = "AdvertsShown";

    private Action<DeviceAnswer> _answer = static _ => { };
    private float _seconds;
    private float _watched;
    private int _shownSeconds = -1;

    [FromTemplate] public Text Left { get; set; } = null!;

    [FromTemplate] public Picture Bar { get; set; } = null!;

    [FromTemplate] public Button Close { get; set; } = null!;

    /// <summary>Asks whether to give up the reward; the clip runs on meanwhile.</summary>
    [FromTemplate] public SceneObject Warning { get; set; } = null!;

    [FromTemplate] public Button Stay { get; set; } = null!;

    [FromTemplate] public Button Leave { get; set; } = null!;

    /// <summary>Where the scene plays.</summary>
    [FromTemplate] public SceneObject Screen { get; set; } = null!;

    /// <summary>Templates with an <see cref="AdvertScene"/>; each is shown in its turn.</summary>
    [FromTemplate] public List<string> Scenes { get; set; } = [];

    protected override void OnEnabled() => Stage.Renderer.ShowsFilm = true;

    protected override void OnDisabled() => Stage.Renderer.ShowsFilm = false;

    public void Open(DeviceQuestion question, Action<DeviceAnswer> answer)
    {
        _answer = answer;
        Close.AddListener(Back);
        Stay.AddListener(Back);
        Leave.AddListener(() => End(DeviceAnswer.Cancel));
        var shown = Stage.Device.Preferences.GetInt(ShownKey);
        Stage.Device.Preferences.Set(ShownKey, (shown + 1) % Scenes.Count);
        if (Stage.Assets.Template(Scenes[shown % Scenes.Count])?.Instantiate(Screen).Get<AdvertScene>() is not { } scene)
        {
            // Whoever waits for the clip must hear of its end.
            Stage.Post(() => answer(DeviceAnswer.Fail));
            return;
        }

        _seconds = scene.Seconds;
    }

    public void Back()
    {
        if (_watched >= _seconds)
        {
            End(DeviceAnswer.Accept);
            return;
        }

        Warning.SetActive(!Warning.ActiveSelf);
    }

    protected override void OnUpdate()
    {
        if (_watched >= _seconds)
        {
            return;
        }

        _watched += Clock.RealDelta;
        Bar.FillAmount = Math.Min(1, _watched / _seconds);
        var seconds = (int)MathF.Ceiling(_seconds - _watched);
        if (_watched >= _seconds)
        {
            Left.Key = "Device/Advert.Earned";
            Warning.SetActive(false);
            Tween.PunchScale(Left.Object, 0.25f, 0.5f, 3).RealTime();
            Tween.PunchScale(Close.Object, 0.25f, 0.5f, 3).RealTime();
        }
        else if (seconds != _shownSeconds)
        {
            _shownSeconds = seconds;
            Left.Value = Stage.Texts.Format("Advert.Left", "Device", seconds);
        }
    }

    private void End(DeviceAnswer answer)
    {
        Close.Interactable = Leave.Interactable = false;
        _answer(answer);
    }
}
