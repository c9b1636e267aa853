using System.Collections.Concurrent;
using System.Reflection;

namespace Velmora.Game.Net;

/// <summary>One entity class as the server describes it, with the client class that stands for it.</summary>
public sealed class ScriptModule
{
    private static readonly ConcurrentDictionary<string, Type> Scripts = new();

    public readonly string name;
    public bool usePropertyDescrAlias;
    public bool useMethodDescrAlias;
    public readonly Dictionary<string, Property> propertys = [];
    public readonly Dictionary<ushort, Property> idpropertys = [];
    public readonly Dictionary<string, Method> methods = [];
    public readonly Dictionary<string, Method> base_methods = [];
    public readonly Dictionary<string, Method> cell_methods = [];
    public readonly Dictionary<ushort, Method> idmethods = [];
    public readonly Dictionary<ushort, Method> idbase_methods = [];
    public readonly Dictionary<ushort, Method> idcell_methods = [];
    public readonly Type? script;

    public ScriptModule(string modulename)
    {
        name = modulename;
        script = FindScript(modulename);
        if (script is null)
        {
            Dbg.ERROR_MSG($"can't load(EntityNet.{modulename})!");
        }
    }

    /// <summary>Makes this the client class for the entities of its name, whatever else bears that name.</summary>
    public static void register<T>()
        where T : Entity, new() => Scripts[typeof(T).Name] = typeof(T);

    /// <summary>The class is looked for by its name among the entities of all loaded code that knows this one.</summary>
    private static Type? FindScript(string name)
    {
        if (Scripts.TryGetValue(name, out var known))
        {
            return known;
        }

        var own = typeof(Entity).Assembly;
        var found = AppDomain.CurrentDomain.GetAssemblies()
            .Where(a => !a.IsDynamic
                && (a == own || a.GetReferencedAssemblies().Any(r => r.Name == own.GetName().Name)))
            .SelectMany(Types)
            .FirstOrDefault(t => t.Name == name && t.IsSubclassOf(typeof(Entity)) && !t.IsAbstract);
        return found is null ? null : Scripts.GetOrAdd(name, found);
    }

    private static IEnumerable<Type> Types(Assembly assembly)
    {
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException e)
        {
            Dbg.WARNING_MSG($"{assembly.GetName().Name}: some classes cannot be loaded ({e.Message}), the others are used");
            return e.Types.OfType<Type>();
        }
    }
}
