using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// Flies rewards from where they were won to their counters:
/// <c>hudManager.hudAnimations.FlyingCoin(prefabs.coinReward, chest, 5, new Vector2(1, 0), fromEnergybar: true, needToChangeOrder: false)</c>.
/// </summary>
public sealed partial class HUDAnimations : Behaviour
{
    private const float SpawnPause = 0.25f;
    private const int MostSpins = 5;

    /// <summary>Until the first of streaming coins reach the counter, which takes a moment to begin.</summary>
    public const float StreamSeconds = 0.4f;

    /// <summary>Added to the order of particles that must show above what they fly over.</summary>
    private const int ParticlesLift = 20;

    private HUDManager? _hudManager;

    public void Init(HUDManager hudManager) => _hudManager = hudManager;

    /// <summary>Raise the coin counter before; it is lowered when all have landed.</summary>
    public void FlyingCoin(Template? template, SceneObject spawn, int count, Vector2 direction, bool fromEnergybar, bool needToChangeOrder)
    {
        _flyingCoinsCounter = 0;
        StartRoutine(SpawnCoins(template, spawn, count, direction, fromEnergybar, needToChangeOrder));
    }

    /// <summary>Coins burst out of places on the screen and stream into the counter, which jumps with them.</summary>
    public void StreamCoins(IReadOnlyList<SceneObject> places, int count)
    {
        foreach (var place in places)
        {
            var from = FlyingCoinsTransform.ToLocal(PlaceIn(FlyingCoinsTransform, place));
            if (Stage.System<Effects>().Play("hud/CoinStream", FlyingCoinsTransform, from)?.Get<Particles>() is { } coins)
            {
                coins.Target = FlyingCoinsTransform;
                coins.Landed = BumpCoinCounter;
                coins.Emit(1);
                coins.Rate = ((float)count / places.Count - 1) / coins.Duration;
            }
        }
    }

    /// <summary>Coins leave the counter and stream to a place, which feels each of them.</summary>
    public void PayCoins(SceneObject place, Action landed)
    {
        if (Stage.System<Effects>().Play("hud/CoinsPaid", FlyingCoinsTransform)?.Get<Particles>() is not { } coins)
        {
            return;
        }

        var goal = new SceneObject(Stage, "Goal", FlyingCoinsTransform) { WorldPosition = PlaceIn(FlyingCoinsTransform, place) };
        coins.Target = goal;
        coins.Landed = () =>
        {
            AudioController.Instance?.PlayOneShot("fuel_coins_sfx");
            landed();
        };
        After(2, goal.Destroy);
    }

    /// <param name="realCount">What the label at the menu button says.</param>
    public void FlyingSpin(Template? template, SceneObject spawn, int flyingCount, long realCount, Vector2 direction, bool needToChangeOrder) =>
        StartRoutine(SpawnSpins(template, spawn, Math.Min(flyingCount, MostSpins), (int)realCount, direction, needToChangeOrder));

    /// <summary>One potion flies, however many there are.</summary>
    public void FlyingPotion(Template? template, SceneObject spawn, int count, bool needShowMenuButtonAhead, Action? onComplete) =>
        StartRoutine(SpawnPotion(template, spawn, count, needShowMenuButtonAhead, onComplete));

    public void ShowDestroyShieldAnimation(SceneObject place)
    {
        AudioController.Instance?.PlayOneShot("shield_crash_panel_sfx");
        if (_shieldDestroyEffect?.Instantiate(place) is { } effect)
        {
            After(2, effect.Destroy);
        }
    }

    private static SceneObject? Make(Template? template, SceneObject spawn, bool needToChangeOrder)
    {
        var made = template?.Instantiate(spawn);
        if (needToChangeOrder)
        {
            Lift(made, ParticlesLift);
        }

        return made;
    }

    private static void Lift(SceneObject? element, int by)
    {
        foreach (var particles in element?.GetAllInChildren<Particles>() ?? [])
        {
            particles.Order += by;
        }
    }

    private IEnumerator<Wait> SpawnCoins(Template? template, SceneObject spawn, int count, Vector2 direction, bool fromEnergybar, bool needToChangeOrder)
    {
        for (var i = 0; i < count && !spawn.IsDestroyed; i++)
        {
            if (Make(template, spawn, needToChangeOrder) is { } coin)
            {
                SetFlyingCoin(coin, direction, fromEnergybar);
            }

            yield return Wait.Seconds(SpawnPause);
        }

        yield return Wait.Seconds(1.5);
        _hudManager?.coins?.AddToAhead(false);
    }

    private IEnumerator<Wait> SpawnSpins(Template? template, SceneObject spawn, int count, int realCount, Vector2 direction, bool needToChangeOrder)
    {
        for (var i = 0; i < count && !spawn.IsDestroyed; i++)
        {
            if (Make(template, spawn, needToChangeOrder) is { } spin)
            {
                SetFlyingSpin(spin, direction);
            }

            yield return Wait.Seconds(SpawnPause);
        }

        _hudManager?.indicators?.ShowMenuIndicator(realCount, 0.15f);
        yield return Wait.Seconds(1.5);
        _hudManager?.ShowMenuButtonAhead(false);
    }

    private IEnumerator<Wait> SpawnPotion(Template? template, SceneObject spawn, int count, bool needShowMenuButtonAhead, Action? onComplete)
    {
        if (_hudManager is not { } hud)
        {
            onComplete?.Invoke();
            yield break;
        }

        if (needShowMenuButtonAhead)
        {
            hud.ShowMenuButtonAhead(true);
        }

        if (!spawn.IsDestroyed && template?.Instantiate(spawn) is { } potion)
        {
            SetFlyingPotion(potion);
            yield return Wait.Seconds(SpawnPause);
        }

        hud.indicators?.ShowMenuIndicator(count, 0.5f);
        yield return Wait.Seconds(1.25);
        onComplete?.Invoke();
        if (needShowMenuButtonAhead)
        {
            hud.ShowMenuButtonAhead(false);
        }
    }
}
