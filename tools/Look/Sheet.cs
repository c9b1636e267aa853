/*
 * Visits the game's screens, writes each one as a PNG and tiles reduced copies of them, with their
 * names, into one large PNG. The static Save drives this: its callback runs once per visited
 * screen, adds a cell, writes the full picture and then checks the painter. The instance holds
 * what must last until the visit is over, the cells and the font bytes, and the private Save lays
 * them out at the end.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Look;

/// <summary>All screens side by side, each with its name.</summary>
internal sealed class Sheet : IDisposable
{
    private const float Gap = 16;
    private const float Label = 40;
    private const float Area = 400 * 711;

    private readonly List<(string Name, SKImage Picture)> _cells = [];
    private readonly SKSizeI _cell;
    private SKData? _font;

    private Sheet(Vector2 size)
    {
        // Gives cells nearly the same area whatever the window's shape. A window of 1600 x 900 has
        // a scale of about 0.4444, which makes a cell of 711 x 399 after both sides are cut to
        // whole pixels.
        var scale = MathF.Sqrt(Area / (size.X * size.Y));
        _cell = new SKSizeI((int)(size.X * scale), (int)(size.Y * scale));
    }

    /// <summary>Fills "FOLDER/SHAPE" with a picture of each screen and makes "FOLDER/SHAPE.png" of them.</summary>
    /// <returns>How many screens could not be shown.</returns>
    public static int Save(string folder, string shape, Vector2 size, string language, string only)
    {
        var pictures = Directory.CreateDirectory(Path.Combine(folder, shape)).FullName;
        using var sheet = new Sheet(size);
        using var painter = new PainterCheck(size);
        var failed = Player.Visit(size, language, name => name.Contains(only, StringComparison.OrdinalIgnoreCase), (name, game) =>
        {
            // Assets are reached through a running game, so the first visited screen supplies the
            // font. The copy belongs to the sheet and is still there when the names are drawn
            // after the visit.
            sheet._font ??= SKData.CreateCopy(game.Stage.Assets.Bytes("fonts/Inter-Bold.ttf"));
            using var picture = game.Picture();
            // Adding and writing come before the painter check, so a screen whose check throws
            // still has its cell and its file.
            sheet.Add(name, picture);
            Write(picture, Path.Combine(pictures, name + ".png"));
            if (painter.Look(game) is > 0 and var wrong)
            {
                using var both = painter.Picture();
                Write(both, Path.Combine(pictures, name + ".painter.png"));
                throw new InvalidOperationException($"{wrong} pixels are painted otherwise than plainly");
            }
        });
        // When no screen was added there is no font, and the grid would have no columns.
        if (sheet._cells.Count > 0)
        {
            sheet.Save(Path.Combine(folder, shape + ".png"));
        }

        return failed;
    }

    public void Dispose()
    {
        _cells.ForEach(cell => cell.Picture.Dispose());
        _font?.Dispose();
    }

    private static void Write(SKImage picture, string file)
    {
        using var pixels = picture.PeekPixels();
        using var png = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 3))!;
        using var stream = File.Create(file);
        png.SaveTo(stream);
    }

    private void Add(string name, SKImage picture)
    {
        using var small = SKSurface.Create(new SKImageInfo(_cell.Width, _cell.Height));
        small.Canvas.DrawImage(picture, SKRect.Create(_cell.Width, _cell.Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        _cells.Add((name, small.Snapshot()));
    }

    private void Save(string file)
    {
        // Makes the sheet roughly square by balancing columns times cell width against rows times
        // labelled cell height. For 20 cells of 711 x 399 the root of 20 * 439 / 711 is about 3.5,
        // so there are 4 columns and 5 rows.
        var columns = (int)MathF.Ceiling(MathF.Sqrt(_cells.Count * (_cell.Height + Label) / _cell.Width));
        var rows = (_cells.Count + columns - 1) / Math.Max(1, columns);
        var step = new SKSize(_cell.Width + Gap, _cell.Height + Label + Gap);
        using var surface = SKSurface.Create(new SKImageInfo((int)(columns * step.Width + Gap), (int)(rows * step.Height + Gap)));
        surface.Canvas.Clear(new SKColor(0xFF2A2233));
        using var face = SKTypeface.FromData(_font);
        using var font = new SKFont(face, 24);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        for (var i = 0; i < _cells.Count; i++)
        {
            var (x, y) = (Gap + i % columns * step.Width, Gap + i / columns * step.Height);
            surface.Canvas.DrawText(_cells[i].Name, x, y + 28, SKTextAlign.Left, font, ink);
            surface.Canvas.DrawImage(_cells[i].Picture, x, y + Label, SKSamplingOptions.Default);
        }

        using var sheet = surface.Snapshot();
        Write(sheet, file);
    }
}
