using System.Reflection;
using System.Xml;
using System.Xml.Linq;

namespace Velmora.Engine;

/// <summary>
/// A piece of a screen as data: objects, their places and behaviours. Behaviours' fields are filled by name.
/// A wrong name is reported and skipped, so a player still sees the rest.
/// </summary>
/// <remarks>
/// <code>
/// &lt;object name="Title" anchor="top" pos="0 -80" size="600 90"&gt;
///   &lt;Text key="UI/Settings.Title"/&gt;                 a behaviour and its fields
///   &lt;use template="widgets/Button" name="Ok" label="UI/Ok"/&gt;   another template, with values for its ${label}
/// &lt;/object&gt;
/// </code>
/// A field that refers to an object or behaviour takes "#Name", the nearest object of that name.
/// </remarks>
public sealed class Template
{
    private readonly XElement _source;
    private ObjectNode? _root;

    private Template(string name, XElement source)
    {
        Name = name;
        _source = source;
    }

    public string Name { get; }

    public static Template Parse(string name, string xml)
    {
        try
        {
            return new Template(name, XElement.Parse(xml, LoadOptions.SetLineInfo));
        }
        catch (XmlException error)
        {
            throw new InvalidDataException($"Template \"{name}\": {error.Message}", error);
        }
    }

    /// <summary>Makes the objects below a parent, as its last child. Their hooks run when all fields are set.</summary>
    public SceneObject Instantiate(SceneObject parent, Action<SceneObject>? beforeHooks = null)
    {
        var made = Build(parent.Stage, problem => Log.Error(problem));
        beforeHooks?.Invoke(made);
        made.SetParent(parent, keepWorldPose: false);
        return made;
    }

    /// <summary>Makes the objects and gives the behaviour of a type on their root or below it.</summary>
    public T Instantiate<T>(SceneObject parent)
        where T : class =>
        Instantiate(parent).GetInChildren<T>()
        ?? throw new InvalidDataException($"Template \"{Name}\" has no {typeof(T).Name}.");

    /// <summary>Makes the objects once, out of sight, so that their first true showing is as quick as all later ones.</summary>
    public void Rehearse(Stage stage)
    {
        foreach (var text in Build(stage, static _ => { }).GetAllInChildren<Text>())
        {
            _ = text.PreferredSize;
        }
    }

    /// <summary>Everything the template names that does not exist, and all it forgets.</summary>
    public IReadOnlyList<string> Check(Stage stage)
    {
        var problems = new List<string>();
        var made = Build(stage, problems.Add);
        foreach (var part in made.GetAllInChildren<Behaviour>())
        {
            problems.AddRange(TemplateFields.Problems(part).Select(problem => $"Template \"{Name}\": {part}: {problem}"));
        }

        foreach (var part in made.GetAllInChildren<ITemplateChecked>())
        {
            part.Check(problem => problems.Add($"Template \"{Name}\": {part}: {problem}"));
        }

        return problems;
    }

    internal SceneObject Build(Stage stage, Action<string> report)
    {
        if (_root is null)
        {
            var expanded = new TemplateExpander(stage.Assets, problem => report($"Template \"{Name}\": {problem}")).Expand(_source, []);
            _root = ObjectNode.Read(expanded);
        }

        var later = new List<Action>();
        var made = Build(_root, stage, null, report, later);
        foreach (var fill in later)
        {
            fill();
        }

        return made;
    }

    private SceneObject Build(ObjectNode node, Stage stage, SceneObject? parent, Action<string> report, List<Action> later)
    {
        var made = new SceneObject(stage, node.Name, isRoot: false);
        if (parent is not null)
        {
            made.SetParent(parent, keepWorldPose: false);
        }

        foreach (var (name, value) in node.Place)
        {
            try
            {
                ObjectNode.SetPlace(made, name, value);
            }
            catch (FormatException error)
            {
                report($"Template \"{Name}\", line {node.Line}: {name}=\"{value}\": {error.Message}");
            }
        }

        var behaviours = new List<(Behaviour, BehaviourNode)>();
        foreach (var content in node.Behaviours)
        {
            if (BehaviourTypes.Find(content.Type) is { } type)
            {
                behaviours.Add((made.Add((Behaviour)Activator.CreateInstance(type)!), content));
            }
            else
            {
                report($"Template \"{Name}\", line {content.Line}: no behaviour is named \"{content.Type}\".");
            }
        }

        foreach (var child in node.Children)
        {
            Build(child, stage, made, report, later);
        }

        foreach (var (behaviour, content) in behaviours)
        {
            later.Add(() => Fill(behaviour, content, report));
        }

        return made;
    }

    private void Fill(Behaviour behaviour, BehaviourNode content, Action<string> report)
    {
        foreach (var (name, value) in content.Fields)
        {
            string? problem;
            try
            {
                problem = BehaviourTypes.Member(behaviour.GetType(), name) switch
                {
                    PropertyInfo property when TemplateValue.Read(value, property.PropertyType, behaviour.Object, out var read) =>
                        Set(() => property.SetValue(behaviour, read)),
                    FieldInfo field when TemplateValue.Read(value, field.FieldType, behaviour.Object, out var read) =>
                        Set(() => field.SetValue(behaviour, read)),
                    null => "there is no such field.",
                    _ => "there is nothing of that name or form.",
                };
            }
            catch (TargetInvocationException error)
            {
                problem = error.InnerException?.Message;
            }

            if (problem is not null)
            {
                report($"Template \"{Name}\", line {content.Line}: {content.Type} {name}=\"{value}\": {problem}");
            }
        }

        if (content.Inner is { } inner)
        {
            if (behaviour is ITemplateContent reader)
            {
                reader.ReadContent(inner, problem => report($"Template \"{Name}\", line {content.Line}: {content.Type}: {problem}"));
            }
            else
            {
                report($"Template \"{Name}\", line {content.Line}: {content.Type} takes no content.");
            }
        }
    }

    private static string? Set(Action set)
    {
        set();
        return null;
    }
}

/// <summary>A behaviour whose template element has content of its own, such as animation clips.</summary>
public interface ITemplateContent
{
    void ReadContent(XElement element, Action<string> report);
}

/// <summary>A behaviour that can tell more about what its template filled in, such as texts that do not exist.</summary>
public interface ITemplateChecked
{
    void Check(Action<string> report);
}
