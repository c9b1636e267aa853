namespace Velmora.Engine;

/// <summary>From where a picture fills as its amount grows.</summary>
public enum FillMode
{
    /// <summary>From the left.</summary>
    Horizontal,

    /// <summary>From the right.</summary>
    FromRight,

    /// <summary>From the bottom.</summary>
    Vertical,

    /// <summary>From the top.</summary>
    FromTop,

    /// <summary>Clockwise round the centre from twelve o'clock.</summary>
    Radial,

    /// <summary>Counter-clockwise round the centre from twelve o'clock.</summary>
    RadialBack,
}
