using System.Numerics;
using Velmora.Engine;
using Velmora.Game;
using Velmora.GameData;

namespace Velmora.Tests;

public sealed partial class GameDriver
{
    /// <summary>Seconds that somebody takes between two taps.</summary>
    private const double TapPause = 0.8;

    private string _lastStep = "";
    private int _vain;

    /// <summary>Who follows a tutorial presses the main key where he would tap.</summary>
    public bool HasOnlyKeys { get; set; }

    private GameManager Session => Core.Tasks.OfType<GameManager>().Single();

    private static ElementsFUEManager Shown => FUEManager.Instance.ElementsManager;

    /// <summary>Does what the tutorial shows, and nothing else: taps where the pointer's finger taps, holds, swipes, or taps to go on.</summary>
    /// <param name="until">Once it holds, the player stops; by default when no tutorial plays.</param>
    /// <param name="look">Called before each thing that the player does.</param>
    /// <param name="seconds">Game seconds that all of it may take.</param>
    public GameDriver FollowTutorial(Func<bool>? until = null, Action? look = null, double seconds = 300)
    {
        until ??= static () => !FUEManager.Instance.IsPlaying();
        var end = Clock.GetUtcNow() + TimeSpan.FromSeconds(seconds);
        while (!until())
        {
            if (Clock.GetUtcNow() > end)
            {
                throw new TimeoutException($"The tutorial is not over after {seconds} s: {FUEManager.Instance.Describe()}\n{string.Join('\n', Errors.TakeLast(5))}");
            }

            Seconds(TapPause / 2);
            if (FUEManager.Instance.IsPlaying())
            {
                look?.Invoke();
                DoWhatIsShown();
            }

            Seconds(TapPause / 2);
        }

        return this;
    }

    /// <summary>Brings a player who has yet to see a tutorial to where the game starts it. Needs the debug panel's requests.</summary>
    public GameDriver Meet(FUETypes tutorial)
    {
        WaitForLogin().WaitUntil(() => Session.turns is { IsQuiet: true } turns && turns.MaySpin(), "the machine").Seconds(1);
        var account = GameManager.account!;
        switch (tutorial)
        {
            case FUETypes.Helper:
                account.cheatsLevelUp();
                WaitUntil(account.IsFirstHelperOpened, "a helper").RestartGame();
                break;
            case FUETypes.DailyBonus:
                Session.windowsManager!.OpenDailyBonusWindow(autoOpen: false);
                break;
            case FUETypes.CollectionCards:
                account.reqAddFUEStatue();
                WaitUntil(() => account.collections[0].OwnedStatues > 0, "a statue").Tap("COLLECTIONS");
                break;
            case FUETypes.CompleteLocation:
                Session.uiManager!.OpenPopup(GameUIEnum.CompleteLocationPopup, autoOpen: true);
                break;
            case FUETypes.FriendsWithoutFB:
                Tap("FRIENDS");
                break;
            case FUETypes.FriendsWithFB:
                Tap("FRIENDS").Seconds(1);
                FUEManager.Instance.StartFUE(tutorial);
                break;
            case FUETypes.ChangeTarget:
                Session.windowsManager!.slotsWindow!.isNextSpinAfterFuelbarFUE = true;
                Tap("SpinButton");
                break;
            default:
                FUEManager.Instance.StartFUE(tutorial);
                break;
        }

        return WaitUntil(() => FUEManager.Instance.IsPlaying(), $"the tutorial {tutorial}");
    }

    /// <summary>Presses the screen at a point, counted from its upper left, and lets go.</summary>
    public GameDriver TapAt(Vector2 pixel, int frames = 2)
    {
        Stage.Input.Move(pixel);
        Stage.Input.Press();
        Step(frames);
        return Release();
    }

    private void DoWhatIsShown()
    {
        if (AnswerPopup())
        {
            return;
        }

        if (HasOnlyKeys && Shown.DragGoal is null)
        {
            Press(ShortcutKey.Main, frames: Shown.LongPointer.IsActive ? 80 : 3);
        }
        else if (Shown.BlockInput._canvasGroup.TakesInput)
        {
            TapAt(Stage.ScreenSize / 2);
        }
        else if (Shown.LongPointer.IsActive)
        {
            TapAt(PixelOf(Shown.LongPointer), frames: 80);
        }
        else if (Shown.PointerSwipeAnim.IsActive)
        {
            Drag("Pages", new(0.5f, 0));
        }
        else if (Shown.DragGoal is { } goal)
        {
            DragTo(goal);
        }
        else if (Shown.Pointer.Object.IsActive)
        {
            TapAt(PixelOf(Shown.Pointer.Object));
        }
        else
        {
            Press(ShortcutKey.Main);
        }
    }

    /// <summary>Something has opened that the tutorial does not know: answers it.</summary>
    private bool AnswerPopup()
    {
        const int Tries = 6;
        var step = FUEManager.Instance.Describe();
        _vain = step == _lastStep ? _vain + 1 : 0;
        _lastStep = step;
        if (_vain < Tries || !Session.uiManager!.IsPopupOpened())
        {
            return false;
        }

        _vain = 0;
        Press(ShortcutKey.Back);
        return true;
    }

    private void Press(ShortcutKey key, int frames = 3)
    {
        Stage.Input.Press(key);
        Step(frames);
        Stage.Input.Release(key);
    }

    /// <summary>From where the pointer begins, which is where it soon is again.</summary>
    private void DragTo(SceneObject goal)
    {
        const int Steps = 20;
        var from = PixelOf(Shown.Pointer.Object);
        WaitUntil(
            () =>
            {
                var at = PixelOf(Shown.Pointer.Object);
                var isBack = Vector2.Distance(at, PixelOf(goal)) > Vector2.Distance(from, PixelOf(goal)) + 1;
                from = at;
                return isBack;
            },
            "the pointer back at its start");
        Stage.Input.Move(from);
        Stage.Input.Press();
        for (var i = 1; i <= Steps; i++)
        {
            Step();
            Stage.Input.Move(Vector2.Lerp(from, PixelOf(goal), i / (float)Steps));
        }

        Step();
        Release();
    }

    private Vector2 PixelOf(SceneObject shown) => Stage.Renderer.ToPixel(shown.ToWorld(shown.RectMin + shown.Size / 2), shown);
}
