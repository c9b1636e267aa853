using System.Numerics;
using Velmora.Engine;
using Velmora.Game;

namespace Velmora.Tests;

public sealed partial class GameDriver
{
    /// <summary>Seconds that somebody takes between two taps.</summary>
    private const double TapPause = 0.8;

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

            Thread.Sleep(1);
            Seconds(TapPause / 2);
            look?.Invoke();
            DoWhatIsShown();
            Seconds(TapPause / 2);
        }

        return this;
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
        if (Shown.BlockInput._canvasGroup.TakesInput)
        {
            TapAt(Stage.ScreenSize / 2);
        }
        else if (Shown.LongPointer.IsActive)
        {
            TapAt(PixelOf(Shown.LongPointer), frames: 80);
        }
        else if (Shown.Pointer.Object.IsActive)
        {
            TapAt(PixelOf(Shown.Pointer.Object));
        }
        else if (Stage.Root.GetAllInChildren<Popup>(includeInactive: false).Exists(popup => popup is { IsOpen: true, CurrentState: PopupState.Open }))
        {
            // What the game shows beside the tutorial has one big button.
            Stage.Input.Press(ShortcutKey.Main);
            Step(3);
            Stage.Input.Release(ShortcutKey.Main);
        }
    }

    private Vector2 PixelOf(SceneObject shown) => Stage.Renderer.ToPixel(shown.WorldPosition, shown);
}
