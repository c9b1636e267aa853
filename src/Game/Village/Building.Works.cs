using System.Numerics;

namespace Velmora.Game;

/// <summary>The work that hides a building while it changes.</summary>
public sealed partial class Building
{
    private SceneObject? _works;

    /// <summary>Scaffolds rise as high as the building will be.</summary>
    public void StartWorks(int level)
    {
        PoolManager.Instance.Activate(EffectsEnum.UpgradeEffect, EffectPos(level), 0);
        _works?.Destroy();
        _works = Stage.Assets.Template("village/Works")?.Instantiate(Object);
        _works?.Size = _works.Size with { Y = State(level).height + 20 };
    }

    /// <summary>The scaffolds fall, and what was built springs up.</summary>
    public void Unveil()
    {
        _works?.Destroy();
        _works = null;
        holder.LocalScale = Vector2.Zero;
        Tween.Scale(holder, 1, 0.5f).Ease(Ease.OutBack);
    }
}
