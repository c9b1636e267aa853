namespace Velmora.Engine;

/// <summary>One call that went to a <see cref="NativeClass"/>.</summary>
public sealed record NativeCall(string Method, IReadOnlyList<object?> Arguments);

/// <summary>
/// A stand-in for a class of the platform's own libraries, reached by the names of its static methods.
/// It does nothing but tell who listens, and answers what <see cref="Answers"/> say.
/// </summary>
public sealed class NativeClass
{
    internal NativeClass(string name) => Name = name;

    public string Name { get; }

    /// <summary>Hears every call.</summary>
    public event Action<NativeCall>? Called;

    /// <summary>What methods give back, by their names.</summary>
    public Dictionary<string, Func<IReadOnlyList<object?>, object?>> Answers { get; } = [];

    public void CallStatic(string method, params object?[] arguments) => Take(method, arguments);

    /// <summary>The method's answer; the default where it has none of this type.</summary>
    public T? CallStatic<T>(string method, params object?[] arguments) => Take(method, arguments) is T answer ? answer : default;

    private object? Take(string method, object?[] arguments)
    {
        Called?.Invoke(new NativeCall(method, arguments));
        return Answers.TryGetValue(method, out var answer) ? answer(arguments) : null;
    }
}
