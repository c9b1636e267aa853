/*
 * Gets settings, bundles and the main screen ready as a set of tasks. Each CHANGE_TASK_STATUS
 * message calls Process, which looks at the states again and starts what can go on. It runs many
 * times, so its steps have to bear repeating, which RunFromInitState and the state checks see to.
 * The phase ends when Bundles, MainScreen and Settings have all ended.
 */
namespace Velmora.Game;

/// <summary>The shortened start-up before a login that does not follow the start-up itself.</summary>
public sealed class ValidateSettingsPhase : ConnectingPhase
{
    /// <summary>A retry finds the new list in memory, but not yet what it lists.</summary>
    private bool _isListNew;

    /// <summary>
    /// True only until the phase ends, as Process then clears the sub-state. During a relogin this
    /// class does not start the loading bar.
    /// </summary>
    private bool IsRelogin => core.lastGamePhaseSubState == SubState.relogin;

    public override void Process()
    {
        if (core.lastGamePhaseSubState is SubState.changeTembricId or SubState.relogin or SubState.newSession)
        {
            // At once: the last session's screen is gone at the end of this frame.
            Messages.SendImmidiatly(MsgName.OPEN_CORE_POPUP, CoreUIEnum.CharacterAnimationPopup);
        }

        if (Prelogin.state == State.ended)
        {
            FollowServerState();
        }
        else
        {
            AskServers();
        }

        Answered(Maintenance);
        Answered(SomethingWentWrong);
        DownloadBundles();
        // The last condition keeps a later pass from ending the phase a second time.
        if (Bundles.state == State.ended && MainScreen.state == State.ended && Settings.state == State.ended && state != State.ended)
        {
            // The reason for this login is used up; left in place, it would be taken for the
            // reason of the next one.
            core.lastGamePhaseSubState = SubState.NAN;
            Progress.state = State.ended;
            state = State.ended;
        }

        // Comes last, so that it sees the states that the steps above have left.
        RetryAfterFailure();
    }

    public override void Close()
    {
        // A task added in Init has to be listed here as well, or it outlives the phase.
        foreach (var task in new AppTaskBase[]
        {
            Prelogin, Disconnect, BundleList, Settings, Bundles, Progress, Maintenance, SomethingWentWrong, HardUpdate, MainScreen,
        })
        {
            DelTask(task);
        }
    }

    protected override void Init()
    {
        Messages.Subscribe(MsgName.CHANGE_TASK_STATUS, this, Process);
        Prelogin = AddTask(new PreloginTask());
        Disconnect = AddTask(new DisconnectTask());
        Maintenance = AddTask(new TechnicalWorksTask());
        SomethingWentWrong = AddTask(new SomethingWentWrongTask());
        BundleList = AddTask(new DownloadBundlesJSONTask());
        Settings = AddTask(new DownloadGameSettingsJSONTask());
        Bundles = AddTask(new DowndloadBundlesTask(true));
        Progress = AddTask(new ProgressBarTask());
        HardUpdate = AddTask(new HardUpdateTask());
        MainScreen = AddTask(new InstantiateMainPrefabTask());
        // The first pass is made by hand, once the tasks that it reads exist; their changes bring
        // the later ones.
        Process();
    }

    private void Answered(NoticeTask notice)
    {
        // Prelogin is reset together with the notice, so that a later pass asks the servers again
        // instead of following the old answer.
        if (notice.state == State.ended)
        {
            Reset(Prelogin, notice);
        }
    }

    private void DownloadBundles()
    {
        // While the bundles are in progress no case applies, and the pass changes nothing here.
        switch (Bundles.state)
        {
            case State.ended:
                if (!IsRelogin)
                {
                    Progress.RunFromInitState();
                }

                core.DownloadRuntimeBundlesTask.RunFromInitState();
                // The main screen is made only if there is none. For one that exists the task is
                // just marked as ended, and only once.
                if (core.mainScreenObject is null)
                {
                    MainScreen.RunFromInitState();
                }
                else if (MainScreen.state != State.ended)
                {
                    // The main screen that the start-up made has not been used yet.
                    MainScreen.state = State.ended;
                }

                break;
            case State.fail:
                core.resourceManager.UnloadAllBundles();
                break;
            case State.init when BundleList.state == State.ended && Disconnect.state != State.inProgress:
                // The |= keeps an earlier true. Say the list was downloaded (fullEnd) and the
                // bundles then failed: on the retry the list comes from memory (notFullEnd), but
                // the flag is still true and the bundles load again. With notFullEnd from the
                // beginning it stays false, and the bundles count as ended without a download.
                _isListNew |= BundleList.subState == SubState.fullEnd;
                if (!_isListNew)
                {
                    Bundles.state = State.ended;
                    break;
                }

                // Connecting runs out of patience after a while; a long download is no lost connection.
                Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
                Bundles.RunFromInitState();
                if (!IsRelogin)
                {
                    Progress.RunFromInitState();
                }

                break;
        }
    }
}
