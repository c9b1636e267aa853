/*
 * Chooses and makes the bot's next move, one for each call of Act. Act tries its cases in a fixed
 * order, from interruptions and screens outside the game through tutorial, random touches, popups
 * and windows down to UsePage, which plays the current page. Press, Touch and Use carry a move out
 * and Remember it for the trail. The choices draw on _luck, so an added or moved Chance call
 * shifts the random numbers for all choices after it.
 */
using System.Numerics;
using Velmora.Engine;
using Velmora.Game;

namespace Velmora.Tests;

/// <summary>What the player does next.</summary>
public sealed partial class BotPlayer
{
    /// <summary>Seconds between two taps; who is in a hurry waits for nothing.</summary>
    private const double Calm = 0.8;

    private const double Hurried = 0.1;

    private static readonly Vector2[] Shapes = [new(1080, 1920), new(1920, 1080), new(1080, 2400), new(1536, 2048)];

    /// <summary>What was done last, for the report of a standstill.</summary>
    private readonly Queue<string> _trail = [];

    /// <summary>
    /// The type name of the screen Answer met last; _vain counts how often in a row it has met that
    /// same one since.
    /// </summary>
    private string _lastScreen = "";
    private int _vain;
    private double _pause = Calm;

    /// <summary>When the services may speak again.</summary>
    private TimeSpan _answersAt = TimeSpan.MaxValue;

    /// <summary>So many touches are still to be made at random.</summary>
    private int _wander;

    /// <summary>
    /// A lazy query: each use searches the stage again and sees the popups open at that moment.
    /// </summary>
    private IEnumerable<Popup> OpenPopups => _game.Stage.Root.GetAllInChildren<Popup>(includeInactive: false).Where(popup => popup is { IsOpen: true, isBanner: false });

    private void Act()
    {
        // Keeps one answer waiting for a device screen that may open during this move. In three
        // cases of ten it is drawn from the values 0 to 3, otherwise it is Accept.
        if (_game.Stage.Device.Screens is ScriptedScreens { Answers.Count: 0 } screens)
        {
            screens.Answers.Enqueue(Chance(0.3) ? (DeviceAnswer)_luck.Next(4) : DeviceAnswer.Accept);
        }

        if (Chance(0.01))
        {
            _pause = Chance(0.4) ? Hurried : Calm;
        }

        // MaxValue means that no answers are held. It is put back first, so that each hold is let
        // go once.
        if (Played > _answersAt)
        {
            _answersAt = TimeSpan.MaxValue;
            _game.LetAnswer();
        }

        // The order of these cases matters: the second one catches all that is outside the game,
        // so the later ones use Session, Pages and Account only while IsInGame holds.
        if (IsInGame && Chance(0.002))
        {
            Interrupt();
        }
        else if (!IsInGame || OpenPopups.Any(popup => popup is CorePopup or ErrorsPopup))
        {
            Press(Chance(0.5) ? ShortcutKey.Main : ShortcutKey.Back);
        }
        else if (FUEManager.Instance.IsPlaying())
        {
            FollowTutorial();
        }
        else if (_game.IsShown("UICanvas"))
        {
            // Signing in is a way of its own.
            Press(ShortcutKey.Back);
        }
        else if (_wander > 0 || (Still > Patience && Chance(0.5)))
        {
            // Standing still too long leads here as well, with no touches owed; Max keeps the
            // count from going below zero.
            _wander = Math.Max(0, _wander - 1);
            TouchAny();
        }
        else if (Session.uiManager!.IsPopupOpened())
        {
            // May be null, as when the manager counts a popup that OpenPopups leaves out; Answer
            // allows for that.
            Answer(OpenPopups.LastOrDefault());
        }
        else if (Pages.activeWindow is not (null or AttackWindow or RaidWindow))
        {
            // Attack and raid windows are left out here, so they come down to UsePage, which has
            // moves of its own for them.
            Answer(Pages.activeWindow);
        }
        else if (_isRich && FindStep() is null && Chance(0.02))
        {
            // Enough for the next price of every building together; one without a next price
            // counts as zero.
            Account.cheatsSetCoins((ulong)Account.buildings.Sum(building => building.NextPrice ?? 0));
        }
        else if (Chance(0.04))
        {
            // From 1 to 11 touches, since the upper bound is exclusive. They begin with the next
            // Act.
            _wander = _luck.Next(1, 12);
        }
        else if (Chance(0.01))
        {
            Check();
        }
        else
        {
            UsePage();
        }
    }

    private void UsePage()
    {
        // A popup met after a page move counts as new, even if it is of the same type as the one
        // before.
        _lastScreen = "";
        // The arms are tried from the top. Attack and Raid stand before the check for blocked
        // input and are played regardless of it; the pages below it wait.
        switch (Pages.currentState)
        {
            case WindowsManager.States.Attack:
                Use(Any(_game.Stage.Root.GetAllInChildren<BuildingInteract>(includeInactive: false)));
                break;
            case WindowsManager.States.Raid:
                if (Any(_game.Stage.Root.GetAllInChildren<RaidInteract>(includeInactive: false).FindAll(bag => bag.Enabled)) is { } bag)
                {
                    Touch(bag.Object);
                }

                break;
            case var _ when Session.IsBlockInput || Session.IsUpgradeAnimation:
                break;
            // The condition applies to both states, not only to the second.
            case WindowsManager.States.Village or WindowsManager.States.Collections when _game.IsShown("Next"):
                Press(ShortcutKey.Main);
                break;
            case WindowsManager.States.Village when Account.viewWorldId < 0 && FindStep() is { } id:
                Use(_game.Stage.Root.GetAllInChildren<Building>(includeInactive: false).Find(place => place.buildingBase is MyBuilding building && building.BuildingID == id)
                    ?.Object.GetInChildren<BuildingInteract>());
                break;
            // In the other seven cases of ten the slot arms below go on spinning, although a
            // building step is waiting.
            case WindowsManager.States.Slot when FindStep() is not null && Chance(0.3):
                Touch("ISLAND");
                break;
            // Now and then the button is held for 80 frames instead of being tapped.
            case WindowsManager.States.Slot when Account.spins >= Account.comboButton && Chance(0.03) && _game.Find("SpinButton") is { } button:
                Remember("hold SPIN");
                _game.Tap(button, frames: 80);
                break;
            case WindowsManager.States.Slot when Account.spins >= Account.comboButton:
                Press(ShortcutKey.Main);
                break;
            case WindowsManager.States.Slot:
                // Reached only when there are fewer spins than comboButton asks for.
                FindSpins();
                break;
            default:
                if (_game.Stage.Root.GetAllInChildren<LocationPuzzleInteract>(includeInactive: false) is [{ } piece, ..] && Chance(0.3))
                {
                    Use(piece);
                }
                else if (Chance(0.1))
                {
                    // What lies over a page may have to go first.
                    Press(ShortcutKey.Back);
                }
                else
                {
                    Touch(_game.IsShown("TravelButton") && Chance(0.7) ? "TravelButton" : "SLOT");
                }

                break;
        }

        // Press, Touch by name and Use have paused already, so such a move waits twice, at least
        // 1.6 seconds when calm. Arms that do nothing wait once.
        _game.Seconds(_pause);
    }

    /// <summary>Goes on from a popup or a window: by its own step, by the keys, or somehow.</summary>
    private void Answer(Behaviour? screen)
    {
        // The screen may close during this pause, so it is looked at only afterwards.
        _game.Seconds(_pause);
        if (screen is { IsDestroyed: true })
        {
            return;
        }

        var name = screen?.GetType().Name ?? "";
        // 0 at the first meeting, then 1, 2, 3 for as long as the same type of screen comes back.
        _vain = name == _lastScreen ? _vain + 1 : 0;
        _lastScreen = name;
        if (screen is VillageShopPopup && Session.CurrentSelectedBuildingID is >= 0 and var id && _vain == 0)
        {
            // Only at the first try; if the shop is still there next time, the cases below take
            // over.
            Touch($"Card{id}/Buy");
        }
        else if (screen is IBotPlayed played && _vain % 4 < 3)
        {
            // Three tries in four use the screen's own step. At _vain 3, 7, 11 a random touch or a
            // key takes its place, in case that step leads nowhere.
            Use(played);
        }
        else if (Chance(0.25))
        {
            TouchAny();
        }
        else
        {
            Press(Chance(0.5) ? ShortcutKey.Main : ShortcutKey.Back);
        }
    }

    private void FollowTutorial()
    {
        var step = FUEManager.Instance.Describe();
        Remember($"tutorial {step}");
        try
        {
            // Ends when the tutorial's description changes or the game is left. A step that lasts
            // beyond the 60 seconds is tried again by a later Act.
            _game.FollowTutorial(() => FUEManager.Instance.Describe() != step || !IsInGame, seconds: 60);
        }
        catch (TimeoutException)
        {
            // What counts is how long the whole game stands still.
        }
    }

    private void FindSpins()
    {
        Remember("out of spins");
        // A rich bot is given 50 to 499 spins; another one lets 1 to 11 hours go by, with the game
        // restarted or just left alone.
        if (_isRich)
        {
            Account.cheatsSetSpins(_luck.Next(50, 500));
            _game.Seconds(1);
            return;
        }

        var hours = TimeSpan.FromHours(_luck.Next(1, 12));
        if (Chance(0.5))
        {
            _game.RestartGame(hours);
        }
        else
        {
            _game.Away(hours);
        }

        MarkNow();
    }

    /// <summary>What comes between a player and his game.</summary>
    private void Interrupt()
    {
        // Draws 0 to 5; the default arm is the sixth case, not a spare one.
        switch (_luck.Next(6))
        {
            case 0:
                Remember("the line breaks");
                _game.CutConnection();
                break;
            case 1:
                Remember("the line is slow");
                _game.HoldAnswers();
                // The hold outlasts this move: Act lets the answers go once Played has passed this
                // mark, 1 to 19 seconds on.
                _answersAt = Played + TimeSpan.FromSeconds(_luck.Next(1, 20));
                break;
            case 2:
                Remember("the services are gone for a while");
                // Stopped and started again within the same move, so no later move has to bring
                // the services back.
                _game.StopServices().Seconds(_luck.Next(1, 40)).StartServices();
                break;
            case 3:
                Remember("paused");
                _game.Pause(true).Away(TimeSpan.FromMinutes(_luck.Next(1, 90))).Pause(false);
                break;
            case 4:
                Remember("the window takes another shape");
                _game.Stage.ScreenSize = Shapes[_luck.Next(Shapes.Length)];
                break;
            default:
                Remember("restarted");
                _game.RestartGame(TimeSpan.FromMinutes(_luck.Next(1, 600)));
                break;
        }
    }

    private void TouchAny()
    {
        if (Any(_game.FindTouchable()) is { } touched)
        {
            Touch(touched);
        }

        _game.Seconds(_pause);
    }

    /// <summary>
    /// A name that is not on the stage is no error: the move is then only a pause, and nothing is
    /// remembered.
    /// </summary>
    private void Touch(string name)
    {
        if (_game.Find(name) is { } found)
        {
            Touch(found);
        }

        _game.Seconds(_pause);
    }

    private void Touch(SceneObject touched)
    {
        Remember($"tap {touched.Parent?.Name}/{touched.Name}");
        _game.Tap(touched);
    }

    /// <summary>
    /// Null is allowed, since callers pass on searches that may find nothing; it leaves an empty
    /// entry in the trail.
    /// </summary>
    private void Use(IBotPlayed? played)
    {
        Remember($"{played?.GetType().Name}");
        played?.BotAction();
        _game.Seconds(_pause);
    }

    private void Press(ShortcutKey key)
    {
        Remember($"{key}");
        _game.Stage.Input.Press(key);
        // The key stays down for three steps before it is released.
        _game.Step(3);
        _game.Stage.Input.Release(key);
        _game.Seconds(_pause);
    }

    private void Remember(string step)
    {
        const int Kept = 12;
        _trail.Enqueue(step);
        // The thirteenth step pushes out the oldest, so the trail holds the last twelve, oldest
        // first.
        if (_trail.Count > Kept)
        {
            _trail.Dequeue();
        }
    }

    /// <summary>
    /// NextDouble is below 1 and may be 0, so a part of 1 is always true and a part of 0 never.
    /// </summary>
    private bool Chance(double part) => _luck.NextDouble() < part;

    /// <summary>
    /// An empty list gives null and draws no random number.
    /// </summary>
    private T? Any<T>(IReadOnlyList<T> things)
        where T : class => things.Count == 0 ? null : things[_luck.Next(things.Count)];
}
