using System.Numerics;

namespace Velmora.Engine;

/// <summary>Plays effect templates and keeps them for the next time: <c>stage.System&lt;Effects&gt;().Play("effects/confetti", parent)</c>.</summary>
public sealed class Effects : IStageSystem
{
    private readonly Dictionary<string, Stack<SceneObject>> _free = [];
    private readonly List<Playing> _playing = [];
    private SceneObject? _shelf;

    /// <summary>Effects out on the stage.</summary>
    public int Count => _playing.Count;

    /// <summary>Shows an effect until its particles are gone.</summary>
    /// <param name="at">Its place in the parent's space, from the parent's pivot.</param>
    /// <param name="seconds">When given, it leaves after this time instead.</param>
    public SceneObject? Play(string template, SceneObject parent, Vector2 at = default, float seconds = 0)
    {
        if (Take(template, parent.Stage) is not { } effect)
        {
            return null;
        }

        // Off until it stands in its place: it may throw at the moment it is switched on.
        effect.SetActive(false);
        effect.SetParent(parent, keepWorldPose: false);
        effect.LocalPosition = at;
        effect.SetActive(true);
        _playing.Add(new Playing(template, effect, seconds > 0 ? parent.Stage.Clock.Now + seconds : 0));
        return effect;
    }

    /// <summary>Makes copies ahead of time, so that the first use costs no frame.</summary>
    public void Prepare(string template, Stage stage, int copies = 1)
    {
        for (var i = 0; i < copies; i++)
        {
            if (Make(template, stage) is { } made)
            {
                Shelve(template, made);
            }
        }
    }

    public void Update(Clock clock)
    {
        for (var i = _playing.Count - 1; i >= 0; i--)
        {
            var playing = _playing[i];
            if (playing.Effect.IsDestroyed)
            {
                _playing.RemoveAt(i);
            }
            else if (playing.Until > 0 ? clock.Now >= playing.Until : !Flies(playing.Effect))
            {
                _playing.RemoveAt(i);
                Shelve(playing.Template, playing.Effect);
            }
        }
    }

    private static bool Flies(SceneObject effect)
    {
        if (effect.Get<Particles>() is { IsPlaying: true })
        {
            return true;
        }

        for (var i = 0; i < effect.Children.Count; i++)
        {
            if (Flies(effect.Children[i]))
            {
                return true;
            }
        }

        return false;
    }

    private SceneObject? Take(string template, Stage stage)
    {
        if (_free.TryGetValue(template, out var free))
        {
            while (free.TryPop(out var found))
            {
                if (!found.IsDestroyed)
                {
                    return found;
                }
            }
        }

        return Make(template, stage);
    }

    private SceneObject? Make(string template, Stage stage)
    {
        _shelf ??= MakeShelf(stage);
        return stage.Assets.Template(template)?.Instantiate(_shelf);
    }

    private static SceneObject MakeShelf(Stage stage)
    {
        var shelf = new SceneObject(stage, "Effects");
        shelf.SetActive(false);
        return shelf;
    }

    private void Shelve(string template, SceneObject effect)
    {
        // The shelf itself is off, which stops all that the effect does.
        effect.SetParent(_shelf!, keepWorldPose: false);
        if (!_free.TryGetValue(template, out var free))
        {
            _free.Add(template, free = new Stack<SceneObject>());
        }

        free.Push(effect);
    }

    private readonly record struct Playing(string Template, SceneObject Effect, double Until);
}
