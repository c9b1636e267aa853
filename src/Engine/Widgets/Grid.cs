/*
 * Fixes the number of columns, derives the rows from the children that count, then centres each
 * child in its cell without changing its size.
 */
using System.Numerics;

namespace Velmora.Engine;

/// <summary>Children in cells of one size, row by row from the top left.</summary>
public sealed class Grid : Layout
{
    public Vector2 Cell { get; set; } = new(100);

    /// <summary>Room between rows; <see cref="Layout.Spacing"/> is that between columns.</summary>
    public float RowSpacing { get; set; }

    /// <summary>0: as many as fit.</summary>
    public int Columns { get; set; }

    protected override void Place()
    {
        var room = Object.Size.X - Padding.Left - Padding.Right;
        // The last column needs no gap after it, so one Spacing is added to the room: room 320,
        // cells of 100 and Spacing 10 give 330 / 110 = 3.
        var columns = Columns > 0 ? Columns : Math.Max(1, (int)((room + Spacing) / (Cell.X + Spacing)));
        var count = 0;
        foreach (var child in Object.Children)
        {
            count += Counts(child) ? 1 : 0;
        }

        // Rounds up, so 7 children in 3 columns take 3 rows and none take 0.
        var rows = (count + columns - 1) / columns;
        if (FitContent)
        {
            var height = Padding.Top + Padding.Bottom + rows * Cell.Y + Math.Max(0, rows - 1) * RowSpacing;
            Object.Size = new Vector2(Object.Size.X, height);
        }

        // Align.X moves the columns really filled; a shorter last row still starts at the left.
        var used = Math.Min(columns, Math.Max(count, 1));
        var left = Padding.Left + (room - used * Cell.X - (used - 1) * Spacing) * Align.X;
        var at = 0;
        foreach (var child in Object.Children)
        {
            if (Counts(child))
            {
                var corner = new Vector2(
                    left + at % columns * (Cell.X + Spacing),
                    Object.Size.Y - Padding.Top - Cell.Y - at / columns * (Cell.Y + RowSpacing));
                Put(child, corner + (Cell - child.Size * child.LocalScale) / 2);
                at++;
            }
        }
    }
}
