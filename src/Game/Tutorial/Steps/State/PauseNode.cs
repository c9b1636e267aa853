/*
 * Finishes after Duration, or at once when a resumed checkpoint has asked to skip the pause.
 */
namespace Velmora.Game;

/// <summary>Leaves the player a moment to look.</summary>
[Unread("WaitForAnyKey", "_endTime")]
public sealed class PauseNode : ActionNode
{
    public float Duration { get; set; }

    protected override void Start()
    {
        if (Settings.SkipPauseNodeAfterCheckpoint)
        {
            // Cleared here so that one pause is left out and later ones run in full.
            Settings.SkipPauseNodeAfterCheckpoint = false;
            Finish();
        }
        else
        {
            After(Duration, Finish);
        }
    }
}
