namespace Velmora.Engine;

/// <summary>What a track changes.</summary>
internal enum ClipProperty
{
    /// <summary>Offset from the place the template gives.</summary>
    Move,

    /// <summary>Position from the anchors.</summary>
    Pos,

    /// <summary>Factor of the template's scale.</summary>
    Scale,

    /// <summary>Degrees on top of the template's rotation.</summary>
    Turn,
    Size,

    /// <summary>Opacity with all below.</summary>
    Alpha,
    Color,
    Fill,
    Active,

    /// <summary>A field or property of a behaviour, by name.</summary>
    Field,
}

/// <summary>Keys for one property of an object, or of each child of an object, one a little after the other.</summary>
internal sealed record ClipTrack(string On, bool EachChild, float Stagger, ClipProperty Property, string Field, ClipKeys Keys)
{
    /// <summary>Children beyond these start together: a long list must not take long to appear.</summary>
    public const int MostStaggered = 10;

    public float LengthFor(int targets) => Keys.Length + Stagger * Math.Clamp(targets - 1, 0, MostStaggered);
}

/// <summary>Something that happens at a time of a clip: a sound, a call of a method, or both.</summary>
internal sealed record ClipEvent(float At, string On, string? Sound, string? Call, string? Value);
