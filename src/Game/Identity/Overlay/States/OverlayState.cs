namespace Velmora.Game.VuvoVivovaRIR;

public abstract class OverlayState : IOverlayState
{
    private readonly Promise exitPromise = new();

    protected OverlayController overlay { get; private set; } = null!;

    protected TembricIdService service => overlay.service;

    protected ITembricIdAnalytics Analytics => overlay.Analytics;

    /// <summary>The state was left: answers that still arrive are for nobody.</summary>
    protected bool IsLeft { get; private set; }

    public virtual void OnEnterState(OverlayController controller) => overlay = controller;

    public virtual void OnExitState()
    {
        IsLeft = true;
        exitPromise.Resolve();
    }

    public IPromise GetExitPromise() => exitPromise;

    protected void TransitionToNotRegisteredState()
    {
        if (overlay.IsAccountSelectionScreenAvailable())
        {
            overlay.Transition(new AccountSelectionWindowState());
        }
        else
        {
            TransitionToLoginState();
        }
    }

    protected void TransitionToLoginState() => overlay.Transition(
        overlay.ShouldLoginScreenBeSplitted() ? new EmailOrFacebookWindowState() : new LoginWithEmailWindowState(null, null));

    /// <summary>The server does not know the account's token any more. Its address stays, and asks for a code when it is chosen.</summary>
    protected void ProcessExpiredTokenCase()
    {
        if (service.Account?.internalAccount.email is { } email)
        {
            service.LocalStorage!.AddSavedEmail(email, "");
        }

        service.RemoveAccount();
        TransitionToNotRegisteredState();
    }
}
