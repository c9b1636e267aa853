using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Look;

/// <summary>The processor time that screens take while nobody touches them, drawn as in a window without a graphics card.</summary>
internal sealed class Idle : IDisposable
{
    private const double Step = 1 / 60.0;
    private const int Named = 3;

    private readonly SKSurface _surface;
    private readonly SKRectI _view;
    private readonly int _steps;
    private bool _isWarm;

    private Idle(Vector2 size, int steps)
    {
        _view = SKRectI.Create((int)size.X, (int)size.Y);
        _surface = SKSurface.Create(new SKImageInfo(_view.Width, _view.Height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        _steps = steps;
    }

    /// <param name="part">Of the names of the wanted screens; "all" means every one.</param>
    /// <returns>How many screens could not be shown.</returns>
    public static int Measure(string part, Vector2 size, string language, int steps)
    {
        SystemAllocator.ShareHeaps();
        using var idle = new Idle(size, steps);
        return Player.Visit(size, language, name => part == "all" || name.Contains(part, StringComparison.OrdinalIgnoreCase), idle.Measure);
    }

    public void Dispose() => _surface.Dispose();

    private void Measure(string name, GameDriver game)
    {
        var renderer = game.Stage.Renderer;
        renderer.Pages.LoadsAhead = true;

        // The program compiles itself while it runs at first.
        Rest(game, _isWarm ? 90 : 1200);
        _isWarm = true;
        var notes = renderer.Notes = new PaintNotes();
        var before = Environment.CpuUsage.TotalTime;
        Rest(game, _steps);
        var seconds = _steps * Step;
        var used = (Environment.CpuUsage.TotalTime - before).TotalSeconds / seconds;
        renderer.Notes = null;
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{name,-36}{used,6:P0} of a core, {notes.Frames / seconds,3:F0} frames and {notes.Pixels / seconds / 1e6,5:F1} million pixels a second{Most(notes.Reasons, "; kept awake by ")}{Most(notes.Drawn, $"; of {notes.Drawn.Values.Sum() / seconds / 1e6:F1} drawn anew, most by ")}"));
    }

    private static string Most<T>(Dictionary<string, T> counts, string before)
        where T : IComparable<T> =>
        counts.Count == 0 ? "" : before + string.Join(", ", counts.OrderByDescending(count => count.Value).Take(Named).Select(count => count.Key));

    /// <summary>At the pace of a real window: memory and caches behave as they do there.</summary>
    private void Rest(GameDriver game, int steps)
    {
        for (; steps > 0; steps--)
        {
            var began = Stopwatch.GetTimestamp();
            game.Step();
            if (game.Stage.Renderer.NeedsDraw)
            {
                game.Stage.Renderer.DrawChanges(_surface, _view, SKColors.Black);
            }

            var left = Step - Stopwatch.GetElapsedTime(began).TotalSeconds;
            if (left > 0 && !Leftovers.Collect(left))
            {
                Thread.Sleep(TimeSpan.FromSeconds(left));
            }
        }
    }
}
