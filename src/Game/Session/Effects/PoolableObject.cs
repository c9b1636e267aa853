using System.Numerics;

namespace Velmora.Game;

/// <summary>An effect that goes back to its pool when its time is over.</summary>
public sealed class PoolableObject : Behaviour
{
    /// <summary>Out of every camera's sight.</summary>
    private static readonly Vector2 Shelf = new(0, -100);

    private PoolManager _PM = null!;
    private Vector2 _scale;
    private Routine? waitFoeDeactivate;

    /// <summary>Handed out and not yet returned.</summary>
    public bool isActivated { get; private set; }

    public string templateName { get; private set; } = "";

    /// <summary>Seconds; 0 lets the particles decide.</summary>
    public float timeToDeactivate { get; set; }

    private Particles? particles { get; set; }

    private Animator? anim { get; set; }

    private SceneObject tr => Object;

    public static PoolableObject Instantiate(Template template, SceneObject parent)
    {
        // Off from the start: it would play at the moment it enters the scene.
        var made = template.Instantiate(parent, effect => effect.SetActive(false));
        made.WorldPosition = Shelf;
        return made.Get<PoolableObject>() ?? made.Add<PoolableObject>();
    }

    public void Init(PoolManager pool)
    {
        _PM = pool;
        _scale = tr.LocalScale;
        particles = Object.Get<Particles>();
        anim = Object.Get<Animator>();
        templateName = Name;
        isActivated = false;
    }

    /// <summary>The scene is flat: a turn about the horizontal axis shows only by which way an effect's own drawing throws.</summary>
    public void SetPosition(Vector2 position, float angle)
    {
        if (tr.Parent != _PM.Object)
        {
            tr.SetParent(_PM.Object, keepWorldPose: false);
            tr.LocalScale = _scale;
        }

        tr.WorldPosition = position;
    }

    public SceneObject Activate()
    {
        Object.SetActive(true);
        isActivated = true;
        waitFoeDeactivate?.Stop();
        var seconds = particles is not null && timeToDeactivate <= 0 ? particles.Duration : timeToDeactivate;
        if (seconds > 0)
        {
            waitFoeDeactivate = After(seconds, Return);
        }
        else
        {
            Return();
        }

        return Object;
    }

    public void Deactivate()
    {
        Object.SetActive(false);
        isActivated = false;
    }

    private void Return()
    {
        _PM.DeActivate(templateName, this);
        Deactivate();
    }
}
