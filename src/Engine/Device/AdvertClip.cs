namespace Velmora.Engine;

/// <summary>A clip with a reward for who watches it to its end. Closing it sooner gives none.</summary>
public sealed class AdvertClip : Behaviour, IDeviceScreen
{
    private Action<DeviceAnswer> _answer = static _ => { };
    private float _watched;
    private int _shownSeconds = -1;

    [FromTemplate] public Text Left { get; set; } = null!;

    [FromTemplate] public Picture Bar { get; set; } = null!;

    [FromTemplate] public Button Close { get; set; } = null!;

    /// <summary>How long it runs.</summary>
    public float Seconds { get; set; } = 10;

    public void Open(DeviceQuestion question, Action<DeviceAnswer> answer)
    {
        _answer = answer;
        Close.AddListener(Back);
    }

    public void Back()
    {
        Close.Interactable = false;
        _answer(_watched >= Seconds ? DeviceAnswer.Accept : DeviceAnswer.Cancel);
    }

    protected override void OnUpdate()
    {
        if (_watched >= Seconds)
        {
            return;
        }

        _watched += Clock.RealDelta;
        Bar.FillAmount = Math.Min(1, _watched / Seconds);
        var seconds = (int)MathF.Ceiling(Seconds - _watched);
        if (_watched >= Seconds)
        {
            Left.Key = "Device/Advert.Earned";
            Tween.PunchScale(Left.Object, 0.25f, 0.5f, 3).RealTime();
        }
        else if (seconds != _shownSeconds)
        {
            _shownSeconds = seconds;
            Left.Value = Stage.Texts.Format("Advert.Left", "Device", seconds);
        }
    }
}
