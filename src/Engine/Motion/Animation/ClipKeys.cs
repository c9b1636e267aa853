/*
 * Parses the text of a track into keys and gives the value between them at any time. Parse
 * guarantees at least one key and times that never fall, and the lookups rely on both.
 */
using System.Globalization;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// Values over time: "0 0.6; 0.18 1.06 OutQuad; 0.3 1" is the time, the value, and how it is approached
/// (<see cref="Ease.InOutSine"/> when nothing is said).
/// </summary>
internal sealed class ClipKeys
{
    private static readonly char[] Blanks = [' ', ',', '\n', '\r', '\t'];

    private readonly float[] _times;
    private readonly TweenValue[] _values;
    /// <summary>
    /// Runs parallel to times and values; each ease shapes the way to its key from the one before,
    /// so the first has no effect.
    /// </summary>
    private readonly Ease[] _eases;

    private ClipKeys(float[] times, TweenValue[] values, Ease[] eases)
    {
        _times = times;
        _values = values;
        _eases = eases;
    }

    public float Length => _times[^1];

    public static ClipKeys Parse(string text)
    {
        var times = new List<float>();
        var values = new List<TweenValue>();
        var eases = new List<Ease>();
        foreach (var key in text.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var words = key.Split(Blanks, StringSplitOptions.RemoveEmptyEntries);
            var ease = Ease.InOutSine;
            // Needs a third word, so that "0.2 true" keeps its value. A misspelt ease stays among
            // the words and then fails as a value.
            if (words.Length > 2 && char.IsAsciiLetter(words[^1][0]) && Enum.TryParse(words[^1], ignoreCase: true, out ease))
            {
                words = words[..^1];
            }
            else if (words.Length < 2)
            {
                throw new FormatException($"\"{key}\" has no value.");
            }

            var time = Number(words[0]);
            // Equal times are allowed and make a jump: "0.2 1; 0.2 0" arrives at 1 and goes on
            // from 0.
            if (times.Count > 0 && time < times[^1])
            {
                throw new FormatException($"\"{key}\" comes before the key in front of it.");
            }

            times.Add(time);
            values.Add(Value(words.AsSpan(1)));
            eases.Add(ease);
        }

        return times.Count > 0 ? new ClipKeys([.. times], [.. values], [.. eases]) : throw new FormatException("there are no keys.");
    }

    /// <summary>The same movement, weaker, stronger or turned round.</summary>
    public ClipKeys Times(float factor) => new(_times, [.. _values.Select(v => v * factor)], _eases);

    public TweenValue At(double time)
    {
        if (time <= _times[0])
        {
            return _values[0];
        }

        for (var next = 1; next < _times.Length; next++)
        {
            // Strictly less, so two keys at one time are never divided by their zero distance.
            if (time < _times[next])
            {
                // For "0.18 1.06; 0.3 1" at 0.24 the part is 0.5, the sine ease leaves it at 0.5,
                // and the result is 1.03.
                var part = (float)((time - _times[next - 1]) / (_times[next] - _times[next - 1]));
                var from = _values[next - 1];
                return from + (_values[next] - from) * Easing.At(_eases[next], part);
            }
        }

        return _values[^1];
    }

    /// <summary>
    /// The order counts: words and colours must be matched before the single number, which would
    /// accept them and fail to parse.
    /// </summary>
    private static TweenValue Value(ReadOnlySpan<string> words) => words switch
    {
        ["true"] => new TweenValue(1),
        ["false"] => new TweenValue(0),
        [var color] when color[0] == '#' => SKColor.Parse(color),
        // One number also serves for both directions of a scale.
        [var one] => new TweenValue(Number(one), Number(one)),
        [var x, var y] => new TweenValue(Number(x), Number(y)),
        _ => throw new FormatException("a value is one or two numbers, a colour, true or false."),
    };

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
