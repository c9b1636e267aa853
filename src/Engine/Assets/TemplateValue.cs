/*
 * Reads a template's text as a value of whatever type a field has. Read is the guarded way in: it
 * turns the errors of a malformed text into false. ReadOne chooses the form by type, ReadList
 * calls it back for each item, and Nearest finds the objects that "#Name" refers to.
 * ObjectNode.SetPlace calls Numbers and Vector directly, so there their exceptions reach the
 * caller.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Turns the texts of a template into the values of behaviours' fields.</summary>
internal static class TemplateValue
{
    private static readonly char[] Between = [' ', ','];

    /// <summary>
    /// A comma parts numbers and is no decimal sign: "1,5" is 1 and 5, in any culture of the
    /// machine.
    /// </summary>
    public static float[] Numbers(string text) =>
        [.. text.Split(Between, StringSplitOptions.RemoveEmptyEntries).Select(n => float.Parse(n, CultureInfo.InvariantCulture))];

    /// <summary>
    /// One number serves both axes: "2" is (2, 2). A text without numbers fails on n[0], which Read
    /// catches.
    /// </summary>
    public static Vector2 Vector(string text) => Numbers(text) is var n && n.Length > 1 ? new Vector2(n[0], n[1]) : new Vector2(n[0]);

    /// <summary>Reads a value of a type; false when the text names nothing or has another form.</summary>
    public static bool Read(string text, Type type, SceneObject near, out object? value)
    {
        value = null;
        try
        {
            // A nullable type is read as the type inside it, since a boxed value is the same for
            // both.
            value = ReadOne(text, Nullable.GetUnderlyingType(type) ?? type, near);
            return value is not null;
        }
        catch (Exception error) when (error is FormatException or ArgumentException or OverflowException or IndexOutOfRangeException)
        {
            return false;
        }
    }

    private static object? ReadOne(string text, Type type, SceneObject near)
    {
        if (type == typeof(string))
        {
            return text;
        }

        if (type.IsEnum)
        {
            return Enum.Parse(type, text, ignoreCase: true);
        }

        if (type == typeof(Vector2))
        {
            return Vector(text);
        }

        if (type == typeof(SKColor))
        {
            return SKColor.Parse(text);
        }

        if (type == typeof(SKRect))
        {
            // Any count but four gives null, which Read reports as false.
            return Numbers(text) is [var l, var t, var r, var b] ? new SKRect(l, t, r, b) : null;
        }

        if (type == typeof(Sprite))
        {
            return near.Stage.Assets.FindSprite(text);
        }

        if (type == typeof(Template))
        {
            return near.Stage.Assets.FindTemplate(text);
        }

        if (type == typeof(SceneObject))
        {
            return Nearest(text, near);
        }

        if (type.IsSubclassOf(typeof(Behaviour)))
        {
            // Only the nearest object of that name is asked; if it lacks the behaviour, the search
            // does not go on to another.
            return Nearest(text, near)?.Behaviours.FirstOrDefault(type.IsInstanceOfType);
        }

        if (type.IsArray || (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)))
        {
            return ReadList(text, type, near);
        }

        return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
    }

    private static object? ReadList(string text, Type type, SceneObject near)
    {
        var item = type.IsArray ? type.GetElementType()! : type.GetGenericArguments()[0];
        // Vectors and strings may hold spaces and commas themselves, so "|" parts them: "0 0|10
        // 20" is two vectors. An empty text makes an empty list of numbers, but a list of one
        // empty string.
        var parts = item == typeof(Vector2) || item == typeof(string) ? text.Split('|') : text.Split(Between, StringSplitOptions.RemoveEmptyEntries);
        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(item))!;
        foreach (var part in parts)
        {
            // One unreadable item fails the whole list, so a field never gets a shortened one.
            if (ReadOne(part.Trim(), item, near) is not { } value)
            {
                return null;
            }

            list.Add(value);
        }

        if (!type.IsArray)
        {
            return list;
        }

        // The length is known only after reading, so an array is copied from the list.
        var array = Array.CreateInstance(item, list.Count);
        list.CopyTo(array, 0);
        return array;
    }

    /// <summary>The nearest object named "#Name": on or below the object itself, then on or below each parent. "#" is the object.</summary>
    private static SceneObject? Nearest(string text, SceneObject near)
    {
        if (!text.StartsWith('#'))
        {
            return null;
        }

        var name = text[1..];
        if (name.Length == 0)
        {
            return near;
        }

        // Each step up searches a wider part of the tree, so a close match wins over a distant one
        // of the same name.
        for (var at = near; at is not null; at = at.Parent)
        {
            if (at.Name == name)
            {
                return at;
            }

            if (at.Find(name) is { } found)
            {
                return found;
            }
        }

        return null;
    }
}
