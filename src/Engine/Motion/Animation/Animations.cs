/*
 * Steps the enabled animators once per stage update and loads clip files for them. Animators add
 * themselves when enabled and take themselves out when disabled, even in the middle of an update.
 * Models are read on first demand and then shared by name.
 */
using System.Xml;
using System.Xml.Linq;

namespace Velmora.Engine;

/// <summary>Runs the animators of a stage and keeps the clips they share.</summary>
public sealed class Animations : IStageSystem
{
    private readonly List<Animator?> _live = [];
    private readonly Dictionary<string, AnimatorModel> _models = [];

    public void Update(Clock clock)
    {
        // Animators that join during this pass stand behind the count and first move in the next
        // update.
        var count = _live.Count;
        for (var i = 0; i < count; i++)
        {
            _live[i]?.Advance(clock.Delta);
        }

        _live.RemoveAll(static a => a is null);
    }

    internal void Add(Animator animator) => _live.Add(animator);

    internal void Remove(Animator animator)
    {
        // Leaves a gap: this may come out of an animation's own event.
        var at = _live.IndexOf(animator);
        if (at >= 0)
        {
            _live[at] = null;
        }
    }

    internal AnimatorModel Model(string name, Assets assets)
    {
        if (!_models.TryGetValue(name, out var model))
        {
            // A failed load is kept as the empty model too, so its error is logged once per name.
            model = Load(name, assets);
            _models.Add(name, model);
        }

        return model;
    }

    private static AnimatorModel Load(string name, Assets assets)
    {
        if (assets.Text($"clips/{name}.xml") is not { } xml)
        {
            Log.Error($"No clips are named \"{name}\".");
            return AnimatorModel.Empty;
        }

        try
        {
            return AnimatorModel.Read(XElement.Parse(xml), null, problem => Log.Error($"Clips \"{name}\": {problem}"));
        }
        catch (XmlException error)
        {
            Log.Error($"Clips \"{name}\": {error.Message}");
            return AnimatorModel.Empty;
        }
    }
}
