/*
 * Makes a behaviour's field or property readable and writable as a TweenValue. Find looks the
 * member up, builds an access to it on a cast target, and has Convert wrap that access in
 * conversions both ways. The two expressions are then compiled into the delegates of a
 * TweenProperty, which is kept by type and name, so reflection and compilation are not repeated
 * for each change of value.
 */
using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Numerics;
using System.Reflection;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Fields and properties of behaviours as something that animations change without garbage.</summary>
internal static class FieldProperty
{
    /// <summary>
    /// Null answers are kept as well, so a name that cannot be animated is not looked up again.
    /// </summary>
    private static readonly ConcurrentDictionary<(Type, string), TweenProperty?> Made = new();

    /// <summary>None when there is no such field, or its type cannot be animated.</summary>
    public static TweenProperty? Find(Type type, string name) => Made.GetOrAdd((type, name), static key =>
    {
        if (BehaviourTypes.Member(key.Item1, key.Item2) is not { } member)
        {
            return null;
        }

        var target = Expression.Parameter(typeof(object));
        var value = Expression.Parameter(typeof(TweenValue));
        var place = Expression.MakeMemberAccess(Expression.Convert(target, member.DeclaringType!), member);
        var (read, write) = Convert(place, value);
        // Convert gives both expressions or neither, so a read that is present vouches for the
        // write.
        return read is null
            ? null
            : new TweenProperty(
                Expression.Lambda<Func<object, TweenValue>>(read, target).Compile(),
                Expression.Lambda<Action<object, TweenValue>>(Expression.Assign(place, write!), target, value).Compile());
    });

    private static (Expression? Read, Expression? Write) Convert(MemberExpression place, ParameterExpression value)
    {
        var type = place.Type;
        if (type == typeof(bool))
        {
            return (Call(nameof(FromBool), place), Call(nameof(ToBool), value));
        }

        if (type == typeof(SKColor))
        {
            return (Call(nameof(FromColor), place), Call(nameof(ToColor), value));
        }

        if (type == typeof(Vector2))
        {
            return (Call(nameof(FromVector), place), Call(nameof(ToVector), value));
        }

        if (type == typeof(int) || type == typeof(float) || type == typeof(double) || type == typeof(long))
        {
            var number = Expression.Property(value, nameof(TweenValue.A));
            // Numbers travel as double. Writing to an int or long cuts the fraction off: 2.9 is
            // stored as 2.
            return (Call(nameof(FromNumber), Expression.Convert(place, typeof(double))), Expression.Convert(number, type));
        }

        return (null, null);
    }

    /// <summary>
    /// Finds the helper by name alone, so a second overload of a helper would make the lookup
    /// throw.
    /// </summary>
    private static MethodCallExpression Call(string helper, Expression argument) =>
        Expression.Call(typeof(FieldProperty).GetMethod(helper, BindingFlags.Static | BindingFlags.NonPublic)!, argument);

    private static TweenValue FromBool(bool value) => new(value ? 1 : 0);

    /// <summary>
    /// A tween from 0 to 1 switches at its middle: 0.49 is false, 0.5 is true.
    /// </summary>
    private static bool ToBool(TweenValue value) => value.A >= 0.5;

    private static TweenValue FromColor(SKColor value) => value;

    private static SKColor ToColor(TweenValue value) => value.ToColor();

    private static TweenValue FromVector(Vector2 value) => value;

    private static Vector2 ToVector(TweenValue value) => value.ToVector();

    private static TweenValue FromNumber(double value) => new(value);
}
