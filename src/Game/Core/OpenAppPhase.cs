/*
 * Drives the start-up tasks as a state machine that is evaluated anew on each pass. Init adds the
 * tasks and makes the first pass; later passes come from CHANGE_TASK_STATUS. A pass moves the
 * logo, the prelogin chain, the bundles and the retries forward, and End closes the phase once the
 * required tasks have ended. Since the steps are called again on every pass, they have to be
 * guarded by a task's state or go through RunFromInitState. Retries work by resetting tasks, which
 * lets a later pass start them again.
 */
namespace Velmora.Game;

/// <summary>
/// The start-up, from the maker's logo to everything the login needs. It never waits: after every change of a task it
/// looks at them all and takes the steps that are due.
/// </summary>
public sealed class OpenAppPhase : ConnectingPhase
{
    private TembricLogoTask _logo = null!;
    private CharacterAnimationTask _character = null!;
    private PrivacyPolicyTask _privacy = null!;
    private LoadMainResourcesTask _resources = null!;
    private CheckFreeSpaceTask _freeSpace = null!;
    private NotEnoughMemoryTask _notEnoughSpace = null!;
    /// <summary>
    /// Nothing here clears it, so a retry that resets Prelogin does not report the opening a second
    /// time.
    /// </summary>
    private bool isAppOpenSended;

    public override void Process()
    {
        ShowLogoAndIntro();
        FollowPrelogin();
        if (Settings.state == State.ended)
        {
            core.IAPController.RunFromInitState();
        }

        DownloadBundles();
        // An ended notice has been answered. TryServerState resets both notices together with
        // Prelogin and Bundles, so the same answer does not set off another retry on the next
        // pass.
        if (Maintenance.state == State.ended || SomethingWentWrong.state == State.ended)
        {
            TryServerState();
        }

        // Has to come after the steps above, as it judges the states they leave behind. The
        // privacy policy waits for a pass without failure and for the end of the logo.
        var hasFailed = RetryAfterFailure();
        if (!hasFailed && _logo.state == State.ended)
        {
            _privacy.RunFromInitState();
        }

        End();
    }

    /// <summary>
    /// Removes what Init added, except the character task. A task newly added in Init needs a place
    /// in this list too; tasks that are only reached through core are left alone.
    /// </summary>
    public override void Close()
    {
        // The character intro stays until the game opens.
        foreach (var task in new AppTaskBase[]
        {
            Prelogin, _logo, Disconnect, _privacy, BundleList, Settings, Bundles, Progress,
            _resources, MainScreen, Maintenance, HardUpdate, SomethingWentWrong, _freeSpace, _notEnoughSpace,
        })
        {
            DelTask(task);
        }
    }

    protected override void Init()
    {
        Messages.Subscribe(MsgName.CHANGE_TASK_STATUS, this, Process);
        Prelogin = AddTask(new PreloginTask());
        _logo = AddTask(new TembricLogoTask());
        // Also stored in core, because this task outlives the phase.
        _character = core.CharacterAnimationTask = AddTask(new CharacterAnimationTask());
        Disconnect = AddTask(new DisconnectTask());
        _privacy = AddTask(new PrivacyPolicyTask());
        BundleList = AddTask(new DownloadBundlesJSONTask());
        Settings = AddTask(new DownloadGameSettingsJSONTask());
        Bundles = AddTask(new DowndloadBundlesTask(true));
        Progress = AddTask(new ProgressBarTask());
        _resources = AddTask(new LoadMainResourcesTask());
        MainScreen = AddTask(new InstantiateMainPrefabTask());
        Maintenance = AddTask(new TechnicalWorksTask());
        HardUpdate = AddTask(new HardUpdateTask());
        SomethingWentWrong = AddTask(new SomethingWentWrongTask());
        _freeSpace = AddTask(new CheckFreeSpaceTask());
        _notEnoughSpace = AddTask(new NotEnoughMemoryTask());
        // Process reads nearly all the fields, so this first pass must follow the last AddTask. It
        // is also what starts the logo.
        Process();
    }

    /// <summary>
    /// While the logo runs this is false even if the connection is lost, so the notice cannot cover
    /// the logo. Afterwards a failed back office task counts as a lost connection too.
    /// </summary>
    protected override bool CheckDisconnectState() => _logo.state == State.ended
        && (base.CheckDisconnectState() || core.BackOfficeTembricIDTask.state == State.fail);

    protected override void StartDisconnect()
    {
        base.StartDisconnect();
        // With Prelogin no longer ended, FollowPrelogin goes back to AskServers.
        Reset(Prelogin);
    }

    protected override void StopDisconnect()
    {
        base.StopDisconnect();
        // A task left in the fail state would make CheckDisconnectState true again straight away.
        // One that has not failed keeps its result.
        if (core.BackOfficeTembricIDTask.state == State.fail)
        {
            Reset(core.BackOfficeTembricIDTask);
        }
    }

    protected override void GoOnline()
    {
        core.ADSController.RunFromInitState();
        core.PushNotificationTask.RunFromInitState();
        Progress.RunFromInitState();
        base.GoOnline();
    }

    /// <summary>
    /// Once the logo has ended, the intro is run again whenever a pass finds it not in progress, so
    /// it repeats. The progress bar is asked for only on a pass that starts the intro, and only
    /// after the prelogin.
    /// </summary>
    private void ShowLogoAndIntro()
    {
        if (_logo.state == State.init)
        {
            _logo.Run();
        }
        else if (_logo.state == State.ended && _character.state != State.inProgress)
        {
            _character.Run();
            if (Prelogin.state == State.ended)
            {
                Messages.Send(MsgName.SHOW_PROGRESS_BAR, true);
            }
        }
    }

    /// <summary>
    /// A chain in which each link needs the one before: prelogin, back office, analytics, server
    /// state. If a task ends within its RunFromInitState call, the same pass goes on to the next
    /// link; otherwise a later pass does.
    /// </summary>
    private void FollowPrelogin()
    {
        if (Prelogin.state == State.ended)
        {
            Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
            DebugPanel.Match(core);
            core.KeepLocalStorage();
            core.BackOfficeTembricIDTask.RunFromInitState();
            if (core.BackOfficeTembricIDTask.state == State.ended)
            {
                core.AnalyticsController.RunFromInitState();
            }

            if (core.AnalyticsController.state == State.ended)
            {
                if (!isAppOpenSended)
                {
                    isAppOpenSended = true;
                    core.AnalyticsController.BackOffice!.AppOpen("", "", false);
                }

                // Not a repetition: after a disconnect the back office task may have been reset
                // while the analytics task is still ended from before.
                if (core.BackOfficeTembricIDTask.state == State.ended)
                {
                    FollowServerState();
                }
            }
        }
        else
        {
            AskServers();
        }
    }

    /// <summary>
    /// Loading starts only with the bundle list there, no disconnect notice in progress and enough
    /// free space. Resources and bundles then start together, and the main screen waits for both.
    /// </summary>
    private void DownloadBundles()
    {
        switch (Bundles.state)
        {
            case State.ended:
                core.DownloadRuntimeBundlesTask.RunFromInitState();
                if (_resources.state == State.ended)
                {
                    MainScreen.RunFromInitState();
                }

                break;
            case State.fail:
                // Runs before RetryAfterFailure in the same pass, so a retry does not start on top
                // of bundles that are still loaded.
                core.resourceManager.UnloadAllBundles();
                break;
            case State.init when BundleList.state == State.ended && Disconnect.state != State.inProgress:
                _freeSpace.RunFromInitState();
                if (_freeSpace.state == State.ended)
                {
                    _resources.RunFromInitState();
                    Bundles.RunFromInitState();
                }
                else if (_freeSpace.state == State.fail)
                {
                    _notEnoughSpace.RunFromInitState();
                }

                break;
        }
    }

    /// <summary>
    /// The last condition keeps an ended phase from ending twice.
    /// </summary>
    private void End()
    {
        // After a retry the main screen is there already while the bundles are still loaded again.
        if (Bundles.state != State.ended || _resources.state != State.ended || MainScreen.state != State.ended || _logo.state != State.ended
            || Settings.state != State.ended || _privacy.state != State.ended || state == State.ended)
        {
            return;
        }

        // A failed shop does not keep the player out: it is logged and the phase ends. A shop that
        // is still starting holds the phase back, so with all else ended and the shop in progress
        // this returns, and a later pass decides.
        if (core.IAPController.state == State.fail)
        {
            Log.Error("_core.IAPController.state == FAIL!!!!!!!!!!!!!!!!!!!!!!!!!!!!");
        }
        else if (core.IAPController.state != State.ended)
        {
            return;
        }

        Progress.state = State.ended;
        state = State.ended;
    }

    /// <summary>Asks the servers again after a notice about their state.</summary>
    private void TryServerState() => Reset(
        Maintenance, Prelogin, Bundles, SomethingWentWrong, core.DownloadRuntimeBundlesTask, Progress);
}
