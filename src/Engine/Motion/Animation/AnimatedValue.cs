namespace Velmora.Engine;

/// <summary>One property of one object that an animator changes, and what it was before.</summary>
internal sealed class AnimatedValue
{
    private readonly object _target;
    private readonly TweenProperty _property;
    private readonly ClipProperty _kind;
    private TweenValue _before;
    private TweenValue _blendFrom;

    public AnimatedValue(object target, TweenProperty property, ClipProperty kind)
    {
        _target = target;
        _property = property;
        _kind = kind;
        _before = property.Read(target);
        if (kind == ClipProperty.Scale && _before.A == 0 && _before.B == 0)
        {
            // Hidden by its scale in the template: factors of nothing would never show it.
            _before = new TweenValue(1, 1);
        }
    }

    public SceneObject Object => _target as SceneObject ?? ((Behaviour)_target).Object;

    /// <summary>Marks what the state now playing moves.</summary>
    public int UsedBy { get; set; }

    public void StartBlend() => _blendFrom = _property.Read(_target);

    public void Write(TweenValue key, float blend) => Blend(_kind switch
    {
        ClipProperty.Move or ClipProperty.Turn => _before + key,
        ClipProperty.Scale => new TweenValue(_before.A * key.A, _before.B * key.B),
        _ => key,
    }, blend);

    public void Restore(float blend) => Blend(_before, blend);

    private void Blend(TweenValue value, float blend)
    {
        if (blend < 1 && _kind != ClipProperty.Active)
        {
            value = _blendFrom + (value - _blendFrom) * blend;
        }

        _property.Write(_target, value);
    }
}
