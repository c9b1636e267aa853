/*
 * Brings up the back office and then the identity service as one of the game's start tasks, and
 * stays registered as logger and listener after that. Entering the inProgress state starts the
 * work, and the outcome arrives in OnInitialized or OnInitializationFailed, which end or fail the
 * task. Later calls come from the account overlay: they store a changed user and give input back
 * to the game.
 */
using Velmora.Game.VuvoVivovaRIR;

namespace Velmora.Game;

/// <summary>Starts the identity service, and hears from it for the whole run.</summary>
public sealed class BackOfficeTembricIDTask : AppTaskBase, IIdentityLogger, ITembricIdInitializationListener, ITembricIdOverlayListener
{
    private static bool IsDebugged => core.environmentSettings.debugMask.HasFlag(DebugMask.DebugBackOffice);

    public void LogDebug(string text)
    {
        if (IsDebugged)
        {
            Log.Info(text);
        }
    }

    /// <summary>
    /// Errors of the service are shown only while back office debugging is on. Failures that
    /// concern the game are logged directly by the listener methods below.
    /// </summary>
    public void LogError(string text)
    {
        if (IsDebugged)
        {
            Log.Error(text);
        }
    }

    /// <summary>
    /// The account must not be null here. Its id is stored before the state changes, so whatever
    /// waits for the task finds the user in place.
    /// </summary>
    public void OnInitialized(VuvoVivovaRIR.Account? account)
    {
        core.localStorage!.SetUser(account!.Id);
        state = State.ended;
    }

    public void OnInitializationFailed(VuvoVivovaRIR.Account? account, string reason)
    {
        error = $"OnTembricIDInitializationFailed account: {account?.Id}|| reason: {reason}";
        Log.Error(error);
        state = State.fail;
    }

    public void OnOverlayClosed(VuvoVivovaRIR.Account? account)
    {
        var storage = core.localStorage!;
        // A null account leaves the stored user as it was, and an unchanged id isn't written
        // again.
        if (account is not null && storage.lastQXID != account.Id)
        {
            storage.SetUser(account.Id);
        }

        EndOverlay();
    }

    public void OnOverlayError(string reason)
    {
        error = $"OnTembricIDOverlayError with reason: {reason}";
        Log.Error(error);

        // Whoever opened the overlay waits for its end: the account is the same as before.
        EndOverlay();
    }

    public void OnFacebookLoginRequired(IFacebookTokenCallback callback)
    {
        var facebook = core.Stage.Device.SignIn("facebook");
        // Drops a session that may still be open, so that the token comes from a fresh login.
        facebook.SignOut();
        AnalyticsMessages.Send(AnalyticsEvents.FacebookLoginStart, Account.FBConnectTrigger.FBMigration);
        // Each outcome leads to one call on the callback, which keeps its rule of a single answer.
        // Any status other than success or cancellation counts as an error.
        facebook.SignIn(answer =>
        {
            switch (answer.Status)
            {
                case SignInStatus.Success:
                    callback.SendToken(answer.Token);
                    break;
                case SignInStatus.Cancelled:
                    callback.SendCancelled();
                    break;
                default:
                    callback.SendError();
                    break;
            }
        });
    }

    public void OnFacebookUnlinked()
    {
    }

    public void OnGooglePlayGamesUnlinked()
    {
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            InitBackOffice();
        }
    }

    private void EndOverlay()
    {
        Messages.Send(MsgName.INPUT_MANAGER_BLOCK, false, this);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        Messages.Send(MsgName.TEMBRIC_ID_ON_OVERLAY_CLOSED);
    }

    /// <summary>
    /// Logging and the choice of server environment are set before InitSDK, so that they already
    /// hold while it runs.
    /// </summary>
    private void InitBackOffice()
    {
        BackOffice.LogEnable = IsDebugged;
        TembricId.SetLogger(this);
        TembricSettings.Instance.isProduction = core.environmentSettings.isProd;
        BackOffice.InitSDK();
        // InitSDK may be finished on return. Waiting for the event then could mean waiting
        // forever, so the identity service is started at once.
        if (BackOffice.IsInitialized)
        {
            TembricId.Init(this);
        }
        else
        {
            BackOffice.Initialize += Start;
        }

        void Start(bool isReady)
        {
            // Unsubscribes first, so a repeated event can't start the identity service twice.
            BackOffice.Initialize -= Start;
            TembricId.Init(this);
        }
    }
}
