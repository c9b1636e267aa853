/*
 * Turns glyph shapes and kerning pairs into the bytes of a TrueType file. ToBytes has each table
 * built by its own method, then writes the directory, the tables and the checksums. Outlines must
 * run first, because the offsets, bounds and greatest counts it gathers in the fields go into
 * other tables. Glyph 0 is the empty one for missing letters, so the glyph at index i of the list
 * has number i + 1 in all tables.
 */
using System.Buffers.Binary;
using System.Text;
using Clipper2Lib;

namespace Velmora.Pack.Letters;

/// <summary>
/// Writes a TrueType font. The corners of the shapes become the control points of one smooth curve, which the format knows as
/// contours without a point on the line.
/// </summary>
internal sealed class FontFile(string name, double em, double capitals, IReadOnlyList<Glyph> glyphs, IReadOnlyList<(char Left, char Right, double By)> kerning)
{
    private const int UnitsPerEm = 2000;

    // Lines are as high as Inter's, so that a text can change its typeface and stay in its place.
    private const int Ascent = (int)(0.96875 * UnitsPerEm);
    /// <summary>
    /// Kept positive; the fields that measure upwards from the baseline get it negated.
    /// </summary>
    private const int Descent = (int)(0.24121 * UnitsPerEm);
    private const int Weight = 900;
    /// <summary>
    /// In the units of the shapes, since simplifying comes before scaling.
    /// </summary>
    private const double Fineness = 0.5;

    /// <summary>
    /// Font units for one unit of the shapes: an em of 1000 gives 2.
    /// </summary>
    private readonly double _scale = UnitsPerEm / em;
    /// <summary>
    /// Where each glyph begins in the outlines, plus the end of the last: two entries more than the
    /// list has glyphs.
    /// </summary>
    private readonly List<int> _offsets = [];
    /// <summary>
    /// Starts at zero, so the box always includes the origin.
    /// </summary>
    private (int Left, int Foot, int Right, int Top) _bounds;
    private int _mostPoints;
    private int _mostContours;

    /// <summary>
    /// Call it once for an instance: Outlines appends to the offsets and would not start afresh.
    /// </summary>
    public byte[] ToBytes()
    {
        var outlines = Outlines();
        var tables = new SortedDictionary<string, byte[]>(StringComparer.Ordinal)
        {
            ["OS/2"] = Metrics(),
            ["cmap"] = Characters(),
            ["glyf"] = outlines,
            ["head"] = Head(),
            ["hhea"] = HorizontalHead(),
            ["hmtx"] = Advances(),
            ["kern"] = Kerning(),
            ["loca"] = new Table().All(_offsets, static (t, offset) => t.Int(offset)).ToArray(),
            ["maxp"] = new Table().Int(0x10000).Shorts(glyphs.Count + 1, _mostPoints, _mostContours, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0).ToArray(),
            ["name"] = Names(),
            ["post"] = new Table().Int(0x30000).Int(0).Shorts(-200, 100).Int(0).Int(0).Int(0).Int(0).Int(0).ToArray(),
        };

        // The directory's fields for binary search: 11 tables give a power of 3, a range of 8 * 16
        // = 128 and a rest of 3 * 16 = 48.
        var power = (int)Math.Log2(tables.Count);
        var file = new Table().Int(0x10000).Shorts(tables.Count, 16 << power, power, (tables.Count - (1 << power)) * 16);
        var offset = 12 + 16 * tables.Count;
        foreach (var (tag, table) in tables)
        {
            file.Text(tag).Int((int)Sum(table)).Int(offset).Int(table.Length);
            // Tables start at multiples of four, so a table of 10 bytes takes 12, while the
            // directory keeps the true length. This must agree with the Pad below.
            offset += (table.Length + 3) & ~3;
        }
        var headAt = 0;
        foreach (var (tag, table) in tables)
        {
            if (tag == "head")
            {
                headAt = file.Length;
            }

            file.Bytes(table).Pad();
        }
        var bytes = file.ToArray();
        // The format wants the whole file to add up to this constant. The field lies 8 bytes into
        // the head table and is still zero while the sum is taken; the subtraction may wrap
        // around.
        BinaryPrimitives.WriteUInt32BigEndian(bytes.AsSpan(headAt + 8), 0xB1B0AFBA - Sum(bytes));
        return bytes;
    }

    private byte[] Outlines()
    {
        var all = new Table();
        _offsets.AddRange(0, 0); // the first glyph stands for letters that the font lacks, and is empty
        foreach (var glyph in glyphs)
        {
            // Shapes measure down from the top of the capitals, fonts up from the baseline, hence
            // capitals - y. Contours with fewer than three points enclose nothing and are dropped.
            var contours = Clipper.SimplifyPaths(glyph.Shape, Fineness)
                .Select(c => c.Select(p => (X: Units(p.x + glyph.Shift), Y: Units(capitals - p.y))).ToArray())
                .Where(c => c.Length > 2)
                .ToArray();
            if (contours.Length > 0)
            {
                AddOutline(all, contours);
            }

            // A glyph without contours ends where it began, which is how the format marks an empty
            // one.
            _offsets.Add(all.Pad().Length);
        }
        return all.ToArray();
    }

    private void AddOutline(Table table, (int X, int Y)[][] contours)
    {
        var points = contours.SelectMany(c => c).ToArray();
        var (left, foot, right, top) = (points.Min(p => p.X), points.Min(p => p.Y), points.Max(p => p.X), points.Max(p => p.Y));
        _bounds = (Math.Min(_bounds.Left, left), Math.Min(_bounds.Foot, foot), Math.Max(_bounds.Right, right), Math.Max(_bounds.Top, top));
        _mostPoints = Math.Max(_mostPoints, points.Length);
        _mostContours = Math.Max(_mostContours, contours.Length);
        table.Shorts(contours.Length, left, foot, right, top);
        // The format wants the number of each contour's last point: contours of 4 and 3 points
        // give 3 and 6.
        var last = -1;
        foreach (var contour in contours)
        {
            table.Shorts(last += contour.Length);
        }

        table.Shorts(0).Bytes(new byte[points.Length]); // no instructions; each point off the line, its place in full
        // Each coordinate is the difference from the point before, carried on from one contour to
        // the next; the first counts from 0.
        table.All(points.Select((p, i) => p.X - (i > 0 ? points[i - 1].X : 0)), static (t, x) => t.Shorts(x));
        table.All(points.Select((p, i) => p.Y - (i > 0 ? points[i - 1].Y : 0)), static (t, y) => t.Shorts(y));
    }

    private byte[] Characters()
    {
        // Letters that follow one another have glyphs that do: one segment for each run of them.
        var runs = new List<(int First, int Last, int Glyph)>();
        // Sorting matters because segments must rise by character, and the list begins with three
        // spaces. A run also breaks where glyph numbers jump: if the space is glyph 1 and "!" is
        // glyph 4, they part although the characters are neighbours.
        foreach (var (letter, index) in glyphs.Select((g, i) => (Letter: (int)g.Letter, i + 1)).OrderBy(g => g.Letter))
        {
            if (runs.Count > 0 && runs[^1] is var run && run.Last + 1 == letter && run.Glyph + letter - run.First == index)
            {
                runs[^1] = run with { Last = letter };
            }
            else
            {
                runs.Add((letter, letter, index));
            }
        }
        // The format demands a last segment that ends at 0xFFFF. Its difference, 0 - 0xFFFF, is 1
        // in 16 bits and leads back to glyph 0.
        runs.Add((0xFFFF, 0xFFFF, 0));
        var power = (int)Math.Log2(runs.Count);
        // The segments are stored as columns: last characters, first characters, then what to add
        // to a character to get its glyph. A run from "!" (33) at glyph 4 adds -29, so "#" (35) is
        // glyph 6. The length is 16 bytes and 8 for each run.
        return new Table()
            .Shorts(0, 1, 3, 1).Int(12)
            .Shorts(4, 16 + runs.Count * 8, 0, runs.Count * 2, 2 << power, power, (runs.Count - (1 << power)) * 2)
            .All(runs, static (t, r) => t.Shorts(r.Last))
            .Shorts(0)
            .All(runs, static (t, r) => t.Shorts(r.First))
            .All(runs, static (t, r) => t.Shorts(r.Glyph - r.First))
            .All(runs, static (t, _) => t.Shorts(0))
            .ToArray();
    }

    /// <summary>
    /// The third number is the checksum field that ToBytes fills in at the end. The 1 before the
    /// last 0 announces offsets of 32 bits, as ToBytes writes them.
    /// </summary>
    private byte[] Head() => new Table()
        .Int(0x10000).Int(0x10000).Int(0).Int(0x5F0F3CF5).Shorts(0b11, UnitsPerEm)
        .Int(0).Int(0).Int(0).Int(0)
        .Shorts(_bounds.Left, _bounds.Foot, _bounds.Right, _bounds.Top, 1, 8, 2, 1, 0)
        .ToArray();

    /// <summary>
    /// Needs at least one glyph for the greatest advance. The last number promises an advance for
    /// each glyph, glyph 0 included, which Advances must keep.
    /// </summary>
    private byte[] HorizontalHead() => new Table()
        .Int(0x10000).Shorts(Ascent, -Descent, 0, glyphs.Max(g => Units(g.Advance)), 0, 0, _bounds.Right, 1, 0, 0, 0, 0, 0, 0, 0, glyphs.Count + 1)
        .ToArray();

    /// <summary>
    /// The first pair belongs to glyph 0. The second value of each pair is the shape's left edge
    /// after its shift, or 0 for a space.
    /// </summary>
    private byte[] Advances() => new Table()
        .Shorts(UnitsPerEm / 2, 0)
        .All(glyphs, (t, g) => t.Shorts(Units(g.Advance), g.Shape.Count > 0 ? Units(Clipper.GetBounds(g.Shape).left + g.Shift) : 0))
        .ToArray();

    private byte[] Kerning()
    {
        var index = glyphs.Select((g, i) => (g.Letter, i + 1)).ToDictionary();
        // Readers search the pairs by left, then right glyph, so they must be sorted. A pair with
        // a letter that has no glyph throws here.
        var pairs = kerning.Select(k => (Left: index[k.Left], Right: index[k.Right], k.By)).OrderBy(k => k.Left).ThenBy(k => k.Right).ToArray();
        var power = (int)Math.Log2(Math.Max(1, pairs.Length));
        return new Table()
            .Shorts(0, 1, 0, 14 + pairs.Length * 6, 1, pairs.Length, 6 << power, power, (pairs.Length - (1 << power)) * 6)
            .All(pairs, (t, p) => t.Shorts(p.Left, p.Right, Units(p.By)))
            .ToArray();
    }

    /// <summary>
    /// The characters from the space to U+2212 are announced as the font's range; the upper end
    /// matches the highest one in DisplayFont's borrowed ranges and has to follow if that grows.
    /// </summary>
    private byte[] Metrics() => new Table()
        .Shorts(4, UnitsPerEm / 2, Weight, 5, 0, 1300, 1200, 0, 150, 1300, 1200, 0, 700, 100, 500, 0)
        .Bytes(new byte[10]).Int(1).Int(0).Int(0).Int(0).Text("VLMR")
        .Shorts(0x40, ' ', 0x2212, Ascent, -Descent, 0, Ascent, Descent).Int(1).Int(0)
        .Shorts(Units(capitals), Units(capitals), 0, ' ', 1)
        .ToArray();

    private byte[] Names()
    {
        (int Id, string Text)[] names = [(1, name), (2, "Regular"), (3, name), (4, name), (5, "Version 1.0"), (6, name)];
        // The texts follow the records, and their offsets count from there: six names put them at
        // 6 + 12 * 6 = 78.
        var records = new Table().Shorts(0, names.Length, 6 + 12 * names.Length);
        var texts = new Table();
        foreach (var (id, text) in names)
        {
            var bytes = Encoding.BigEndianUnicode.GetBytes(text);
            records.Shorts(3, 1, 0x409, id, bytes.Length, texts.Length);
            texts.Bytes(bytes);
        }
        return records.Bytes(texts.ToArray()).ToArray();
    }

    private int Units(double length) => (int)Math.Round(length * _scale);

    /// <summary>
    /// Adds up big-endian words of 32 bits, wrapping around. Bytes missing at the end count as
    /// zero, so a table gives the same sum before and after padding.
    /// </summary>
    private static uint Sum(byte[] bytes)
    {
        var sum = 0u;
        for (var i = 0; i < bytes.Length; i += 4)
        {
            for (var j = 0; j < 4; j++)
            {
                sum += i + j < bytes.Length ? (uint)bytes[i + j] << (24 - 8 * j) : 0;
            }
        }
        return sum;
    }

    /// <summary>Numbers one after the other, the highest byte first.</summary>
    private sealed class Table
    {
        private readonly MemoryStream _bytes = new();

        public int Length => (int)_bytes.Length;

        /// <summary>
        /// Keeps the low 16 bits of each value, which serves signed and unsigned fields alike: -200
        /// is written as FF 38.
        /// </summary>
        public Table Shorts(params ReadOnlySpan<int> values)
        {
            foreach (var value in values)
            {
                _bytes.WriteByte((byte)(value >> 8));
                _bytes.WriteByte((byte)value);
            }
            return this;
        }

        public Table Int(int value) => Shorts(value >> 16, value);

        public Table Text(string text) => Bytes(Encoding.ASCII.GetBytes(text));

        public Table Bytes(byte[] bytes)
        {
            _bytes.Write(bytes);
            return this;
        }

        public Table All<T>(IEnumerable<T> items, Action<Table, T> write)
        {
            foreach (var item in items)
            {
                write(this, item);
            }

            return this;
        }

        /// <summary>
        /// Fills up to a multiple of four with zeros: at a length of 10, -10 &amp; 3 gives 2 bytes.
        /// </summary>
        public Table Pad() => Bytes(new byte[-Length & 3]);

        public byte[] ToArray() => _bytes.ToArray();
    }
}
