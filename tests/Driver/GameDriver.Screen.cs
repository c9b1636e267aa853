using System.Numerics;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests;

public sealed partial class GameDriver
{
    /// <summary>The topmost object on the screen of a name, or of a path of names ("ErrorsPopup/Button"); null when none shows.</summary>
    public SceneObject? Find(string name)
    {
        var names = name.Split('/');
        return Last(Stage.Root, names);
    }

    public bool IsShown(string name) => Find(name) is not null;

    public GameDriver WaitFor(string name, double seconds = 60) => WaitUntil(() => IsShown(name), $"\"{name}\" on the screen", seconds);

    public GameDriver WaitForEnd(string name, double seconds = 60) => WaitUntil(() => !IsShown(name), $"\"{name}\" gone from the screen", seconds);

    /// <summary>Presses and releases an object at its middle.</summary>
    public GameDriver Tap(string name) => Press(name).Release();

    /// <summary>Presses an object at its middle, as soon as a finger could: what covers it is waited for.</summary>
    public GameDriver Press(string name)
    {
        WaitFor(name);
        WaitUntil(() => Covering(name) is null, $"\"{name}\" free to touch: {Covering(name)} is in the way", 10);
        Stage.Input.Move(Middle(name));
        Stage.Input.Press();
        return Step(2);
    }

    public GameDriver Release()
    {
        Stage.Input.Release();
        return Step(2);
    }

    /// <summary>Drags from the middle of an object by a part of the screen's size.</summary>
    public GameDriver Drag(string name, Vector2 by, int frames = 12)
    {
        var from = Middle(name);
        Stage.Input.Move(from);
        Stage.Input.Press();
        Step();
        for (var i = 1; i <= frames; i++)
        {
            Stage.Input.Move(from + by * Stage.ScreenSize * ((float)i / frames));
            Step();
        }

        Stage.Input.Release();
        return Step(2);
    }

    /// <summary>All that a finger could tap now.</summary>
    public IReadOnlyList<SceneObject> FindTouchable() =>
    [
        .. Stage.Root.GetAllInChildren<IPointerClick>(includeInactive: false).OfType<Behaviour>()
            .Where(touched => touched.IsLive).Select(touched => touched.Object).Distinct().Where(IsFree),
    ];

    /// <summary>Presses and releases an object where it stands.</summary>
    public GameDriver Tap(SceneObject touched, int frames = 2) => TapAt(PixelOf(touched), frames);

    /// <summary>A finger would meet the object, and nothing over it.</summary>
    public bool IsFree(SceneObject touched) => Covering(touched) is null;

    /// <summary>Types into the text field that was tapped last.</summary>
    public GameDriver Type(string text)
    {
        Stage.Input.Type(text);
        return Step();
    }

    /// <summary>What the first text on or below an object says.</summary>
    public string Read(string name) =>
        WaitFor(name).Find(name)!.GetInChildren<Text>(includeInactive: false)?.Value
        ?? throw new InvalidOperationException($"\"{name}\" has no text.");

    /// <summary>What a player would see now.</summary>
    public SKImage Picture()
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)Stage.ScreenSize.X, (int)Stage.ScreenSize.Y));
        surface.Canvas.Clear(SKColors.Black);
        Stage.Renderer.Draw(surface.Canvas);
        return surface.Snapshot();
    }

    /// <summary>Saves what a player would see now, as a PNG.</summary>
    public GameDriver SavePicture(string file)
    {
        using var image = Picture();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        png.SaveTo(stream);
        return this;
    }

    private static SceneObject? Last(SceneObject from, ReadOnlySpan<string> names)
    {
        for (var i = from.Children.Count - 1; i >= 0; i--)
        {
            var child = from.Children[i];
            if (child.IsDestroyed || !child.IsActive || child.Get<CanvasGroup>() is { Alpha: <= 0 })
            {
                continue;
            }

            if (child.Name == names[0] && names.Length == 1)
            {
                return child;
            }

            if ((child.Name == names[0] ? Last(child, names[1..]) : null) is { } inner)
            {
                return inner;
            }

            if (Last(child, names) is { } below)
            {
                return below;
            }
        }

        return null;
    }

    private Vector2 Middle(string name) => PixelOf(Find(name) ?? throw new InvalidOperationException($"\"{name}\" is not on the screen."));

    /// <summary>What a finger on the object would meet instead of it; null when it meets the object.</summary>
    private string? Covering(string name) => Find(name) is { } target ? Covering(target) : "nothing of that name";

    private string? Covering(SceneObject target)
    {
        var hit = Stage.Renderer.HitTest(PixelOf(target))?.Object;
        for (var at = hit; at is not null; at = at.Parent)
        {
            if (at == target)
            {
                return null;
            }
        }

        return hit?.Path ?? "nothing touchable";
    }
}
