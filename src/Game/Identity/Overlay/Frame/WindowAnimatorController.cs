/*
 * Plays a window's opening and closing clips and calls back when each is over. Open and Close both
 * start the routine Change, which lets the opposite clip run out, plays its own, waits for its end
 * and then calls finished. Window uses these callbacks to resolve its opening promise and to hide
 * itself.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Lets a window come and go by the clips of the animator beside it.</summary>
public sealed class WindowAnimatorController : Behaviour
{
    public const string ANIMATION_NAME_OPEN = "OpenWindow";
    public const string ANIMATION_NAME_CLOSE = "CloseWindow";
    public const string ANIMATION_NAME_OPEN_PORTRAIT = "OpenWindowPortrait";
    public const string ANIMATION_NAME_CLOSE_PORTRAIT = "CloseWindowPortrait";
    public const string ANIMATION_NAME_IDLE = "Idle";

    private Animator _clips = null!;

    private string OpenClip => ForScreen(ANIMATION_NAME_OPEN, ANIMATION_NAME_OPEN_PORTRAIT);

    private string CloseClip => ForScreen(ANIMATION_NAME_CLOSE, ANIMATION_NAME_CLOSE_PORTRAIT);

    /// <summary>Opens the window. A closing that still waited its turn is off: it would hide what has just opened.</summary>
    public void Open(Action finished)
    {
        StopAllRoutines();
        StartRoutine(Change(CloseClip, OpenClip, finished));
    }

    /// <summary>
    /// Does not stop a running opening but waits for its clip, so the opening's callback still
    /// comes.
    /// </summary>
    public void Close(Action finished) => StartRoutine(Change(OpenClip, CloseClip, finished));

    /// <summary>
    /// The dropped routines never call finished, so the caller has to do what depends on it.
    /// </summary>
    public void StopAll() => StopAllRoutines();

    protected override void OnCreated() => _clips = Object.Get<Animator>() ?? throw new InvalidDataException($"{this} has no clips.");

    /// <summary>
    /// An animator without the portrait clip falls back to the general one.
    /// </summary>
    private string ForScreen(string clip, string portraitClip) => Stage.Aspect < 1 && _clips.HasState(portraitClip) ? portraitClip : clip;

    private bool IsPlaying(string clip) => _clips.CurrentState == clip && _clips.NormalizedTime < 1;

    private IEnumerator<Wait> Change(string before, string clip, Action finished)
    {
        while (IsPlaying(before))
        {
            yield return Wait.NextFrame;
        }

        _clips.Play(clip);
        // The loop below reads CurrentState; the wait gives the animator time to take up the clip,
        // or the loop could end at once.
        yield return Wait.EndOfFrame;
        while (IsPlaying(clip))
        {
            yield return Wait.NextFrame;
        }

        finished();
    }
}
