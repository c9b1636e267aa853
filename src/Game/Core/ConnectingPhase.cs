/*
 * Gives derived phases three steps to drive: AskServers starts the prelogin, FollowServerState
 * picks the next task from environmentStatus, and RetryAfterFailure leads from a failed task
 * through the disconnect to a new try. Progress is kept in the states of the tasks, which
 * AskServers and RetryAfterFailure test before they act. The task properties start as null, so a
 * derived phase has to assign them before it uses these steps.
 */
namespace Velmora.Game;

/// <summary>
/// What the start-up and the check before a later login share: the servers are asked for their state, the content is
/// brought up to date, and what fails is told and tried again.
/// </summary>
public abstract class ConnectingPhase : AppPhaseBase
{
    protected PreloginTask Prelogin { get; set; } = null!;

    protected DisconnectTask Disconnect { get; set; } = null!;

    protected TechnicalWorksTask Maintenance { get; set; } = null!;

    protected SomethingWentWrongTask SomethingWentWrong { get; set; } = null!;

    protected HardUpdateTask HardUpdate { get; set; } = null!;

    protected DownloadBundlesJSONTask BundleList { get; set; } = null!;

    protected DownloadGameSettingsJSONTask Settings { get; set; } = null!;

    protected DowndloadBundlesTask Bundles { get; set; } = null!;

    protected ProgressBarTask Progress { get; set; } = null!;

    protected InstantiateMainPrefabTask MainScreen { get; set; } = null!;

    /// <summary>Something failed that only another try can mend.</summary>
    protected virtual bool CheckDisconnectState() =>
        Prelogin.state == State.fail || BundleList.state == State.fail || Settings.state == State.fail || Bundles.state == State.fail;

    protected virtual void StartDisconnect()
    {
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
        Disconnect.RunFromInitState();
        // Prelogin, BundleList and Settings are left alone here: a failure in one of them stays
        // visible to CheckDisconnectState until StopDisconnect resets it.
        Reset(Bundles, core.DownloadRuntimeBundlesTask, Progress);
    }

    protected virtual void StopDisconnect() => Reset(Progress, BundleList, Settings, Disconnect, Prelogin);

    /// <summary>The servers let the player in.</summary>
    protected virtual void GoOnline()
    {
        // Only the bundle list and the settings are started; starting Bundles is left to the
        // derived phase.
        BundleList.RunFromInitState();
        Settings.RunFromInitState();
    }

    protected void FollowServerState()
    {
        switch (core.environmentSettings.environmentStatus)
        {
            case EnvironmentState.offline:
                Maintenance.RunFromInitState();
                break;
            case EnvironmentState.online:
                GoOnline();
                break;
            case EnvironmentState.internalPreloginError:
                SomethingWentWrong.RunFromInitState();
                break;
            default:
                // Any status without a case of its own ends up here, including one added to the
                // enum later.
                HardUpdate.RunFromInitState();
                break;
        }
    }

    protected void AskServers()
    {
        // A prelogin that runs, has ended or has failed is not started again until it is reset,
        // and none starts while the disconnect is in progress.
        if (Prelogin.state == State.init && Disconnect.state != State.inProgress)
        {
            Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.ConnectPopup);
            Prelogin.RunFromInitState();
        }
    }

    /// <summary>False when nothing has failed.</summary>
    protected bool RetryAfterFailure()
    {
        if (!CheckDisconnectState())
        {
            return false;
        }

        // One failure takes several calls. If Settings fails, the first call starts the
        // disconnect, calls during it change nothing, and the first call after it resets the tasks
        // for another try.
        if (Disconnect.state == State.init)
        {
            StartDisconnect();
        }
        else if (Disconnect.state != State.inProgress)
        {
            StopDisconnect();
        }

        // Also true while the disconnect is still running, so the caller can hold back its normal
        // steps until the failure is cleared.
        return true;
    }
}
