/*
 * Drives a session from login to the open game and keeps its settings up to date. Process is the
 * hub: it runs once from Init and again on every task status change, and decides from the tasks'
 * states what comes next. After login, Open waits for the store and the location bundle, and Ended
 * then starts the game, the input and the player checks. Every failure goes through Fail, which
 * stores the reason and resets the tasks that must not run on.
 */
namespace Velmora.Game;

/// <summary>The logged-in game. It never ends: it is left by failing, with the reason as its sub-state.</summary>
public sealed class GamePhase : AppPhaseBase
{
    private GameManager _game = null!;
    private InputManager _input = null!;
    private LoginToGameServerTask _login = null!;
    private RefferalTask _referral = null!;
    private CheckPlayerSegmentTask _segment = null!;
    private CheckCurrentLocationBundleTask _locationBundle = null!;
    private DownloadGameSettingsJSONTask _settings = null!;

    /// <summary>Newer settings were announced while the last ones were on their way.</summary>
    private bool _areSettingsOld;

    public bool IsLogedInToGameServer() => _login.state == State.ended;

    public bool IsReconnectToBaseServer() => _login.subState == SubState.reconnectToBaseServer;

    public override void Process()
    {
        // Status messages still arrive after the phase was left, and must not start its tasks
        // again.
        if (state is State.fail or State.ended)
        {
            return;
        }

        switch (_login.state)
        {
            case State.ended:
                // On false, Open has already called Fail, so the settings are not looked at any
                // more.
                if (!Open())
                {
                    return;
                }

                break;
            case State.fail:
                // The login's own sub-state becomes the reason, where the other failures all count
                // as a disconnect.
                Fail(_login.subState);
                return;
            case State.init:
                _login.RunFromInitState();
                break;
        }

        if (_settings.state == State.ended)
        {
            // Back to init, so that the next announcement can start the download again. If one
            // came in during this download, it starts at once, and several such announcements cost
            // only one more download.
            _settings.state = State.init;
            if (_areSettingsOld)
            {
                _areSettingsOld = false;
                _settings.RunFromInitState();
            }
        }
        else if (_settings.state == State.fail)
        {
            Fail(SubState.disconnect);
        }
    }

    /// <summary>New settings that need no reload.</summary>
    public void LightUpdateGameSettingsJson()
    {
        // Outside init a download is under way or just done, so the flag has Process start another
        // one after it.
        _areSettingsOld = _settings.state != State.init;
        _settings.RunFromInitState();
    }

    public override void Close()
    {
        foreach (var task in new AppTaskBase[] { _game, _input, _login, _referral, _segment, _locationBundle, _settings })
        {
            DelTask(task);
        }
    }

    protected override void Init()
    {
        Messages.Subscribe(MsgName.CHANGE_TASK_STATUS, this, Process);
        _game = AddTask(new GameManager());
        // The game manager comes first, because the input manager takes it and its windows
        // manager.
        _input = AddTask(new InputManager(_game.windowsManager, _game));
        _login = AddTask(new LoginToGameServerTask());
        _referral = AddTask(new RefferalTask());
        _segment = AddTask(new CheckPlayerSegmentTask());
        _locationBundle = AddTask(new CheckCurrentLocationBundleTask());
        _settings = AddTask(new DownloadGameSettingsJSONTask());

        // The store is set up again for whoever logs in.
        core.IAPController.state = State.init;
        Process();
        Messages.Subscribe(MsgName.LIGHT_UPDATE_GAME_GETTINGS_JSON, this, LightUpdateGameSettingsJson);
    }

    /// <summary>Opens the game once all it needs is there; false when something of it has failed.</summary>
    private bool Open()
    {
        core.IAPController.RunFromInitState();
        if (core.DownloadRuntimeBundlesTask.state == State.fail)
        {
            Fail(SubState.disconnect);
            return false;
        }

        _locationBundle.RunFromInitState();
        if (_locationBundle.state == State.fail)
        {
            Fail(SubState.disconnect);
            return false;
        }

        // A failed store does not hold up the game, while the location bundle must have ended
        // well.
        if (_locationBundle.state == State.ended && core.IAPController.state is State.ended or State.fail)
        {
            Ended();
        }

        return true;
    }

    /// <summary>Runs again after every later change of a task, and then finds everything started.</summary>
    private void Ended()
    {
        _segment.RunFromInitState();
        _referral.RunFromInitState();
        // Only the first pass runs the game, opens the store for the session and logs the starting
        // time.
        if (_game.state == State.init)
        {
            _game.Run();
            core.IAPController.OpenForSession();
            using var program = System.Diagnostics.Process.GetCurrentProcess();
            Log.Info($"The game is open {(DateTime.Now - program.StartTime).TotalSeconds:F2} s after the program began.");
        }

        _input.RunFromInitState();
        core.DelCharacterAnimationTask();
        // Replaces the reason of an earlier session, by which DisconnectPhase would choose its
        // notice.
        core.lastGamePhaseSubState = subState;
        Messages.Send(MsgName.DESTROY_CORE_POPUP, CoreUIEnum.CharacterAnimationPopup);
    }

    private void Fail(SubState reason)
    {
        Reset(_settings, _game, _input);
        // The reason is set before the state, so whoever reacts to the failure can already read
        // it.
        subState = reason;
        Reset(core.DownloadRuntimeBundlesTask);
        state = State.fail;
    }
}
