/*
 * Finds a behaviour's method by name through reflection and calls it with a value read from text.
 * Both entry points share one lookup, so a name that passes Has is also found by Run, which logs
 * what the method throws.
 */
using System.Reflection;

namespace Velmora.Engine;

/// <summary>Calls that templates name: a method of a behaviour with at most one value, written as text.</summary>
internal static class NamedCall
{
    public static bool Has(Behaviour behaviour, string method) => Method(behaviour.GetType(), method) is not null;

    /// <summary>False when the behaviour has no such method.</summary>
    public static bool Run(Behaviour behaviour, string name, string? value, object caller)
    {
        if (Method(behaviour.GetType(), name) is not { } method)
        {
            return false;
        }

        object?[] arguments = [.. method.GetParameters().Select(p => p.DefaultValue)];
        // With no value, an optional first parameter keeps its default and a required one is read
        // from "". A method without parameters ignores the value.
        if (method.GetParameters() is [var parameter, ..] && (value is not null || !parameter.IsOptional)
            && !TemplateValue.Read(value ?? "", parameter.ParameterType, behaviour.Object, out arguments[0]))
        {
            Log.Error($"{caller}: {method.Name} cannot take \"{value}\".");
            // Still true, since the result tells that the method exists, not that it ran.
            return true;
        }

        try
        {
            method.Invoke(behaviour, arguments);
        }
        catch (TargetInvocationException error)
        {
            Log.Exception(error.InnerException!, $"{caller}: {method.Name} failed");
        }

        return true;
    }

    private static MethodInfo? Method(Type type, string name)
    {
        // Goes class by class because reflection on a derived type omits its bases' private
        // methods; the most derived match wins.
        for (var at = type; at is not null && at != typeof(Behaviour); at = at.BaseType)
        {
            foreach (var method in at.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (method.Name == name && method.GetParameters().Skip(1).All(p => p.IsOptional))
                {
                    return method;
                }
            }
        }

        return null;
    }
}
