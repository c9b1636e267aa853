using System.Collections.Concurrent;
using System.Reflection;

namespace Velmora.Engine;

/// <summary>The behaviours that templates may name, and their fields and properties.</summary>
public static class BehaviourTypes
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<string, Type> Types = new();
    private static readonly ConcurrentDictionary<(Type, string), MemberInfo?> Members = new();

    static BehaviourTypes() => AddFrom(typeof(BehaviourTypes).Assembly);

    /// <summary>
    /// Makes all behaviours of an assembly known by their class names; those of a namespace within the assembly's own also as
    /// "Namespace.Class", which is their only name where another class has the short one.
    /// </summary>
    public static void AddFrom(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (type is not { IsAbstract: false, IsGenericType: false } || !type.IsSubclassOf(typeof(Behaviour)))
            {
                continue;
            }

            if (type.Namespace is { } space && assembly.GetName().Name is { } own && space.StartsWith(own + ".", StringComparison.Ordinal))
            {
                Types[$"{space[(own.Length + 1)..]}.{type.Name}"] = type;
                Types.TryAdd(type.Name, type);
            }
            else
            {
                Types[type.Name] = type;
            }
        }
    }

    public static Type? Find(string name) => Types.GetValueOrDefault(name);

    /// <summary>A field or settable property of any visibility; the first letter's case and a leading "_" do not matter.</summary>
    internal static MemberInfo? Member(Type type, string name) => Members.GetOrAdd((type, name), static key =>
    {
        var wanted = Plain(key.Item2);
        for (var at = key.Item1; at is not null && at != typeof(Behaviour); at = at.BaseType)
        {
            MemberInfo? found = at.GetProperties(Own).FirstOrDefault(p => p.CanWrite && Plain(p.Name) == wanted);
            found ??= at.GetFields(Own).FirstOrDefault(f => !f.IsInitOnly && Plain(f.Name) == wanted);
            if (found is not null)
            {
                return found;
            }
        }

        return wanted == "enabled" ? typeof(Behaviour).GetProperty(nameof(Behaviour.Enabled)) : null;
    });

    private static string Plain(string name)
    {
        name = name.TrimStart('_');
        return name.Length == 0 ? name : char.ToLowerInvariant(name[0]) + name[1..];
    }
}
