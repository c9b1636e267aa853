/*
 * Carries the integer types over one generic base; the sealed classes at the end only choose the
 * width and sign. Values read from the stream are boxed by Box, while outgoing ones of any numeric
 * kind pass through Whole, which rounds them and checks the range. isSameType and addToStream both
 * rest on Whole, so what the first accepts the second can write.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game.Net;

/// <summary>What the eight integer types share.</summary>
public abstract class DATATYPE_INTEGER<T> : DATATYPE_BASE
    where T : struct, IBinaryInteger<T>, IMinMaxValue<T>
{
    // Most values of a game are small: these are boxed once instead of at every update.
    private static readonly object[] Small = [.. Enumerable.Range(0, 256).Select(i => (object)T.CreateSaturating(i))];

    public override object createFromStream(MemoryStream stream) => Box(stream.readInteger<T>());

    /// <summary>
    /// Throws when Whole gives null, so isSameType has to accept the value first, as Entity.Call
    /// sees to.
    /// </summary>
    public override void addToStream(Bundle stream, object? v) => stream.writeInteger(T.CreateChecked(Whole(v)!.Value));

    /// <summary>
    /// Text that does not parse or does not fit the type gives 0.
    /// </summary>
    public override object parseDefaultValStr(string v) =>
        Box(T.TryParse(v, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : T.Zero);

    public override bool isSameType(object? v) => Whole(v) is not null;

    /// <summary>
    /// 200 as an int comes from the shared boxes, while 300 and -1 get new ones. For sbyte the
    /// limit saturates to 127, so the repeated boxes above it are not reached.
    /// </summary>
    private static object Box(T value) =>
        T.IsNegative(value) || value > T.CreateSaturating(255) ? value : Small[int.CreateTruncating(value)];

    /// <summary>Any numeric value in this type's range, as a whole number; null for all others.</summary>
    private static Int128? Whole(object? v)
    {
        Int128 min = Int128.CreateChecked(T.MinValue), max = Int128.CreateChecked(T.MaxValue);
        Int128 whole;
        switch (v)
        {
            case double or float or decimal:
                var real = Convert.ToDouble(v, CultureInfo.InvariantCulture);
                // Written as a negation so that NaN, which fails both comparisons, is refused as
                // well.
                if (!(real >= (double)min && real <= (double)max))
                {
                    return null;
                }

                // Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4. A decimal is
                // rounded as it is, because a double could lose its last digits.
                whole = v is decimal exact ? (Int128)decimal.Round(exact) : (Int128)Math.Round(real);
                break;
            case bool yes:
                whole = yes ? 1 : 0;
                break;
            case char c:
                whole = c;
                break;
            // Kept apart because Convert.ToInt64 would overflow above long.MaxValue.
            case ulong big:
                whole = big;
                break;
            case sbyte or byte or short or ushort or int or uint or long:
                whole = Convert.ToInt64(v, CultureInfo.InvariantCulture);
                break;
            default:
                return null;
        }

        // Still needed after the test on doubles: long.MaxValue as a double rounds up to 2^63, so
        // a real of 2^63 passes there and is caught here.
        return whole >= min && whole <= max ? whole : null;
    }
}

public sealed class DATATYPE_UINT8 : DATATYPE_INTEGER<byte>;

public sealed class DATATYPE_UINT16 : DATATYPE_INTEGER<ushort>;

public sealed class DATATYPE_UINT32 : DATATYPE_INTEGER<uint>;

public sealed class DATATYPE_UINT64 : DATATYPE_INTEGER<ulong>;

public sealed class DATATYPE_INT8 : DATATYPE_INTEGER<sbyte>;

public sealed class DATATYPE_INT16 : DATATYPE_INTEGER<short>;

public sealed class DATATYPE_INT32 : DATATYPE_INTEGER<int>;

public sealed class DATATYPE_INT64 : DATATYPE_INTEGER<long>;
