/*
 * Builds one log line that names the current page and each hold, and adds a window, popups, a spin
 * or the map only while they are in the way.
 */
namespace Velmora.Game;

/// <summary>Who keeps the player waiting, for logs.</summary>
public sealed partial class Turns
{
    public string Describe()
    {
        List<string> facts = [$"page {Page}", .. _holds.Select(hold => $"{hold.By} holds {hold.Acts}")];
        Add(Windows?.activeWindow is not null, $"window {Windows?.activeWindow?.GetType().Name}");
        Add(session.uiManager?.IsPopupOpened() == true, $"popups {session.uiManager?.Describe()}");
        Add(Slots?.slotMachine.isSpinClicked == true, "a spin is under way");
        Add(session.mapWindow is { IsOpen: true }, "the map is open");
        return string.Join("; ", facts);

        // Both arguments are worked out before the call, even for a fact that is then dropped, so
        // the texts must bear a missing window.
        void Add(bool holds, string fact)
        {
            if (holds)
            {
                facts.Add(fact);
            }
        }
    }
}
