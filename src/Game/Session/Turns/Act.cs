namespace Velmora.Game;

/// <summary>What can happen in a session, and so what can be held back.</summary>
[Flags]
public enum Act
{
    None = 0,

    /// <summary>A press of the HUD's buttons.</summary>
    Press = 1,

    /// <summary>A swipe from page to page.</summary>
    Swipe = 2,

    /// <summary>A move to another page by a button.</summary>
    Page = 4,

    Spin = 8,

    /// <summary>A step of a building.</summary>
    Upgrade = 16,

    /// <summary>A popup that nobody has asked for.</summary>
    Popup = 32,

    /// <summary>The way out of a window that covers the pages.</summary>
    Leave = 64,

    /// <summary>A tap on whatever the game shows.</summary>
    Touch = 128,

    /// <summary>The game itself, while the HUD's buttons stay as they are.</summary>
    Play = Swipe | Page | Spin | Upgrade | Popup | Touch,

    /// <summary>What a tutorial holds, but for what its step waits for. Taps stay free: each control asks for itself.</summary>
    Tutorial = Swipe | Page | Spin | Upgrade | Popup | Leave,
}
