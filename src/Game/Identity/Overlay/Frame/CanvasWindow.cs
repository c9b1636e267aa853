/*
 * Forms the frame of the account overlay: it holds the containers for the windows and turns clicks
 * and the back key into events for its owner. While enabled it follows changes of the screen and
 * keeps the input manager on.
 */
using System.Numerics;

namespace Velmora.Game.VuvoVivovaRIR;

public interface ICanvasWindow : IWindow
{
    event Action? QuitButtonClickEvent;

    /// <summary>The back key went down.</summary>
    event Action? EcsapeButtonClickEvent;

    /// <summary>Touched while a provider asks the player: gives the question up.</summary>
    event Action? OverlayButtonClickEvent;

    void UpdateOverlayButtonVisibility(bool isVisible);

    void UpdateBlackScreenVisibility(bool isVisible);
}

/// <summary>Lies over the game and carries the overlay's windows.</summary>
public sealed class CanvasWindow : Window, ICanvasWindow
{
    public event Action? QuitButtonClickEvent;

    public event Action? EcsapeButtonClickEvent;

    public event Action? OverlayButtonClickEvent;

    [FromTemplate] public SceneObject HeaderContainer { get; set; } = null!;

    [FromTemplate] public SceneObject BodyContainer { get; set; } = null!;

    [FromTemplate] public SceneObject ServiceWindowsContainer { get; set; } = null!;

    [FromTemplate] public Button QuitButton { get; set; } = null!;

    [FromTemplate] public Button OverlayButton { get; set; } = null!;

    /// <summary>
    /// Optional, unlike the template parts: without it, UpdateBlackScreenVisibility does nothing.
    /// </summary>
    public SceneObject? BlackScreen { get; set; }

    [FromTemplate] public SceneObject Ground { get; set; } = null!;

    /// <summary>What the windows need at least, in units. A screen of another shape shows them smaller.</summary>
    public Vector2 Room { get; set; } = new(1080, 2048);

    public void UpdateOverlayButtonVisibility(bool isVisible) => OverlayButton.Object.SetActive(isVisible);

    public void UpdateBlackScreenVisibility(bool isVisible) => BlackScreen?.SetActive(isVisible);

    protected override void OnCreated()
    {
        QuitButton.AddListener(() => QuitButtonClickEvent?.Invoke());
        OverlayButton.AddListener(() => OverlayButtonClickEvent?.Invoke());
    }

    protected override void OnEnabled()
    {
        // Both stage events are released in OnDisabled; otherwise a hidden window would go on
        // resizing and answering the back key.
        Stage.ScreenChanged += Fit;
        Fit();
        Stage.BackPressed += Escape;
        InputManager.Instance.Enabled = true;
    }

    protected override void OnDisabled()
    {
        Stage.ScreenChanged -= Fit;
        Stage.BackPressed -= Escape;
        // Asks first, because the input manager may already be gone when the window closes.
        if (InputManager.HasInstance())
        {
            InputManager.Instance.Enabled = false;
        }

        base.OnDisabled();
    }

    private void Fit()
    {
        // Keeps the width and raises the height on slim screens. With 1080 by 2048, an aspect of
        // 0.5 needs 1080 / 0.5 = 2160, so 2160 is used; 0.6 needs 1800, so 2048 stays.
        Object.Get<Canvas>()!.ReferenceSize = Room with { Y = MathF.Max(Room.Y, Room.X / Stage.Aspect) };
        // Stretches the ground to cover a taller window and never shrinks it: 2160 over a ground
        // of 2048 gives about 1.05.
        Ground.LocalScale = new(MathF.Max(1, Object.Size.Y / Ground.Size.Y));
    }

    private void Escape() => EcsapeButtonClickEvent?.Invoke();
}
