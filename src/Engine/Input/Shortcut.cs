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
    /// <summary>Seconds in which the player sees what has come.</summary>
    private const double Sight = 0.3;

    private double _since;

    public ShortcutKey Key { get; set; }

    /// <summary>Any other with the same key comes first, wherever it stands.</summary>
    public bool Yields { get; set; }

    /// <summary>It has only just come: a key that is pressed now was meant for what stood there before.</summary>
    public bool IsNew => Clock.RealNow < _since + Sight;

    protected override void OnEnabled() => _since = Clock.RealNow;
}
