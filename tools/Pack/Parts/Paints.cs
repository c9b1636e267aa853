/*
 * Resolve is the way in: Read takes a paint's name apart into colours and a manner, the tint is
 * mixed in, and the result is either a plain colour or a reference to a gradient. Gradients are
 * kept by what they look like, so equal ones are shared within one instance. The picture must also
 * include the elements from Gradients, or the references lead nowhere.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Velmora.Pack.Parts;

/// <summary>
/// Turns the paints that parts name into gradients of one picture. A paint is a name of the palette or a list of colours,
/// light to dark; "roof-side" runs sideways, "roof-round" like a ball, "roof-glow" fades to nothing, "roof-dark" and
/// "roof-light" are its other tones, "roof-fade" ends in nothing, and "roof.2" is its second colour alone.
/// </summary>
public sealed class Paints(IReadOnlyDictionary<string, string> palette)
{
    /// <summary>
    /// By manner and final colours, such as "side #FF0000 #00FF00", so two names that come to the
    /// same colours share one gradient.
    /// </summary>
    private readonly Dictionary<string, XElement> _gradients = [];

    /// <summary>
    /// A live view: it is complete only after the last call of Resolve.
    /// </summary>
    public IEnumerable<XElement> Gradients => _gradients.Values;

    /// <param name="paint">As a part names it.</param>
    /// <param name="tint">A colour and how much of it is mixed in, such as "#2B1238 .5"; nothing for none.</param>
    /// <exception cref="FormatException">The paint is not known.</exception>
    public string Resolve(string paint, string tint)
    {
        if (paint is "none" || paint.StartsWith("url(", StringComparison.Ordinal))
        {
            return paint;
        }

        var (colours, manner) = Read(paint);
        // Anything but two words leaves the colours alone. Mixing comes before the key is made, so
        // a tinted paint gets a gradient of its own.
        if (tint.Split(' ') is [var with, var share])
        {
            colours = [.. colours.Select(c => Mix(c, Rgb(with), double.Parse(share, CultureInfo.InvariantCulture)))];
        }

        // One colour needs no gradient, whatever its direction; only glow and fade still have to
        // run out into nothing.
        if (colours.Count == 1 && manner is not ("glow" or "fade"))
        {
            return colours[0];
        }

        var key = $"{manner} {string.Join(' ', colours)}";
        if (!_gradients.TryGetValue(key, out var gradient))
        {
            // The count is read before the new entry goes in and nothing is ever removed, so ids
            // run paint0, paint1 and never repeat.
            _gradients[key] = gradient = Gradient($"paint{_gradients.Count}", colours, manner);
        }

        return $"url(#{gradient.Attribute("id")!.Value})";
    }

    private (List<string> Colours, string Manner) Read(string paint)
    {
        // The palette comes first, so a name in it may itself contain a dot or dash, and its value
        // may be another paint with a suffix.
        if (palette.TryGetValue(paint, out var known))
        {
            return Read(known);
        }

        if (paint.StartsWith('#') && !paint.Contains('-') && !paint.Contains('.'))
        {
            return ([.. paint.Split(' ', StringSplitOptions.RemoveEmptyEntries)], "");
        }

        // The dot is tried before the dash: "roof-dark.2" darkens all colours and takes the
        // second, while "roof.2-dark" fails the number test here and goes on below. Numbers are
        // clamped, so "roof.9" of three colours is the third. The manner is dropped.
        if (paint.LastIndexOf('.') is > 0 and var dot && int.TryParse(paint.AsSpan(dot + 1), out var number))
        {
            var all = Read(paint[..dot]).Colours;
            return ([all[Math.Clamp(number, 1, all.Count) - 1]], "");
        }
        if (paint.LastIndexOf('-') is > 0 and var dash)
        {
            // Suffixes are peeled from the end. Tones keep the manner found so far, and a later
            // manner replaces an earlier one: "roof-side-dark" still runs sideways,
            // "roof-side-glow" glows.
            var (colours, manner) = Read(paint[..dash]);
            switch (paint[(dash + 1)..])
            {
                case "dark":
                    return ([.. colours.Select(c => Mix(c, 0x3B1B52, 0.3))], manner);
                case "light":
                    return ([.. colours.Select(c => Mix(c, 0xFFFFFF, 0.4))], manner);
                case var other and ("side" or "round" or "glow" or "fade"):
                    return (colours, other);
            }
        }
        throw new FormatException($"there is no paint \"{paint}\"");
    }

    /// <summary>
    /// Mixes red, green and blue separately; the share must lie between 0 and 1, or a channel
    /// spills into its neighbour. White with 0.3 of 3B1B52 gives #C4BBCB.
    /// </summary>
    private static string Mix(string colour, int with, double share)
    {
        var from = Rgb(colour);
        var mixed = 0;
        for (var shift = 16; shift >= 0; shift -= 8)
        {
            mixed |= (int)Math.Round((from >> shift & 255) * (1 - share) + (with >> shift & 255) * share) << shift;
        }

        return $"#{mixed:X6}";
    }

    /// <summary>
    /// Skips the first character and reads the rest as one number, so colours that are mixed need
    /// all six digits.
    /// </summary>
    private static int Rgb(string colour) => int.Parse(colour.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture);

    private static XElement Gradient(string id, List<string> colours, string manner)
    {
        // Stops are spread evenly: three colours lie at 0, 0.5 and 1, and a glow's opacity falls
        // 1, 0.5, 0 with them. A null attribute is simply ignored by XElement.
        var stops = colours.Select((colour, i) => new XElement(Composer.Svg + "stop",
            new XAttribute("offset", Formula.Write(colours.Count > 1 ? (double)i / (colours.Count - 1) : 0)), new XAttribute("stop-color", colour),
            manner switch
            {
                "glow" => new XAttribute("stop-opacity", Formula.Write(colours.Count > 1 ? 1 - (double)i / (colours.Count - 1) : 1)),
                "fade" when i > 0 && i == colours.Count - 1 => new XAttribute("stop-opacity", "0"),
                _ => null,
            }));
        // A single colour has only its opaque stop at 0, so a clear one of the same colour is
        // added for it to fade towards.
        if (manner is "glow" or "fade" && colours.Count == 1)
        {
            stops = stops.Append(new XElement(Composer.Svg + "stop", new XAttribute("offset", "1"), new XAttribute("stop-color", colours[0]), new XAttribute("stop-opacity", "0")));
        }

        // Without gradientUnits, SVG takes these as fractions of the painted shape's box. A fade
        // has no case here and runs from top to bottom.
        string[] place = manner switch
        {
            "round" => ["cx", ".38", "cy", ".3", "r", ".75"],
            "glow" => ["cx", ".5", "cy", ".5", "r", ".5"],
            "side" => ["x1", "0", "y1", "0", "x2", "1", "y2", "0"],
            _ => ["x1", "0", "y1", "0", "x2", "0", "y2", "1"],
        };
        return new XElement(Composer.Svg + (manner is "round" or "glow" ? "radialGradient" : "linearGradient"), new XAttribute("id", id),
            place.Chunk(2).Select(p => new XAttribute(p[0], p[1])), stops);
    }
}
