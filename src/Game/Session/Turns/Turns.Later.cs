namespace Velmora.Game;

/// <summary>Presses that come a moment too early.</summary>
public sealed partial class Turns
{
    /// <summary>Seconds after which the player has forgotten his press.</summary>
    private const double LongestWait = 4;

    private Routine? _kept;

    /// <summary>
    /// For a press that had to be refused: when only running reels, a rising building or the moving strip were in its way, it is made
    /// once they are done. It is forgotten when something else comes between: another press, a popup, a lesson, what the reels have dealt.
    /// </summary>
    /// <param name="mayPress">What else it waits for.</param>
    public void Later(Action press, Func<bool>? mayPress = null)
    {
        _kept?.Stop();
        if (!IsFree() && IsUncovered && !session.isAutoSpin && !FUEManager.Instance.IsPlaying())
        {
            _kept = session.Start(PressWhenFree());
        }

        bool IsFree() => MayMove() && mayPress?.Invoke() != false;

        IEnumerator<Wait> PressWhenFree()
        {
            var stage = Core.Instance.Stage;
            var (page, until) = (Page, stage.Clock.Now + LongestWait);

            // Twice: what waits for the same moment, such as a lesson, goes first.
            for (var free = 0; free < 2; free = IsFree() ? free + 1 : 0)
            {
                yield return Wait.NextFrame;
                if (Page != page || !IsUncovered || FUEManager.Instance.IsPlaying() || stage.Input.WentDown || stage.Clock.Now > until)
                {
                    yield break;
                }
            }

            press();
        }
    }
}
