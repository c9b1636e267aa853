/*
 * Opens the map and lets three things end the flight: the map's own action, the skip button and a
 * time limit. All of them meet in Leave, which heeds the first alone, switches to the village and
 * finishes when that switch calls back.
 */
namespace Velmora.Game;

/// <summary>Flies over the map to the player's island.</summary>
public sealed class MapCutsceneNode : ActionNode
{
    /// <summary>The flight, and some more.</summary>
    private const double LongestFlight = 25;

    private bool _isLeaving;

    protected override void Start()
    {
        if (Tutorial.gm.mapWindow is not { } map)
        {
            GiveUp("there is no map");
            return;
        }

        // Without this, a second start of the same node would find Leave already shut and not
        // finish.
        _isLeaving = false;
        map.OpenWindow();
        map.SetFUEAction(Leave);
        Elements.SkipButton.SetSkipAction(() =>
        {
            map.SkipFUECuscene();
            Leave();
        });
        After(LongestFlight, Leave);
    }

    protected override void Release()
    {
        Elements.SkipButton.Hide();
        Tutorial.gm.mapWindow?.EnableElementsAfterFUE();
    }

    private void Leave()
    {
        if (_isLeaving)
        {
            return;
        }

        _isLeaving = true;
        Elements.SkipButton.Hide();
        Windows.SwitchState(WindowsManager.States.Village, isNeedAnim: true, () =>
        {
            // The map stays open until the switch calls back.
            Tutorial.gm.mapWindow?.CloseWindow();
            Finish();
        });
    }
}
