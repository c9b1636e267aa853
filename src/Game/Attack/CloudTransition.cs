using System.Numerics;

namespace Velmora.Game;

/// <summary>Clouds close over the screen, the scenery changes behind them, and they part again.</summary>
public abstract class CloudTransition : Behaviour
{
    /// <summary>Seconds after which the clouds part whatever lies behind them.</summary>
    private const double LongestWait = 20;
    private const float CloseTime = 0.45f;

    private readonly List<Vector2> _places = [];
    private WindowsManager? _windowsManager;
    private bool _isBundleLoaded;

    [FromTemplate] public SceneObject cover { get; set; } = null!;

    /// <summary>Each hangs where it hides its part of the screen.</summary>
    [FromTemplate] public SceneObject clouds { get; set; } = null!;

    protected abstract SoundtrackType Soundtrack { get; }

    public void Init(WindowsManager windowsManager) => _windowsManager ??= windowsManager;

    public void StartTransitionAnimation(Action callback, bool isBundleLoaded)
    {
        StopAllRoutines();
        _isBundleLoaded = isBundleLoaded;
        cover.SetActive(true);
        AudioController.Instance?.PlaySoundtrackWithVolumeDecrease(Soundtrack);
        StartRoutine(Play(callback));
    }

    /// <summary>The target's bundle has arrived; the clouds may be waiting for it.</summary>
    public void CheckIfBundleLoaded() => _isBundleLoaded = true;

    protected override void OnCreated()
    {
        _places.AddRange(clouds.Children.Select(cloud => cloud.LocalPosition));
        cover.SetActive(false);
    }

    private IEnumerator<Wait> Play(Action callback)
    {
        AudioController.Instance?.PlayOneShot("clouds_in");
        Move(isClosing: true);
        yield return Wait.Seconds(CloseTime + 0.1);
        callback();
        var until = Clock.Now + LongestWait;
        yield return Wait.Until(() => _isBundleLoaded || Clock.Now >= until);
        yield return Wait.Seconds(0.2);
        AudioController.Instance?.PlayOneShot("clouds_out");
        Move(isClosing: false);
        yield return Wait.Seconds(CloseTime + 0.1);
        cover.SetActive(false);
    }

    private void Move(bool isClosing)
    {
        for (var i = 0; i < _places.Count; i++)
        {
            var cloud = clouds.Children[i];
            var away = _places[i] + new Vector2(MathF.Sign(_places[i].X) * 1900, 0);
            cloud.LocalPosition = isClosing ? away : _places[i];
            Tween.MoveLocal(cloud, isClosing ? _places[i] : away, CloseTime).Ease(isClosing ? Ease.OutCubic : Ease.InCubic).Delay(i % 4 * 0.03f);
        }
    }
}
