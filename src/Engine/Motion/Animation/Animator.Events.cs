using System.Reflection;

namespace Velmora.Engine;

public sealed partial class Animator
{
    private void RunEvents(AnimatorState state, double from, double to)
    {
        if (state.Events.Length == 0)
        {
            return;
        }

        var entry = _entries;
        foreach (var happening in state.Events)
        {
            // An event at 0 happens in the first frame that time moves; in a loop, once a round.
            var due = happening.At == 0 ? from == 0 && to > 0 : from < happening.At && happening.At <= to;
            if (!due && state.Loops && _length > 0)
            {
                due = Math.Floor((to - happening.At) / _length) > Math.Floor((from - happening.At) / _length) && to > happening.At;
            }

            if (due)
            {
                Run(happening);
                if (entry != _entries)
                {
                    return;
                }
            }
        }
    }

    private void Run(ClipEvent happening)
    {
        if (happening.Sound is { } sound)
        {
            Stage.System<Animations>().Play(sound, Stage);
        }

        if (happening.Call is not { } call || Target(happening.On) is not { } target)
        {
            return;
        }

        foreach (var behaviour in target.Behaviours)
        {
            if (behaviour.IsDestroyed || Method(behaviour.GetType(), call) is not { } method)
            {
                continue;
            }

            Call(behaviour, method, happening.Value);
            return;
        }

        Log.Error($"{this}: nothing on \"{target.Name}\" has a method {call} that needs at most one value.");
    }

    private void Call(Behaviour behaviour, MethodInfo method, string? value)
    {
        object?[] arguments = [.. method.GetParameters().Select(p => p.DefaultValue)];
        if (method.GetParameters() is [var parameter, ..] && (value is not null || !parameter.IsOptional))
        {
            if (!TemplateValue.Read(value ?? "", parameter.ParameterType, behaviour.Object, out arguments[0]))
            {
                Log.Error($"{this}: {method.Name} cannot take \"{value}\".");
                return;
            }
        }

        try
        {
            method.Invoke(behaviour, arguments);
        }
        catch (TargetInvocationException error)
        {
            Log.Exception(error.InnerException!, $"{this}: {method.Name} failed");
        }
    }

    private static MethodInfo? Method(Type type, string name)
    {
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
