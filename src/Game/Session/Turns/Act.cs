namespace Velmora.Game;

/// <summary>What can happen in a session, and so what can be held back.</summary>
[Flags]
public enum Act
{
    None = 0,

    /// <summary>A press of the HUD's buttons; they look dead meanwhile.</summary>
    Press = 1,

    /// <summary>A tap on whatever else the game shows.</summary>
    Touch = 2,

    Spin = 4,

    /// <summary>Reels that turn go on turning.</summary>
    Reels = 2048,

    /// <summary>A swipe from page to page.</summary>
    Swipe = 8,

    /// <summary>A way to another page that nothing points to.</summary>
    Page = 16,

    /// <summary>The way out of a window that covers the pages.</summary>
    Leave = 32,

    /// <summary>A popup that nobody has asked for.</summary>
    Popup = 64,

    /// <summary>Showing what the player has won; it has been paid already.</summary>
    Reward = 128,

    /// <summary>What draws the eye to something else: a pointer, a glow, an offer.</summary>
    Hint = 256,

    /// <summary>Any move of the strip, wherever it is sent.</summary>
    Move = 512,

    /// <summary>Another way of the strip, while it is on one already.</summary>
    Strip = 4096,

    /// <summary>A step of a building, and what leads to one.</summary>
    Build = 1024,

    /// <summary>The game stands still.</summary>
    Play = Touch | Spin | Swipe | Page | Popup,

    /// <summary>
    /// What a tutorial holds; its steps let go of what they leave free. Taps are not among it: a control that a step may wait for
    /// asks its <see cref="TutorialInteractingElement"/>.
    /// </summary>
    Tutorial = Swipe | Page | Leave | Popup | Reward | Hint,
}
