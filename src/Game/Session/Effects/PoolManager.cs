using System.Numerics;

namespace Velmora.Game;

/// <summary>Keeps the effects of the world ready: <c>PoolManager.Instance.Activate(EffectsEnum.Attack, building.WorldPosition, 0)</c>.</summary>
public sealed class PoolManager : Behaviour
{
    private static PoolManager? _instance;

    private readonly Dictionary<string, List<PoolableObject>> objectsInPool = [];
    private List<Template> templates = [];
    private int maxCount = 2;

    /// <summary>The pool of the scene; one is made when it has none.</summary>
    public static PoolManager Instance
    {
        get
        {
            if (_instance is not { IsDestroyed: false } || _instance.Stage != Stage.Current)
            {
                var root = Stage.Current.Root;
                _instance = root.GetInChildren<PoolManager>() ?? Stage.Current.Assets.Template("pool/PoolManager")!.Instantiate<PoolManager>(root);
            }

            return _instance;
        }
    }

    public void Init()
    {
        foreach (var template in templates)
        {
            var free = new List<PoolableObject>();
            for (var i = 0; i < maxCount; i++)
            {
                free.Add(Make(template));
            }

            objectsInPool[Key(template)] = free;
        }
    }

    /// <summary>Shows an effect at a place of the world; it goes by itself.</summary>
    /// <param name="angle">Degrees about the horizontal axis.</param>
    public SceneObject? Activate(EffectsEnum name, Vector2 position, float angle)
    {
        var key = name.ToString();
        if (!objectsInPool.TryGetValue(key, out var free))
        {
            return null;
        }

        // One that flew to another screen may have gone with it.
        free.RemoveAll(effect => effect.IsDestroyed);
        PoolableObject? effect;
        if (free.Count == 0)
        {
            effect = Make(templates.Find(template => Key(template) == key)!);
        }
        else if ((effect = free.Find(candidate => !candidate.isActivated)) is not null)
        {
            free.Remove(effect);
        }
        else
        {
            return null;
        }

        effect.SetPosition(position, angle);
        return effect.Activate();
    }

    public void DeActivate(string name, PoolableObject effect)
    {
        if (objectsInPool.TryGetValue(name, out var free))
        {
            free.Add(effect);
        }
    }

    protected override void OnCreated() => Init();

    private static string Key(Template template) => template.Name[(template.Name.LastIndexOf('/') + 1)..];

    private PoolableObject Make(Template template)
    {
        var effect = PoolableObject.Instantiate(template, Object);
        effect.Init(this);
        return effect;
    }
}
