using System.Numerics;

namespace Velmora.Game;

/// <summary>The work that hides a building while it changes, and its end.</summary>
public sealed partial class Building
{
    private SceneObject? _works;

    /// <summary>A sheet rises over the building, as high as it will be.</summary>
    public void StartWorks(int level)
    {
        PoolManager.Instance.Activate(EffectsEnum.UpgradeEffect, EffectPos(level), 0);
        _works?.Destroy();
        _works = Stage.Assets.Template("village/Works")?.Instantiate(Object);
        if (_works is { } works)
        {
            works.Size = works.Size with { Y = State(level).height + 60 };
            works.LocalScale = new Vector2(0.7f, 0);
            Tween.Scale(works, 1, 0.45f).Ease(Ease.OutBack, 2.4f).Delay(0.08f);
        }
    }

    /// <summary>A coin has arrived where the player builds.</summary>
    public void TakeCoin()
    {
        Stage.System<Effects>().Play("village/CoinIn", Object, new Vector2(Random.Shared.Next(-70, 70), Random.Shared.Next(20, 130)));
        if (_works is { } works && !Tween.AnyPlaying(works))
        {
            Tween.PunchScale(works, new Vector2(0.07f, -0.06f), 0.14f, 1);
        }
    }

    /// <summary>The sheet falls, and what was built springs up.</summary>
    public void Unveil(int level)
    {
        if (_works is { } works)
        {
            Tween.Kill(works);
            Tween.Scale(works, new Vector2(1.25f, 0), 0.12f).Ease(Ease.InQuad).OnComplete(works.Destroy);
            _works = null;
        }

        // Behind the building: it must be seen itself.
        Stage.System<Effects>().Play("village/Unveil", Object, Object.ToLocal(EffectPos(level)), seconds: 3)?.SetAsFirstSibling();
        holder.LocalScale = Vector2.Zero;
        Tween.Scale(holder, 1, 0.5f).Ease(Ease.OutBack, 3);
    }

    /// <summary>The ground shakes: whatever stands on it hops.</summary>
    /// <param name="delay">Seconds until the wave is here.</param>
    public void Hop(float delay)
    {
        Tween.Complete(picture.Object);
        Tween.PunchPosition(picture.Object, new Vector2(0, 34), 0.4f, 1, 0.3f).Delay(delay);
        Tween.PunchScale(picture.Object, new Vector2(-0.05f, 0.08f), 0.45f, 3, 0.6f).Delay(delay);
    }
}
