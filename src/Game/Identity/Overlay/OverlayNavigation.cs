namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>One state of the overlay at a time.</summary>
public interface IOverlayState
{
    void OnEnterState(OverlayController overlay);

    void OnExitState();

    /// <summary>Resolved when the state's window has left the screen.</summary>
    IPromise GetExitPromise();
}

/// <summary>Leads from state to state. The next one is current at once, and entered when the old one has gone.</summary>
public sealed class OverlayNavigation(OverlayController overlay)
{
    private IOverlayState? current;

    public void Start(IOverlayState initial)
    {
        current = initial;
        initial.OnEnterState(overlay);
    }

    public void Transition(IOverlayState next)
    {
        var old = current;
        current = next;
        old!.OnExitState();
        old.GetExitPromise().Done(() => current?.OnEnterState(overlay));
    }

    public void Stop()
    {
        var last = current;
        current = null;
        last?.OnExitState();
    }
}
