namespace Velmora.Game;

/// <summary>
/// The start-up, from the maker's logo to everything the login needs. It never waits: after every change of a task it
/// looks at them all and takes the steps that are due.
/// </summary>
public sealed class OpenAppPhase : AppPhaseBase
{
    private PreloginTask _prelogin = null!;
    private TembricLogoTask _logo = null!;
    private CharacterAnimationTask _character = null!;
    private DisconnectTask _disconnect = null!;
    private PrivacyPolicyTask _privacy = null!;
    private DownloadBundlesJSONTask _bundleList = null!;
    private DownloadGameSettingsJSONTask _settings = null!;
    private DowndloadBundlesTask _bundles = null!;
    private ProgressBarTask _progress = null!;
    private LoadMainResourcesTask _resources = null!;
    private InstantiateMainPrefabTask _mainScreen = null!;
    private TechnicalWorksTask _maintenance = null!;
    private HardUpdateTask _hardUpdate = null!;
    private SomethingWentWrongTask _somethingWentWrong = null!;
    private CheckFreeSpaceTask _freeSpace = null!;
    private NotEnoughMemoryTask _notEnoughSpace = null!;
    private bool isAppOpenSended;

    public override void Process()
    {
        ShowLogoAndIntro();
        Prelogin();
        if (_settings.state == State.ended)
        {
            core.IAPController.RunFromInitState();
        }

        DownloadBundles();
        if (_maintenance.state == State.ended)
        {
            TryServerState();
        }

        if (_somethingWentWrong.state == State.ended)
        {
            TryServerState();
        }

        RetryAfterFailure();
        End();
    }

    public override void Close()
    {
        Messages.Unsubscribe(MsgName.CHANGE_TASK_STATUS, this, nameof(Process));

        // The character intro stays until the game opens.
        foreach (var task in new AppTaskBase[]
        {
            _prelogin, _logo, _disconnect, _privacy, _bundleList, _settings, _bundles, _progress,
            _resources, _mainScreen, _maintenance, _hardUpdate, _somethingWentWrong, _freeSpace, _notEnoughSpace,
        })
        {
            DelTask(task);
        }
    }

    protected override void Init()
    {
        Messages.Subscribe(MsgName.CHANGE_TASK_STATUS, this, nameof(Process));
        _prelogin = AddTask(new PreloginTask());
        _logo = AddTask(new TembricLogoTask());
        _character = core.CharacterAnimationTask = AddTask(new CharacterAnimationTask());
        _disconnect = AddTask(new DisconnectTask());
        _privacy = AddTask(new PrivacyPolicyTask());
        _bundleList = AddTask(new DownloadBundlesJSONTask());
        _settings = AddTask(new DownloadGameSettingsJSONTask());
        _bundles = AddTask(new DowndloadBundlesTask(true));
        _progress = AddTask(new ProgressBarTask());
        _resources = AddTask(new LoadMainResourcesTask());
        _mainScreen = AddTask(new InstantiateMainPrefabTask());
        _maintenance = AddTask(new TechnicalWorksTask());
        _hardUpdate = AddTask(new HardUpdateTask());
        _somethingWentWrong = AddTask(new SomethingWentWrongTask());
        _freeSpace = AddTask(new CheckFreeSpaceTask());
        _notEnoughSpace = AddTask(new NotEnoughMemoryTask());
        Process();
    }

    private void ShowLogoAndIntro()
    {
        if (_logo.state == State.init)
        {
            _logo.Run();
        }
        else if (_logo.state == State.ended && _character.state != State.inProgress)
        {
            _character.Run();
            if (_prelogin.state == State.ended)
            {
                Messages.Send(MsgName.SHOW_PROGRESS_BAR, true);
            }
        }
    }

    private void Prelogin()
    {
        if (_prelogin.state == State.ended)
        {
            Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
            core.debugPanel?.SetActive(core.environmentSettings.IsDebugPanelActive);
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
                    core.AnalyticsController.BackOffice.AppOpen("", "", false);
                }

                if (core.BackOfficeTembricIDTask.state == State.ended)
                {
                    FollowServerState();
                }
            }
        }
        else if (_prelogin.state == State.init && _disconnect.state != State.inProgress)
        {
            Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.ConnectPopup);
            _prelogin.RunFromInitState();
        }
    }

    private void FollowServerState()
    {
        switch (core.environmentSettings.environmentStatus)
        {
            case EnvironmentState.offline:
                _maintenance.RunFromInitState();
                break;
            case EnvironmentState.online:
                core.ADSController.RunFromInitState();
                core.PushNotificationTask.RunFromInitState();
                _progress.RunFromInitState();
                _bundleList.RunFromInitState();
                _settings.RunFromInitState();
                break;
            case EnvironmentState.internalPreloginError:
                _somethingWentWrong.RunFromInitState();
                break;
            default:
                _hardUpdate.RunFromInitState();
                break;
        }
    }

    private void DownloadBundles()
    {
        switch (_bundles.state)
        {
            case State.ended:
                core.DownloadRuntimeBundlesTask.RunFromInitState();
                if (_resources.state == State.ended)
                {
                    _mainScreen.RunFromInitState();
                }

                break;
            case State.fail:
                core.resourceManager.UnloadAllBundles();
                break;
            case State.init when _bundleList.state == State.ended && _disconnect.state != State.inProgress:
                _freeSpace.RunFromInitState();
                if (_freeSpace.state == State.ended)
                {
                    _resources.RunFromInitState();
                    _bundles.RunFromInitState();
                }
                else if (_freeSpace.state == State.fail)
                {
                    _notEnoughSpace.RunFromInitState();
                }

                break;
        }
    }

    private void RetryAfterFailure()
    {
        if (!CheckDisconnectState())
        {
            if (_logo.state == State.ended)
            {
                _privacy.RunFromInitState();
            }
        }
        else if (_disconnect.state == State.init)
        {
            StartDisconnect();
        }
        else if (_disconnect.state != State.inProgress)
        {
            StopDisconnect();
        }
    }

    private void End()
    {
        if (_resources.state != State.ended || _mainScreen.state != State.ended || _logo.state != State.ended
            || _settings.state != State.ended || _privacy.state != State.ended || state == State.ended)
        {
            return;
        }

        if (core.IAPController.state == State.fail)
        {
            Log.Error("_core.IAPController.state == FAIL!!!!!!!!!!!!!!!!!!!!!!!!!!!!");
        }
        else if (core.IAPController.state != State.ended)
        {
            return;
        }

        _progress.state = State.ended;
        state = State.ended;
    }

    /// <summary>Asks the servers again after a notice about their state.</summary>
    private void TryServerState() => Reset(
        _maintenance, _prelogin, _bundles, _somethingWentWrong, core.DownloadRuntimeBundlesTask, _progress);

    private bool CheckDisconnectState() => _logo.state == State.ended
        && (_prelogin.state == State.fail || _bundleList.state == State.fail || _settings.state == State.fail
            || _bundles.state == State.fail || core.BackOfficeTembricIDTask.state == State.fail);

    private void StartDisconnect()
    {
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
        _disconnect.RunFromInitState();
        Reset(_prelogin, _bundles, core.DownloadRuntimeBundlesTask, _progress);
    }

    private void StopDisconnect()
    {
        Reset(_progress, _bundleList, _settings, _disconnect, _prelogin);
        if (core.BackOfficeTembricIDTask.state == State.fail)
        {
            Reset(core.BackOfficeTembricIDTask);
        }
    }
}
