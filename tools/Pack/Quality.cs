namespace Velmora.Pack;

/// <summary>A size in which pictures are delivered; the scale is pixels for a canvas unit.</summary>
public sealed record Quality(string Name, float Scale)
{
    public static readonly Quality Hd = new("hd", 1f);
    public static readonly Quality Sd = new("sd", 0.5f);
    public static readonly Quality[] All = [Hd, Sd];
}
