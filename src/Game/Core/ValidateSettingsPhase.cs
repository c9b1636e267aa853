namespace Velmora.Game;

/// <summary>The shortened start-up before a login that does not follow the start-up itself.</summary>
public sealed class ValidateSettingsPhase : AppPhaseBase
{
    private PreloginTask _prelogin = null!;
    private DisconnectTask _disconnect = null!;
    private TechnicalWorksTask _maintenance = null!;
    private SomethingWentWrongTask _somethingWentWrong = null!;
    private DownloadBundlesJSONTask _bundleList = null!;
    private DownloadGameSettingsJSONTask _settings = null!;
    private DowndloadBundlesTask _bundles = null!;
    private ProgressBarTask _progress = null!;
    private HardUpdateTask _hardUpdate = null!;
    private InstantiateMainPrefabTask _mainScreen = null!;

    /// <summary>A retry finds the new list in memory, but not yet what it lists.</summary>
    private bool _isListNew;

    private bool IsRelogin => core.lastGamePhaseSubState == SubState.relogin;

    public override void Process()
    {
        if (core.lastGamePhaseSubState is SubState.changeTembricId or SubState.relogin or SubState.newSession)
        {
            Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.CharacterAnimationPopup);
        }

        Prelogin();
        Answered(_maintenance);
        Answered(_somethingWentWrong);
        DownloadBundles();
        if (_mainScreen.state == State.ended && _settings.state == State.ended && state != State.ended)
        {
            core.lastGamePhaseSubState = SubState.NAN;
            _progress.state = State.ended;
            state = State.ended;
        }

        RetryAfterFailure();
    }

    public override void Close()
    {
        Messages.Unsubscribe(MsgName.CHANGE_TASK_STATUS, this, nameof(Process));
        foreach (var task in new AppTaskBase[]
        {
            _prelogin, _disconnect, _bundleList, _settings, _bundles, _progress, _maintenance, _somethingWentWrong, _hardUpdate, _mainScreen,
        })
        {
            DelTask(task);
        }
    }

    protected override void Init()
    {
        Messages.Subscribe(MsgName.CHANGE_TASK_STATUS, this, nameof(Process));
        _prelogin = AddTask(new PreloginTask());
        _disconnect = AddTask(new DisconnectTask());
        _maintenance = AddTask(new TechnicalWorksTask());
        _somethingWentWrong = AddTask(new SomethingWentWrongTask());
        _bundleList = AddTask(new DownloadBundlesJSONTask());
        _settings = AddTask(new DownloadGameSettingsJSONTask());
        _bundles = AddTask(new DowndloadBundlesTask(true));
        _progress = AddTask(new ProgressBarTask());
        _hardUpdate = AddTask(new HardUpdateTask());
        _mainScreen = AddTask(new InstantiateMainPrefabTask());
        Process();
    }

    private void Prelogin()
    {
        if (_prelogin.state == State.ended)
        {
            switch (core.environmentSettings.environmentStatus)
            {
                case EnvironmentState.offline:
                    _maintenance.RunFromInitState();
                    break;
                case EnvironmentState.online:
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
        else if (_prelogin.state == State.init && _disconnect.state != State.inProgress)
        {
            Messages.Send(MsgName.OPEN_CORE_POPUP, CoreUIEnum.ConnectPopup);
            _prelogin.Run();
        }
    }

    private void Answered(NoticeTask notice)
    {
        if (notice.state == State.ended)
        {
            Reset(_prelogin, notice);
        }
    }

    private void DownloadBundles()
    {
        switch (_bundles.state)
        {
            case State.ended:
                if (!IsRelogin)
                {
                    _progress.RunFromInitState();
                }

                core.DownloadRuntimeBundlesTask.RunFromInitState();
                if (core.lastGamePhaseSubState != SubState.NAN)
                {
                    _mainScreen.RunFromInitState();
                }
                else if (_mainScreen.state != State.ended)
                {
                    // The main screen that the start-up made has not been used yet.
                    _mainScreen.state = State.ended;
                }

                break;
            case State.fail:
                core.resourceManager.UnloadAllBundles();
                break;
            case State.init when _bundleList.state == State.ended && _disconnect.state != State.inProgress:
                _isListNew |= _bundleList.subState == SubState.fullEnd;
                if (!_isListNew)
                {
                    _bundles.state = State.ended;
                    break;
                }

                _bundles.RunFromInitState();
                if (!IsRelogin)
                {
                    _progress.RunFromInitState();
                }

                break;
        }
    }

    private void RetryAfterFailure()
    {
        if (_prelogin.state != State.fail && _bundleList.state != State.fail && _settings.state != State.fail && _bundles.state != State.fail)
        {
            return;
        }

        if (_disconnect.state == State.init)
        {
            Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.ConnectPopup);
            _disconnect.RunFromInitState();
            Reset(_bundles, core.DownloadRuntimeBundlesTask, _progress);
        }
        else if (_disconnect.state != State.inProgress)
        {
            Reset(_progress, _bundleList, _settings, _disconnect, _prelogin);
        }
    }
}
