using System.Globalization;
using System.Runtime.CompilerServices;

namespace Velmora.Game;

/// <summary>Adds a report's values to an event. Each takes its name from the expression: <c>AddLong(report.Stars)</c> adds "Stars".</summary>
public static class BackOfficeExtensions
{
    /// <summary>As it is read: a price of 4.99 stays one.</summary>
    public static double ToDouble(this float value) =>
        double.Parse(value.ToString("G7", CultureInfo.InvariantCulture), CultureInfo.InvariantCulture);

    public static CustomParams AddDbl(this CustomParams to, float value, [CallerArgumentExpression(nameof(value))] string key = "")
    {
        to.PutDouble(Name(key), value.ToDouble());
        return to;
    }

    /// <summary>A number, a truth value as 0 or 1, or the number of an enumerator.</summary>
    public static CustomParams AddLong<T>(this CustomParams to, T value, [CallerArgumentExpression(nameof(value))] string key = "")
        where T : struct, IConvertible => Add(to, value, long.MinValue, long.MaxValue, key);

    /// <summary>As <see cref="AddLong"/>, without what does not fit into 32 bits.</summary>
    public static CustomParams AddUInt32<T>(this CustomParams to, T value, [CallerArgumentExpression(nameof(value))] string key = "")
        where T : struct, IConvertible => Add(to, value, uint.MinValue, uint.MaxValue, key);

    /// <summary>A text, or the name of an enumerator.</summary>
    public static CustomParams AddStr<T>(this CustomParams to, T value, [CallerArgumentExpression(nameof(value))] string key = "")
        where T : notnull
    {
        to.PutString(Name(key), Convert.ToString(value, CultureInfo.InvariantCulture));
        return to;
    }

    private static string Name(string expression) => expression[(expression.LastIndexOf('.') + 1)..];

    private static CustomParams Add<T>(CustomParams to, T value, long least, long most, string key)
        where T : struct, IConvertible
    {
        var number = value.ToDecimal(CultureInfo.InvariantCulture);
        if (number >= least && number <= most)
        {
            to.PutLong(Name(key), (long)number);
        }

        return to;
    }
}
