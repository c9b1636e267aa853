using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A visual or widget that knows how large it wants to be, such as a text.</summary>
public interface IPreferredSize
{
    Vector2 PreferredSize { get; }
}

/// <summary>Places the active children of its object. Children keep their sizes, or take what they prefer with <see cref="UsePreferred"/>.</summary>
public abstract class Layout : Behaviour
{
    public float Spacing { get; set; }

    /// <summary>Left, top, right and bottom.</summary>
    public SKRect Padding { get; set; }

    /// <summary>Where the children stand in spare room: 0 left or bottom, 1 right or top.</summary>
    public Vector2 Align { get; set; } = new(0.5f);

    /// <summary>Makes the object as large as its children need, along the direction of the layout.</summary>
    public bool FitContent { get; set; }

    public bool UsePreferred { get; set; }

    /// <summary>Places everything now; otherwise it happens before the frame is drawn.</summary>
    public void Rebuild()
    {
        foreach (var child in Object.Children)
        {
            if (child.ActiveSelf && child.Get<Layout>() is { Enabled: true } inner)
            {
                inner.Rebuild();
            }
        }

        Place();
    }

    protected override void OnLateUpdate()
    {
        // The outermost one places all below, innermost first.
        if (Object.Parent?.Get<Layout>() is not { IsLive: true })
        {
            Rebuild();
        }
    }

    protected abstract void Place();

    protected Vector2 SizeOf(SceneObject child)
    {
        if (UsePreferred && child.Get<IPreferredSize>() is { } own)
        {
            child.Size = own.PreferredSize;
        }

        return child.Size * child.LocalScale;
    }

    /// <summary>Puts a child's lower left corner to a point measured from the object's.</summary>
    protected void Put(SceneObject child, Vector2 corner) =>
        child.LocalPosition = Object.RectMin + corner + child.Pivot * child.Size * child.LocalScale;

    /// <summary>Children that take part, without an iterator: layouts run every frame.</summary>
    protected static bool Counts(SceneObject child) => child is { ActiveSelf: true, IsDestroyed: false };
}
