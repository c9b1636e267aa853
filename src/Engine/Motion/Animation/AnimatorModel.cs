/*
 * Turns the XML of clips into states, tracks, events and rules. Read goes through the elements,
 * lays the result over an optional base model and then checks the names of target states. Faulty
 * parts are reported and left out while the rest stays usable. A base is only read from, which
 * lets many animators share it.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Velmora.Engine;

/// <summary>
/// Length is in seconds at speed 1 and reaches at least to the last key and event. Blend applies to
/// the change into Then, not to entering this state.
/// </summary>
internal sealed record AnimatorState(string Name, bool Loops, float Speed, string? Then, float Blend, float Length, ClipTrack[] Tracks, ClipEvent[] Events);

/// <summary>A change of state. All that it names must hold; a trigger is used up by it.</summary>
internal sealed record AnimatorRule(string? From, string To, string? Trigger, string? Flag, bool FlagValue, bool AtEnd, float Blend);

/// <summary>The states and rules of an <see cref="Animator"/>, read from XML and shared by all that use them.</summary>
internal sealed class AnimatorModel
{
    /// <summary>
    /// Maps the attribute names, all in lower case, to properties. Field is left out because it is
    /// reached by a dotted name instead.
    /// </summary>
    private static readonly Dictionary<string, ClipProperty> Properties =
        Enum.GetValues<ClipProperty>().Where(p => p != ClipProperty.Field).ToDictionary(p => p.ToString().ToLowerInvariant());

    private readonly Dictionary<string, AnimatorState> _states = [];
    private readonly List<AnimatorRule> _rules = [];

    /// <summary>
    /// Has no first state, so an animator with it starts nothing. It is shared: build a new model
    /// rather than add to this one.
    /// </summary>
    public static AnimatorModel Empty { get; } = new();

    public IReadOnlyDictionary<string, AnimatorState> States => _states;

    public IReadOnlyList<AnimatorRule> Rules => _rules;

    /// <summary>
    /// The state an animator starts in.
    /// </summary>
    public AnimatorState? First { get; private set; }

    /// <summary>Reads states and rules; those of the base stay unless a state has the same name.</summary>
    public static AnimatorModel Read(XElement source, AnimatorModel? onTopOf, Action<string> report)
    {
        var made = new AnimatorModel();
        foreach (var element in source.Elements())
        {
            // Caught per element, so one bad state or rule does not cost the others.
            try
            {
                made.ReadPart(element, report);
            }
            catch (FormatException error)
            {
                report($"{element.Name} \"{(string?)element.Attribute("name")}\": {error.Message}");
            }
        }

        if (onTopOf is not null)
        {
            foreach (var state in onTopOf._states.Values)
            {
                // TryAdd keeps the state already made here, which is how an own state replaces one
                // of the base.
                made._states.TryAdd(state.Name, state);
            }

            // Appended, so own rules are tried before those of the base.
            made._rules.AddRange(onTopOf._rules);
            // The base decides which name is the default, but the lookup is in the new model: if
            // both have "Idle", the own "Idle" is started.
            made.First = onTopOf.First is { } first ? made._states[first.Name] : made.First;
        }

        // Checked only now, since a name may refer to a later element or to the base. An unknown
        // one is just reported; the animator passes over it when choosing.
        foreach (var name in made._rules.Select(r => r.To).Concat(made._states.Values.Select(s => s.Then).OfType<string>()))
        {
            if (!made._states.ContainsKey(name))
            {
                report($"no state is named \"{name}\".");
            }
        }

        return made;
    }

    private void ReadPart(XElement element, Action<string> report)
    {
        switch (element.Name.LocalName)
        {
            case "state":
                var state = ReadState(element, report);
                _states[state.Name] = state;
                First ??= state;
                break;
            case "when":
                // "!Open" becomes the flag "Open" with the value false, so the rule holds while it
                // is not set.
                var flag = (string?)element.Attribute("flag");
                _rules.Add(new AnimatorRule(
                    (string?)element.Attribute("from"),
                    Needed(element, "to"),
                    (string?)element.Attribute("trigger"),
                    flag?.TrimStart('!'),
                    flag?.StartsWith('!') != true,
                    (string?)element.Attribute("ended") == "true",
                    Number(element, "blend")));
                break;
            default:
                throw new FormatException("is neither a state nor a rule (when).");
        }
    }

    private static AnimatorState ReadState(XElement element, Action<string> report)
    {
        var tracks = new List<ClipTrack>();
        var events = new List<ClipEvent>();
        foreach (var part in element.Elements())
        {
            if (part.Name.LocalName == "event")
            {
                events.Add(new ClipEvent(
                    Number(part, "at"),
                    (string?)part.Attribute("on") ?? "",
                    (string?)part.Attribute("sound"),
                    (string?)part.Attribute("call"),
                    (string?)part.Attribute("value")));
                continue;
            }

            ReadTracks(part, tracks, report);
        }

        // A given length can prolong a clip but not cut it: with keys up to 0.3 and an event at
        // 0.5, a length of 0.4 still gives 0.5.
        var length = Math.Max(
            Number(element, "length"),
            Math.Max(tracks.Select(t => t.Keys.Length).DefaultIfEmpty().Max(), events.Select(e => e.At).DefaultIfEmpty().Max()));
        // Speed needs its own default, as a missing number reads as 0 and would stop the clip.
        // Events are sorted so that those falling into one frame run in order of time.
        return new AnimatorState(
            Needed(element, "name"),
            (string?)element.Attribute("loop") == "true",
            element.Attribute("speed") is null ? 1 : Number(element, "speed"),
            (string?)element.Attribute("then"),
            Number(element, "blend"),
            length,
            [.. tracks],
            [.. events.OrderBy(e => e.At)]);
    }

    /// <summary>A track element holds keys for any number of properties: &lt;track on="Panel" scale="..." alpha="..."/&gt;.</summary>
    private static void ReadTracks(XElement part, List<ClipTrack> tracks, Action<string> report)
    {
        var each = (string?)part.Attribute("each");
        var on = each ?? (string?)part.Attribute("on") ?? "";
        foreach (var attribute in part.Attributes())
        {
            var name = attribute.Name.LocalName;
            if (name is "on" or "each" or "stagger")
            {
                continue;
            }

            // Caught per attribute: a bad scale is dropped while the alpha beside it still plays.
            try
            {
                // "Text.Size" names a field of a behaviour.
                var property = name.Contains('.') ? ClipProperty.Field
                    : Properties.TryGetValue(name, out var known) ? known
                    : throw new FormatException("there is no such property.");
                tracks.Add(new ClipTrack(on, each is not null, Number(part, "stagger"), property, name, ClipKeys.Parse(attribute.Value)));
            }
            catch (FormatException error)
            {
                report($"track on \"{on}\", {name}: {error.Message}");
            }
        }
    }

    private static string Needed(XElement element, string name) =>
        (string?)element.Attribute(name) ?? throw new FormatException($"has no {name}.");

    /// <summary>
    /// Missing gives 0, but malformed text throws and is reported by the readers above. The
    /// invariant culture keeps the decimal point the same on every device.
    /// </summary>
    private static float Number(XElement element, string name) =>
        element.Attribute(name) is { } given ? float.Parse(given.Value, CultureInfo.InvariantCulture) : 0;
}
