using System.Numerics;
using Velmora.Engine;

namespace Velmora.Tests;

public sealed partial class GameDriver
{
    /// <summary>Height of the smallest letters that can be read with ease, on a screen 1080 pixels wide.</summary>
    private const float Readable = 20;

    /// <summary>What reaches farther beyond the screen has its letters cut.</summary>
    private const float Reach = 4;

    /// <summary>What nobody could read as it stands: texts that are cut, tiny or beyond the screen.</summary>
    public IReadOnlyList<string> FindTextFaults()
    {
        var faults = FaultsNow();

        // What is only on its way passes.
        return faults.Count == 0 ? faults : [.. Seconds(1.5).FaultsNow().Intersect(faults)];
    }

    private List<string> FaultsNow()
    {
        var shown = Stage.Root.GetAllInChildren<Text>(includeInactive: false)
            .Where(text => text.Value.Length > 0 && text.Enabled && text.Color.Alpha > 0 && Opacity(text.Object) > 0.5f)
            .Select(text => new ShownText(text, text.Fit, Pixels(text, text.Fit)))
            .Where(text => IsOnScreen((text.From + text.To) / 2)).ToArray();
        var pixel = MathF.Min(Stage.ScreenSize.X, Stage.ScreenSize.Y * 9 / 16) / 1080;
        var faults = new List<string>();
        foreach (var text in shown)
        {
            if (text.Fit.IsCut)
            {
                Add(text, "is cut");
            }

            var letters = text.Text.Size * text.Fit.Scale * Vector2.Distance(Pixel(text.Text, default), Pixel(text.Text, Vector2.UnitY)) / pixel;
            if (letters < Readable)
            {
                Add(text, $"has letters {letters:0} high");
            }

            if (text.Text.Object is var at && at.GetInParents<Mask>() is null && at.GetInParents<ScrollView>() is null
                && (text.From.X < -Reach || text.From.Y < -Reach || text.To.X > Stage.ScreenSize.X + Reach || text.To.Y > Stage.ScreenSize.Y + Reach))
            {
                Add(text, "leaves the screen");
            }
        }

        return faults;

        void Add(in ShownText text, string fault) => faults.Add($"\"{text.Text.Value}\" {fault} ({text.Text.Object.Path})");
    }

    /// <summary>What lies beyond by more than half belongs to the next page or card.</summary>
    private bool IsOnScreen(Vector2 middle) => middle == Vector2.Clamp(middle, Vector2.Zero, Stage.ScreenSize);

    private static float Opacity(SceneObject shown)
    {
        var opacity = 1f;
        for (var at = shown; at is not null; at = at.Parent)
        {
            opacity *= at.Get<CanvasGroup>()?.Alpha ?? 1;
        }

        return opacity;
    }

    private (Vector2 From, Vector2 To) Pixels(Text text, TextFit fit)
    {
        Vector2[] corners = [Pixel(text, fit.From), Pixel(text, fit.To), Pixel(text, new(fit.From.X, fit.To.Y)), Pixel(text, new(fit.To.X, fit.From.Y))];
        return (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
    }

    private Vector2 Pixel(Text text, Vector2 local) => Stage.Renderer.ToPixel(text.Object.ToWorld(local), text.Object);

    private readonly record struct ShownText(Text Text, TextFit Fit, (Vector2 From, Vector2 To) Place)
    {
        public Vector2 From => Place.From;

        public Vector2 To => Place.To;
    }
}
