/*
 * Checks the geometry and the tree of scene objects: placing by anchor and pivot, stretching by
 * margins, changing parents, and finding and ordering children. The expected numbers follow from a
 * y axis that points up and from a parent rectangle that lies around its own pivot, in the middle
 * by default.
 */
using System.Numerics;

namespace Velmora.Engine.Tests;

public class SceneObjectTests
{
    private readonly Stage _stage = new();

    /// <summary>
    /// The parent is 100 wide and high around (50, 50), so it covers 0 to 100. WorldPosition is
    /// where the child's pivot lies, the anchor point plus the offset: for topright (100, 100) +
    /// (-10, -20) = (90, 80), whatever the child's own size.
    /// </summary>
    [Theory]
    [InlineData("center", 0.5f, 0.5f, 10, 20, 60, 70)]
    [InlineData("topright", 1, 1, -10, -20, 90, 80)]
    [InlineData("bottomleft", 0, 0, 5, 5, 5, 5)]
    public void Anchors_and_pivot_place_a_rectangle(string anchor, float pivotX, float pivotY, float x, float y, float worldX, float worldY)
    {
        var parent = new SceneObject(_stage, "parent") { SizeDelta = new(100), AnchoredPosition = new(50) };
        var child = new SceneObject(_stage, "child", parent) { SizeDelta = new(10), Pivot = new(pivotX, pivotY), AnchoredPosition = new(x, y) };
        ObjectNode.SetPlace(child, "anchor", anchor);
        Assert.Equal(new Vector2(worldX, worldY), child.WorldPosition);
    }

    [Fact]
    public void Margins_follow_the_parent()
    {
        var parent = new SceneObject(_stage, "parent") { SizeDelta = new(100) };
        var child = new SceneObject(_stage, "child", parent) { Pivot = new(0, 1) };
        // Margins are taken from the parent's size: 100 - 10 - 30 = 60 wide and 100 - 20 - 40 = 40
        // high. They stay fixed when the parent grows.
        child.Stretch(left: 10, top: 20, right: 30, bottom: 40);
        Assert.Equal(new Vector2(60, 40), child.Size);
        parent.SizeDelta = new(200);
        Assert.Equal(new Vector2(160, 140), child.Size);
        // The parent now covers -100 to 100, so the child's left edge is at -90 and its top at 80.
        // The three points lie just inside, just left of it and just above it.
        Assert.True(child.Contains(new(-89, 79)));
        Assert.False(child.Contains(new(-91, 79)));
        Assert.False(child.Contains(new(-89, 81)));
    }

    [Fact]
    public void Reparenting_keeps_the_world_pose()
    {
        var turned = new SceneObject(_stage, "turned") { LocalRotation = 90, LocalScale = new(2), AnchoredPosition = new(100, 0) };
        var child = new SceneObject(_stage, "child") { AnchoredPosition = new(10, 20), LocalRotation = 30, LocalScale = new(3) };
        child.SetParent(turned);
        Assert.Equal(10, child.WorldPosition.X, 3);
        Assert.Equal(20, child.WorldPosition.Y, 3);
        Assert.Equal(30, child.WorldPose.Rotation, 3);
        Assert.Equal(3, child.WorldPose.Scale.X, 3);
        // The parent doubles everything, so a world scale of 3 needs a local one of 3 / 2.
        Assert.Equal(1.5f, child.LocalScale.X, 3);
        // An object can't go under its own descendant, which would close the tree into a ring.
        Assert.Throws<InvalidOperationException>(() => turned.SetParent(child));
    }

    [Fact]
    public void Objects_are_found_by_path_and_ordered()
    {
        var a = new SceneObject(_stage, "a");
        var b = new SceneObject(_stage, "b", a);
        var deep = new SceneObject(_stage, "x", new SceneObject(_stage, "c", b));
        // The tree is a, b, c, x from the top down. A name is found at any depth, and a path may
        // leave out levels, as c is left out of b/x.
        Assert.Same(deep, a.Find("x"));
        Assert.Same(deep, a.Find("b/x"));
        Assert.Null(a.Find("b/y"));
        var last = new SceneObject(_stage, "d", a);
        last.SetAsFirstSibling();
        Assert.Equal([last, b], a.Children);
    }
}
