using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Runtime.ExceptionServices;

namespace Velmora.Game.Net;

/// <summary>
/// A public method found by name, ready to be called with values that came over the wire.
/// Numbers are converted to the parameter's type when they fit it; everything else must match.
/// </summary>
public sealed class Handler
{
    private static readonly ConcurrentDictionary<(Type, string), Handler?> Known = new();

    private readonly MethodInvoker _invoker;
    private readonly Type[] _parameters;

    private Handler(MethodInfo method)
    {
        Name = method.Name;
        Declared = method.GetBaseDefinition().DeclaringType!;
        _invoker = MethodInvoker.Create(method);
        _parameters = [.. method.GetParameters().Select(p => p.ParameterType)];
    }

    public string Name { get; }

    /// <summary>The class that first declared the method.</summary>
    public Type Declared { get; }

    public IReadOnlyList<Type> Parameters => _parameters;

    public static Handler? Find(Type type, string name) => Known.GetOrAdd((type, name), static key =>
    {
        var method = key.Item1.GetMethods(BindingFlags.Public | BindingFlags.Instance)
            .FirstOrDefault(m => m.Name == key.Item2 && !m.IsGenericMethodDefinition);
        return method is null ? null : new Handler(method);
    });

    public void Invoke(object target, object?[] args)
    {
        if (args.Length != _parameters.Length)
        {
            throw new ArgumentException($"{Name} takes {_parameters.Length} arguments, not {args.Length}");
        }

        // The caller's array may be shared with other receivers, so converted values go to a copy.
        var values = args;
        for (var i = 0; i < args.Length; i++)
        {
            var value = Fit(args[i], i);
            if (!ReferenceEquals(value, args[i]))
            {
                values = ReferenceEquals(values, args) ? (object?[])args.Clone() : values;
                values[i] = value;
            }
        }

        try
        {
            _invoker.Invoke(target, values.AsSpan());
        }
        catch (TargetInvocationException e) when (e.InnerException is not null)
        {
            ExceptionDispatchInfo.Throw(e.InnerException);
        }
    }

    /// <summary>The same for the one-argument methods, which are called for every property and message.</summary>
    public void Invoke(object target, object? arg)
    {
        if (_parameters.Length != 1)
        {
            throw new ArgumentException($"{Name} takes {_parameters.Length} arguments, not 1");
        }

        try
        {
            _invoker.Invoke(target, Fit(arg, 0));
        }
        catch (TargetInvocationException e) when (e.InnerException is not null)
        {
            ExceptionDispatchInfo.Throw(e.InnerException);
        }
    }

    private object? Fit(object? value, int index)
    {
        var type = _parameters[index];
        if (type.IsInstanceOfType(value))
        {
            return value;
        }

        if (value is null && (!type.IsValueType || Nullable.GetUnderlyingType(type) is not null))
        {
            return null;
        }

        if (value is IConvertible && value is not string && (type.IsPrimitive || type.IsEnum))
        {
            return type.IsEnum ? Enum.ToObject(type, value) : Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
        }

        throw new ArgumentException($"{Name}: argument {index} is {value?.GetType().Name ?? "nothing"}, not {type.Name}");
    }
}
