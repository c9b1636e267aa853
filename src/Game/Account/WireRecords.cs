/*
 * Gives typed access to decoded wire data held as string-keyed dictionaries and untyped lists:
 * scalars are converted by To, while nested records and lists are only cast.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Reads the records and lists that come over the wire.</summary>
internal static class WireRecords
{
    /// <summary>
    /// A missing key throws with its name in the message; a value of another numeric type is
    /// converted, so a boxed long can be read as int.
    /// </summary>
    public static T Get<T>(this IDictionary<string, object?> record, string key)
        where T : IConvertible => To<T>(record.TryGetValue(key, out var value) ? value : throw new KeyNotFoundException($"The record has no \"{key}\"."));

    public static IDictionary<string, object?> Record(this IDictionary<string, object?> record, string key) =>
        (IDictionary<string, object?>)record[key]!;

    public static IReadOnlyList<object?> List(this IDictionary<string, object?> record, string key) => (IReadOnlyList<object?>)record[key]!;

    public static IEnumerable<IDictionary<string, object?>> Records(this IEnumerable<object?> list) => list.Cast<IDictionary<string, object?>>();

    /// <summary>
    /// Conversion is lazy, so a value that does not convert throws during enumeration, not at this
    /// call.
    /// </summary>
    public static IEnumerable<T> Values<T>(this IEnumerable<object?> list)
        where T : IConvertible => list.Select(To<T>);

    /// <exception cref="OverflowException">The number does not fit.</exception>
    public static T To<T>(object? value)
        where T : IConvertible => value is T same ? same : (T)Convert.ChangeType(value!, typeof(T), CultureInfo.InvariantCulture);
}
