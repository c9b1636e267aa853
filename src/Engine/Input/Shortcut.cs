namespace Velmora.Engine;

/// <summary>Keys that press something on the screen.</summary>
public enum ShortcutKey
{
    /// <summary>Space: the screen's big button.</summary>
    Main,

    /// <summary>Escape, or a phone's back button: what leads out of the topmost screen.</summary>
    Back,

    /// <summary>F12: the engineers' panel, where there is one.</summary>
    Debug,
}

/// <summary>Lets a key press its object, whenever a finger could.</summary>
public sealed class Shortcut : Behaviour
{
    public ShortcutKey Key { get; set; }

    /// <summary>Any other with the same key comes first, wherever it stands.</summary>
    public bool Yields { get; set; }
}
