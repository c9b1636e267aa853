using System.Collections;
using System.Reflection;

namespace Velmora.Engine;

/// <summary>Compares what behaviours ask of their templates with what these have filled in.</summary>
internal static class TemplateFields
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Only right before the behaviour's hooks run: afterwards code has filled fields too.</summary>
    public static IEnumerable<string> Problems(Behaviour made)
    {
        var nullability = new NullabilityInfoContext();
        var fresh = Activator.CreateInstance(made.GetType());
        for (var type = made.GetType(); type != typeof(Behaviour); type = type.BaseType!)
        {
            foreach (var field in type.GetFields(Own))
            {
                var member = Declared(type, field);
                var isEmpty = field.GetValue(made) is null or "" or ICollection { Count: 0 };
                if (member.IsDefined(typeof(FromTemplateAttribute)))
                {
                    if (isEmpty)
                    {
                        yield return $"{member.Name} is left empty.";
                    }
                }
                else if (!isEmpty && field.GetValue(fresh) is null && nullability.Create(field).ReadState == NullabilityState.NotNull)
                {
                    yield return $"{type.Name}.{member.Name} comes from templates: mark it [FromTemplate], or let it be null.";
                }
            }
        }
    }

    /// <summary>The property that keeps its value in the field, or else the field itself.</summary>
    private static MemberInfo Declared(Type type, FieldInfo field) =>
        field.Name.StartsWith('<') && type.GetProperty(field.Name[1..field.Name.IndexOf('>')], Own) is { } property ? property : field;
}
