/*
 * Evaluates a small expression by recursive descent, working straight from the text without
 * building a tree. `Evaluate` enters at `Choice`, which goes down through `Comparison`, `Sum` and
 * `Product` to `Atom`, so the deeper a level, the tighter it binds; brackets and function
 * arguments climb back to `Choice`. The levels share the cursor `_at`, which only moves forward.
 * Values pass between them as strings, so words and numbers take the same route, and `Number`
 * throws only where arithmetic or an ordering meets a word.
 */
using System.Globalization;

namespace Velmora.Pack.Parts;

/// <summary>
/// The sums that stand in braces in a part: numbers, names, + - * / %, comparisons, brackets and a few functions.
/// A name that nothing defines means itself, so that <c>kind=round</c> compares two words.
/// </summary>
public ref struct Formula
{
    private readonly ReadOnlySpan<char> _text;
    private readonly IReadOnlyDictionary<string, string> _names;
    private int _at;

    private Formula(ReadOnlySpan<char> text, IReadOnlyDictionary<string, string> names)
    {
        _text = text;
        _names = names;
    }

    /// <exception cref="FormatException">The formula makes no sense; the message tells a person why.</exception>
    public static string Evaluate(ReadOnlySpan<char> text, IReadOnlyDictionary<string, string> names)
    {
        var formula = new Formula(text, names);
        var value = formula.Choice();
        // Whatever `Choice` leaves unread is an error: "1 2" yields 1, then fails from "2" on.
        if (formula.Peek() != '\0')
        {
            throw new FormatException($"\"{text}\" makes no sense from \"{text[formula._at..]}\" on");
        }

        // A lone unknown name is refused, though inside a comparison it stands for itself.
        // `text[0]` exists here, because an empty text has already thrown in `Atom`.
        if (char.IsLetter(text[0]) && value.AsSpan().SequenceEqual(text) && !names.ContainsKey(value))
        {
            throw new FormatException($"nothing here is called \"{value}\"");
        }

        return value;
    }

    /// <summary>
    /// Adding 0 turns negative zero into plain zero, so -0.001 is written "0" and not "-0".
    /// </summary>
    public static string Write(double value) => (Math.Round(value, 2) + 0).ToString("0.##", CultureInfo.InvariantCulture);

    /// <summary>"a|b|c" is a at level 1, b at level 2 and c from then on.</summary>
    private string Choice()
    {
        var value = Comparison();
        // Counts how many further alternatives may replace the first. At level 2 it is 1, so
        // "a|b|c" moves on to b and stays there. Skipped alternatives are still evaluated, so an
        // error in one of them throws too.
        var left = _names.TryGetValue("level", out var level) ? Number(level) - 1 : 0;
        while (Peek() == '|')
        {
            _at++;
            var next = Comparison();
            if (left-- > 0)
            {
                value = next;
            }
        }
        return value;
    }

    private string Comparison()
    {
        var left = Sum();
        var sign = Peek();
        if (sign is not ('<' or '>' or '='))
        {
            return left;
        }

        _at++;
        var right = Sum();
        // Equality compares text, so "1" and "1.0" differ, while < and > compare numbers.
        return sign switch
        {
            '=' => left == right,
            '<' => Number(left) < Number(right),
            _ => Number(left) > Number(right),
        } ? "1" : "0";
    }

    private string Sum()
    {
        var value = Product();
        while (Peek() is '+' or '-')
        {
            // Each step is rounded to two decimals before the next one uses it.
            value = Write(_text[_at++] == '+' ? Number(value) + Number(Product()) : Number(value) - Number(Product()));
        }

        return value;
    }

    private string Product()
    {
        var value = Atom();
        while (Peek() is '*' or '/' or '%')
        {
            var sign = _text[_at++];
            var (left, right) = (Number(value), Number(Atom()));
            // Factors such as 1/3 are spoilt by the rounding that lengths get.
            value = (sign == '*' ? left * right : sign == '/' ? left / right : left % right).ToString("R", CultureInfo.InvariantCulture);
        }
        return value;
    }

    private string Atom()
    {
        switch (Peek())
        {
            case '-':
                _at++;
                // The minus takes just the next atom, so "-2*3" is (-2)*3 and "1--2" is 3.
                return (-Number(Atom())).ToString("R", CultureInfo.InvariantCulture);
            case '(':
                _at++;
                var inner = Choice();
                Expect(')');
                return inner;
        }
        var start = _at;
        while (_at < _text.Length && (char.IsLetterOrDigit(_text[_at]) || _text[_at] is '.' or '#'))
        {
            _at++;
        }

        if (start == _at)
        {
            throw new FormatException($"\"{_text}\" lacks a value at \"{_text[start..]}\"");
        }

        var word = _text[start.._at].ToString();
        // A word that starts with a digit cannot be a function, so "2(3)" stops at the bracket and
        // `Evaluate` reports the rest.
        if (Peek() == '(' && !char.IsDigit(word[0]))
        {
            return Call(word);
        }

        // A known name yields its stored text as it is; that text is not evaluated as a formula.
        return char.IsLetter(word[0]) && _names.TryGetValue(word, out var known) ? known : word;
    }

    private string Call(string function)
    {
        var given = new List<string>();
        do
        {
            // Steps over the opening bracket on the first pass and over a comma on later ones.
            // Empty brackets therefore fail in `Atom` for lack of a value.
            _at++;
            given.Add(Choice());
        }
        while (Peek() == ',');
        Expect(')');
        // Arguments are all evaluated by now, so "if" picks between finished values and an error
        // in the branch not taken still throws. Sine and cosine take degrees.
        return (function, given) switch
        {
            ("if", [var condition, var yes, var no]) => condition is "0" or "" ? no : yes,
            ("min", [var a, var b]) => Write(Math.Min(Number(a), Number(b))),
            ("max", [var a, var b]) => Write(Math.Max(Number(a), Number(b))),
            ("sin", [var a]) => Math.Sin(Number(a) * Math.PI / 180).ToString("R", CultureInfo.InvariantCulture),
            ("cos", [var a]) => Math.Cos(Number(a) * Math.PI / 180).ToString("R", CultureInfo.InvariantCulture),
            ("floor", [var a]) => Write(Math.Floor(Number(a))),
            ("any", [var a]) => Any(Number(a)).ToString("R", CultureInfo.InvariantCulture),
            _ => throw new FormatException($"there is no function {function} of {given.Count}"),
        };
    }

    /// <summary>Between 0 and 1, without order, but the same for the same number.</summary>
    public static double Any(double seed)
    {
        var wave = Math.Sin(seed * 12.9898 + 4.1414) * 43758.5453;
        // Subtracting the floor keeps negative waves in range too: -2.3 gives 0.7.
        return wave - Math.Floor(wave);
    }

    private static double Number(string value) =>
        double.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw new FormatException($"\"{value}\" is not a number");

    /// <summary>
    /// Skips blanks but not tabs or line breaks, and returns '\0' at the end so that callers need
    /// no bounds check.
    /// </summary>
    private char Peek()
    {
        while (_at < _text.Length && _text[_at] == ' ')
        {
            _at++;
        }

        return _at < _text.Length ? _text[_at] : '\0';
    }

    private void Expect(char sign)
    {
        if (Peek() != sign)
        {
            throw new FormatException($"\"{_text}\" lacks a \"{sign}\"");
        }

        _at++;
    }
}
