namespace Velmora.Engine;

/// <summary>One call that went to a <see cref="NativeClass"/>.</summary>
public sealed record NativeCall(string Method, IReadOnlyList<object?> Arguments);

/// <summary>
/// A stand-in for a class of the platform's own libraries, reached by the names of its static methods.
/// It does nothing but remember the last calls, and answers what <see cref="Answers"/> say.
/// </summary>
public sealed class NativeClass
{
    private const int KeptCalls = 500;

    private readonly Queue<NativeCall> _calls = new();

    internal NativeClass(string name) => Name = name;

    public string Name { get; }

    /// <summary>The latest calls, oldest first.</summary>
    public IReadOnlyCollection<NativeCall> Calls => _calls;

    /// <summary>Hears every call, also those that are no longer kept.</summary>
    public event Action<NativeCall>? Called;

    /// <summary>What methods give back, by their names.</summary>
    public Dictionary<string, Func<IReadOnlyList<object?>, object?>> Answers { get; } = [];

    public void CallStatic(string method, params object?[] arguments) => Take(method, arguments);

    /// <summary>The method's answer; the default where it has none of this type.</summary>
    public T? CallStatic<T>(string method, params object?[] arguments) => Take(method, arguments) is T answer ? answer : default;

    private object? Take(string method, object?[] arguments)
    {
        var call = new NativeCall(method, arguments);
        if (_calls.Count == KeptCalls)
        {
            _calls.Dequeue();
        }

        _calls.Enqueue(call);
        Called?.Invoke(call);
        return Answers.TryGetValue(method, out var answer) ? answer(arguments) : null;
    }
}
