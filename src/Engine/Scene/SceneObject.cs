namespace Velmora.Engine;

/// <summary>A node of the scene: a name, a place, an active flag, children and behaviours.</summary>
public sealed partial class SceneObject
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Behaviour> _behaviours = [];
    private bool _activeSelf = true;
    private bool _attached;

    public SceneObject(Stage stage, string name, SceneObject? parent = null)
    {
        Stage = stage;
        Name = name;
        SetParent(parent ?? stage.Root, keepWorldPose: false);
    }

    /// <summary>A root, or an object whose tree is built before it enters the scene.</summary>
    internal SceneObject(Stage stage, string name, bool isRoot)
    {
        Stage = stage;
        Name = name;
        _attached = isRoot;
        IsActive = isRoot;
    }

    public Stage Stage { get; }

    public string Name { get; set; }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Behaviour> Behaviours => _behaviours;

    /// <summary>True from the request to destroy on: such an object counts as absent.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>The object's own switch; <see cref="IsActive"/> tells whether it is on in the scene.</summary>
    public bool ActiveSelf => _activeSelf;

    /// <summary>On, as are all its parents.</summary>
    public bool IsActive { get; private set; }

    public string Path => Parent is null || Parent == Stage.Root ? Name : Parent.Path + "/" + Name;

    /// <summary>Place among the siblings: 0 is drawn first, so below the others.</summary>
    public int SiblingIndex
    {
        get => Parent?._children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is { } parent)
            {
                parent._children.Remove(this);
                parent._children.Insert(Math.Clamp(value, 0, parent._children.Count), this);
                Stage.Invalidate();
            }
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    public void SetActive(bool active)
    {
        if (_activeSelf != active)
        {
            _activeSelf = active;
            Stage.Invalidate();
            RefreshActive();
        }
    }

    public T Add<T>()
        where T : Behaviour, new() => (T)Add(new T());

    public Behaviour Add(Behaviour behaviour)
    {
        behaviour.Attach(this);
        _behaviours.Add(behaviour);
        if (_attached)
        {
            behaviour.RefreshLive();
        }

        Stage.Invalidate();
        return behaviour;
    }

    /// <summary>The first behaviour of a type (or interface) on this object.</summary>
    public T? Get<T>()
        where T : class
    {
        foreach (var behaviour in _behaviours)
        {
            if (behaviour is T found && !behaviour.IsDestroyed)
            {
                return found;
            }
        }

        return null;
    }

    public T GetOrAdd<T>()
        where T : Behaviour, new() => Get<T>() ?? Add<T>();

    /// <summary>The nearest behaviour of a type on this object or above it.</summary>
    public T? GetInParents<T>()
        where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
        {
            if (at.Get<T>() is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>The first behaviour of a type on this object or below it, depth first.</summary>
    public T? GetInChildren<T>(bool includeInactive = true)
        where T : class
    {
        if (!includeInactive && !IsActive)
        {
            return null;
        }

        if (Get<T>() is { } own)
        {
            return own;
        }

        foreach (var child in _children)
        {
            if (!child.IsDestroyed && child.GetInChildren<T>(includeInactive) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>Every behaviour of a type on this object and below it, depth first.</summary>
    public List<T> GetAllInChildren<T>(bool includeInactive = true)
        where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    /// <summary>An object below this one, by name at any depth or by a path of names ("Panel/Title").</summary>
    public SceneObject? Find(string nameOrPath)
    {
        var slash = nameOrPath.IndexOf('/');
        if (slash < 0)
        {
            return FindName(nameOrPath);
        }

        return FindName(nameOrPath[..slash])?.Find(nameOrPath[(slash + 1)..]);
    }

    /// <summary>Moves the object under another parent, as its last child.</summary>
    public void SetParent(SceneObject parent, bool keepWorldPose = true)
    {
        for (var at = parent; at is not null; at = at.Parent)
        {
            if (at == this)
            {
                throw new InvalidOperationException($"{Path} cannot be put below itself.");
            }
        }

        var pose = keepWorldPose && Parent is not null ? WorldPose : (Pose?)null;
        Parent?._children.Remove(this);
        Parent = parent;
        parent._children.Add(this);
        MarkMoved();
        if (pose is { } kept)
        {
            WorldPose = kept;
        }

        if (parent._attached && !_attached)
        {
            MarkAttached();
        }

        RefreshActive();
    }

    /// <summary>Takes the object and all below it out of the scene at the end of the frame; it counts as gone at once.</summary>
    public void Destroy()
    {
        if (!IsDestroyed && this != Stage.Root)
        {
            MarkDestroyed();
            Stage.Bury(this);
        }
    }

    public override string ToString() => Path;

    internal void DestroyBehaviour(Behaviour behaviour)
    {
        behaviour.RunDestroyed();
        Stage.BuryBehaviour(behaviour);
    }

    internal void Forget(Behaviour behaviour) => _behaviours.Remove(behaviour);

    /// <summary>Ends all behaviours below and on this object, then leaves the parent.</summary>
    internal void RemoveNow()
    {
        EndBehaviours();
        Parent?._children.Remove(this);
        Parent = null;
        Stage.Invalidate();
    }

    private void EndBehaviours()
    {
        // What came below a parent that was on its way out has not been marked yet.
        IsDestroyed = true;
        for (var i = _children.Count - 1; i >= 0; i--)
        {
            _children[i].EndBehaviours();
        }

        for (var i = _behaviours.Count - 1; i >= 0; i--)
        {
            _behaviours[i].RunDestroyed();
        }
    }

    private void MarkDestroyed()
    {
        IsDestroyed = true;
        foreach (var child in _children)
        {
            child.MarkDestroyed();
        }
    }

    private void MarkAttached()
    {
        _attached = true;
        foreach (var child in _children)
        {
            child.MarkAttached();
        }
    }

    private void RefreshActive()
    {
        var active = _attached && _activeSelf && (Parent?.IsActive ?? this == Stage.Root);
        if (active == IsActive)
        {
            return;
        }

        IsActive = active;
        Stage.Invalidate();

        // Hooks may add or move things, so both loops go by index and look at the state afresh.
        for (var i = 0; i < _behaviours.Count; i++)
        {
            _behaviours[i].RefreshLive();
        }

        for (var i = 0; i < _children.Count; i++)
        {
            _children[i].RefreshActive();
        }
    }

    private void Collect<T>(List<T> found, bool includeInactive)
        where T : class
    {
        if (!includeInactive && !IsActive)
        {
            return;
        }

        foreach (var behaviour in _behaviours)
        {
            if (behaviour is T hit && !behaviour.IsDestroyed)
            {
                found.Add(hit);
            }
        }

        foreach (var child in _children)
        {
            if (!child.IsDestroyed)
            {
                child.Collect(found, includeInactive);
            }
        }
    }

    private SceneObject? FindName(string name)
    {
        foreach (var child in _children)
        {
            if (child.Name == name && !child.IsDestroyed)
            {
                return child;
            }
        }

        foreach (var child in _children)
        {
            if (!child.IsDestroyed && child.FindName(name) is { } found)
            {
                return found;
            }
        }

        return null;
    }
}
