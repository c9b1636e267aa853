/*
 * Splits a string with inline tags into spans that each have one look or hold one picture. Read
 * goes through the characters once, gathers letters in a buffer and turns the buffer into a span
 * whenever the look changes, a picture comes or the text ends. Change works out the look an
 * opening tag leads to, and a stack keeps the look before it, which the end tag brings back. What
 * neither they nor ReadEntity understand stays in the text as it was written.
 */
using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>A stretch of text that looks the same all through, or one inline picture.</summary>
/// <param name="SizeScale">Size as a part of the text's own.</param>
internal sealed record MarkupSpan(string Text, bool Bold, float SizeScale, SKColor? Color, string? Link, Sprite? Icon);

/// <summary>
/// Reads inline markup: &lt;b&gt;, &lt;color=#FFCC00&gt;, &lt;size=80%&gt; or &lt;size=60&gt;, &lt;link=id&gt;, each with its end,
/// &lt;icon=icons/coin&gt; and &lt;br&gt;. Anything else between such signs is text.
/// </summary>
internal static class Markup
{
    private static readonly char[] Signs = ['<', '&'];

    /// <summary>Whether a text has anything to read; most have not.</summary>
    public static bool IsIn(string text) => text.IndexOfAny(Signs) >= 0;

    public static List<MarkupSpan> Read(string text, float size, Func<string, Sprite?> findIcon)
    {
        var spans = new List<MarkupSpan>();
        var open = new Stack<(string Tag, State Before)>();
        var state = new State(false, 1, null, null);
        var letters = new StringBuilder();
        for (var i = 0; i < text.Length; i++)
        {
            // A null from ReadEntity does not match this pattern, so a lone "&" goes on as a
            // letter. A sign decoded here is not looked at again: "&lt;b>" shows as "<b>" and
            // opens nothing.
            if (text[i] == '&' && ReadEntity(text, i) is var (letter, length))
            {
                letters.Append(letter);
                // The loop's own step adds the last one.
                i += length - 1;
                continue;
            }

            var end = text[i] == '<' ? text.IndexOf('>', i) : -1;
            if (end < 0)
            {
                letters.Append(text[i]);
                continue;
            }

            var tag = text[(i + 1)..end];
            var split = tag.IndexOfAny(['=', ' ']);
            var name = split < 0 ? tag : tag[..split];
            var value = split < 0 ? "" : tag[(split + 1)..].Trim('"', ' ');
            if (name is "br" or "br/")
            {
                letters.Append('\n');
            }
            else if (name == "icon")
            {
                Flush();
                // A picture takes the size and link around it, but neither bold nor colour. If
                // none is found, the tag still vanishes from the text.
                if (findIcon(value.TrimEnd('/', ' ')) is { } icon)
                {
                    spans.Add(new MarkupSpan("", false, state.Size, null, state.Link, icon));
                }
            }
            else if (name.StartsWith('/') && open.TryPeek(out var last) && last.Tag == name[1..])
            {
                // Flush reads the present state, so it has to run before the state changes. Only
                // the innermost open tag can end: in "<b><size=60>x</b>" the "</b>" is shown as
                // text.
                Flush();
                state = open.Pop().Before;
            }
            else if (Change(state, name, value, size) is { } changed)
            {
                Flush();
                open.Push((name, state));
                state = changed;
            }
            else
            {
                // Only the "<" becomes a letter and reading goes on right behind it, so a real tag
                // further on is still found: in "a < b <b>c" the first sign takes in " b <b",
                // which is no tag, and "<b>" is then read by itself.
                letters.Append(text[i]);
                continue;
            }

            i = end;
        }

        Flush();
        return spans;

        void Flush()
        {
            if (letters.Length > 0)
            {
                spans.Add(new MarkupSpan(letters.ToString(), state.Bold, state.Size, state.Color, state.Link, null));
                letters.Clear();
            }
        }
    }

    /// <summary>
    /// Null means that the name is unknown or its value cannot be read. Sizes are parts of the
    /// text's own size and not of the enclosing tag's: in a text of size 40, "80%" gives 0.8 and
    /// "60" gives 1.5.
    /// </summary>
    private static State? Change(State state, string name, string value, float size) => name switch
    {
        "b" => state with { Bold = true },
        "color" when SKColor.TryParse(value, out var color) => state with { Color = color },
        "size" when value.EndsWith('%') && TryNumber(value[..^1], out var percent) => state with { Size = percent / 100 },
        "size" when TryNumber(value, out var units) => state with { Size = units / size },
        "link" => state with { Link = value },
        _ => null,
    };

    private static bool TryNumber(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && number > 0;

    private static (char Letter, int Length)? ReadEntity(string text, int at)
    {
        var rest = text.AsSpan(at);
        return rest switch
        {
            _ when rest.StartsWith("&lt;") => ('<', 4),
            _ when rest.StartsWith("&gt;") => ('>', 4),
            _ when rest.StartsWith("&amp;") => ('&', 5),
            _ => null,
        };
    }

    private readonly record struct State(bool Bold, float Size, SKColor? Color, string? Link);
}
