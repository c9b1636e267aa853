/*
 * Flies coins, spins, potions, shields, crowns and other objects across the HUD to their targets.
 * The flight methods put the element under its target with MoveUnder, which keeps its place on the
 * screen, and start a routine that moves it along an Arc, a step each frame, with t growing from 0
 * to 1. The routines differ in their landing: Fly leaves a trail for a second, FlyOnce destroys
 * the element at once, FlyShield passes the new number to its counter, and FlyCrown punches its
 * counter and leaves the crown alone. Flags shared between flights keep the punches of close
 * landings from overlapping.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>The single flights: each along a curve, to a landing with a punch.</summary>
public sealed partial class HUDAnimations
{
    /// <summary>Arcs are given in world units.</summary>
    private const float UnitsPerWorldUnit = 100;

    /// <summary>
    /// Share of the way flown in a second, not a distance: at 1.2 any flight takes about 0.83
    /// seconds, however far it goes.
    /// </summary>
    private const float Speed = 1.2f;
    private const float CrownSpeed = 1.7f;

    /// <summary>A crown rests a moment before the counter takes it.</summary>
    private const float CrownEnd = 1.15f;

    private const float BigScale = 1.2f;
    private const float CrownScale = 1.25f;
    private const int MostShields = 3;

    /// <summary>Of an icon on the counter, to which a flying shield shrinks.</summary>
    private const float ShieldWidth = 84;

    private static readonly Vector2 Left = new(-1, 0);
    private static readonly Vector2 Right = new(1, 0);

    [FromTemplate] private SceneObject StarTransform = null!;
    [FromTemplate] private SceneObject CoinTransform = null!;
    [FromTemplate] private SceneObject CrownImageTransform = null!;
    [FromTemplate] private SceneObject FlyingCoinsTransform = null!;
    /// <summary>
    /// Target of both spins and potions.
    /// </summary>
    [FromTemplate] private SceneObject FlyingPotionTransform = null!;
    private Template? _shieldDestroyEffect;
    /// <summary>
    /// True while the crown's punch runs; a crown that lands meanwhile starts no second one.
    /// </summary>
    private bool _crownPunchCantPlaying;
    private bool _coinPunchCantPlaying;

    /// <summary>Coins that have landed since the last spawn began.</summary>
    private int _flyingCoinsCounter;

    public void SetFlyingCoin(SceneObject coin, Vector2 direction, bool fromEnergybar)
    {
        MoveUnder(coin, FlyingCoinsTransform, fromEnergybar ? BigScale : 1);
        // The upper bound of Next is exclusive, so the arc leans by 2, 3 or 4 world units, which
        // Way turns into 200, 300 or 400 scene units.
        StartRoutine(Fly(coin, FlyingCoinsTransform, direction * Random.Shared.Next(2, 5), LandCoin));
    }

    public void SetFlyingSpin(SceneObject spin, Vector2 direction)
    {
        MoveUnder(spin, FlyingPotionTransform, BigScale);
        StartRoutine(Fly(spin, FlyingPotionTransform, direction * Random.Shared.Next(2, 5), () => AudioController.Instance?.PlayOneShot("fuel_spin_sfx")));
    }

    public void SetFlyingPotion(SceneObject potion)
    {
        MoveUnder(potion, FlyingPotionTransform, 1);
        StartRoutine(Fly(potion, FlyingPotionTransform, Right * Random.Shared.Next(2, 5), null));
    }

    public void SetFlyingShield(SceneObject shield, bool isSlotReward)
    {
        if (_hudManager?.shields is not { } counter)
        {
            // With no counter there is nowhere to land, and no routine would ever destroy the
            // shield.
            shield.Destroy();
            return;
        }

        var count = GameManager.account?.shields ?? 0;
        // One to three shields give the points 0 to 2, the place of the newest one; none, or more
        // than three, gives the middle point 1.
        var place = counter.AnimationPoints[count is >= 1 and <= MostShields ? count - 1 : 1];
        MoveUnder(shield, place, shield.LocalScale.X);
        StartRoutine(FlyShield(shield, place, counter, isSlotReward ? 2 : Speed));
    }

    /// <summary>The crown stays where it landed: whoever made it takes it away.</summary>
    public void AddCrownToCounter(SceneObject crown, bool isFromPopup, bool needAddCrownsAhead)
    {
        MoveUnder(crown, StarTransform, CrownScale);
        if (needAddCrownsAhead)
        {
            _hudManager?.ShowCrowns(true);
            _hudManager?.ShowCrownsAhead(true);
        }

        // Read after MoveUnder, so the position is already in the target's space. A crown on the
        // right half leans left and one on the left half leans right, by 500 units; one from a
        // popup leans left by 400.
        var arc = isFromPopup ? Left * 4 : (crown.WorldPosition.X >= 0 ? Left : Right) * 5;
        StartRoutine(FlyCrown(crown, arc, needAddCrownsAhead));
    }

    /// <summary>Flies anything anywhere; it is destroyed when it has arrived.</summary>
    /// <param name="shrink">How it comes down to its last scale: late is heavy.</param>
    public void ShowBaseFlyingAnimation(
        SceneObject element,
        SceneObject start,
        SceneObject finish,
        float flyingTime,
        Vector2 direction,
        int flyingAmplitude,
        float scaleValue,
        Action? onComplete,
        Ease shrink = Ease.OutQuad)
    {
        // The flight begins at the start object, not where the element was, so this place replaces
        // the one that MoveUnder gives it.
        var from = PlaceIn(finish, start);
        MoveUnder(element, finish, element.LocalScale.X);
        element.WorldPosition = from;
        if (scaleValue < 1)
        {
            Tween.Scale(element, scaleValue, flyingTime).Ease(shrink).Delay(0.15f);
        }

        // The routine wants a share per second: a flying time of 0.5 seconds becomes a speed of 2.
        StartRoutine(FlyOnce(element, Way(from, finish.WorldPosition, direction * flyingAmplitude), 1 / flyingTime, onComplete));
    }

    public void ShowBaseFlyingAnimation(
        Template template, SceneObject start, SceneObject finish, float flyingTime, Vector2 direction, int flyingAmplitude, float scaleValue, Action? onComplete) =>
        ShowBaseFlyingAnimation(template.Instantiate(start), start, finish, flyingTime, direction, flyingAmplitude, scaleValue, onComplete);

    /// <summary>Where an object of the world or of another canvas stands in the space that a target lives in.</summary>
    private static Vector2 PlaceIn(SceneObject target, SceneObject element)
    {
        // Screen pixels are the common ground of the two spaces: the position goes to a pixel by
        // the element's own space, and from there into the target's.
        var renderer = target.Stage.Renderer;
        return renderer.ToWorld(renderer.ToPixel(element.WorldPosition, element), target);
    }

    private static void MoveUnder(SceneObject element, SceneObject target, float scale)
    {
        // Measured before the change of parent, which does not keep the world pose and would lose
        // the place on the screen.
        var place = PlaceIn(target, element);
        element.SetParent(target, keepWorldPose: false);
        element.WorldPosition = place;
        element.LocalRotation = 0;
        element.LocalScale = new Vector2(scale);
    }

    /// <summary>What a landed element still shows is its trail.</summary>
    public static void FadeOut(SceneObject element)
    {
        element.Find("Body")?.SetActive(false);
        foreach (var particles in element.GetAllInChildren<Particles>())
        {
            particles.Stop();
        }
    }

    private IEnumerator<Wait> Fly(SceneObject element, SceneObject target, Vector2 arc, Action? landed)
    {
        var way = Way(element.WorldPosition, target.WorldPosition, arc);
        for (var t = 0f; t < 1;)
        {
            yield return Wait.NextFrame;
            if (element.IsDestroyed)
            {
                // An element destroyed on its way never lands, so its landing action is left out.
                yield break;
            }

            t += Speed * Clock.Delta;
            element.WorldPosition = way.At(t);
        }

        landed?.Invoke();
        FadeOut(element);
        // Time for the particles already in the air to die out before their object goes.
        yield return Wait.Seconds(1);
        element.Destroy();
    }

    private IEnumerator<Wait> FlyOnce(SceneObject element, Arc way, float speed, Action? onComplete)
    {
        for (var t = 0f; t < 1 && !element.IsDestroyed;)
        {
            yield return Wait.NextFrame;
            t += speed * Clock.Delta;
            element.WorldPosition = way.At(t);
        }

        // Runs even if the element was destroyed on its way, unlike the landing action in Fly, so
        // a caller that waits for it can go on.
        onComplete?.Invoke();
        element.Destroy();
    }

    private IEnumerator<Wait> FlyShield(SceneObject shield, SceneObject place, ShieldsHUD counter, float speed)
    {
        var way = Way(shield.WorldPosition, place.WorldPosition, Left * 3);
        // The scale at which the shield is as wide as an icon on the counter: a width of 168 gives
        // 0.5. The lower limit of 1 keeps a shield without a width from dividing by zero.
        var (large, small) = (shield.LocalScale, new Vector2(ShieldWidth / Math.Max(1, shield.Size.X)));
        var isHeard = false;
        for (var t = 0f; t < 1 && !shield.IsDestroyed;)
        {
            yield return Wait.NextFrame;
            t += speed * Clock.Delta;
            shield.WorldPosition = way.At(t);
            // The square makes it shrink late: halfway along, only a quarter of the change is
            // done. The limit holds the last step, which may pass 1, at the small scale.
            shield.LocalScale = Vector2.Lerp(large, small, Math.Min(1, t * t));
            if (t > 0.9f && !isHeard)
            {
                isHeard = true;
                if (counter.ActiveShieldsCount < MostShields)
                {
                    AudioController.Instance?.PlayOneShot("shield_appearance_sfx");
                }
            }
        }

        // Read again on landing, as the number may have changed during the flight. The checks
        // below compare it with what the counter showed until now, so they come before SetShields.
        // From one shield to three, the indicator shows 2.
        var count = GameManager.account?.shields ?? 0;
        if (count > counter.ActiveShieldsCount)
        {
            _hudManager?.indicators?.ShowShieldIndicator(count - counter.ActiveShieldsCount, 0);
        }

        if (counter.ActiveShieldsCount >= MostShields)
        {
            ShowDestroyShieldAnimation(place);
        }

        counter.SetShields(0, count);
        shield.Destroy();
    }

    private IEnumerator<Wait> FlyCrown(SceneObject crown, Vector2 arc, bool needAddCrownsAhead)
    {
        // Asked once and kept, so that the particles get their normal order back even if the
        // tutorial ends during the flight.
        var isTutorial = FUEManager.Instance.IsPlaying();
        if (isTutorial)
        {
            SetParticlesOrder(crown, HUDLayers.Ahead);
        }

        var way = Way(crown.WorldPosition, StarTransform.WorldPosition, arc);
        AudioController.Instance?.PlayOneShot("crown_start_sfx");
        var hasArrived = false;
        // Runs on without the crown if that is destroyed, so that the punch still comes and the
        // counter raised by AddCrownToCounter is lowered again. The punch comes once t passes 1;
        // the rest up to 1.15 is the crown's pause.
        for (var t = 0f; t < CrownEnd;)
        {
            yield return Wait.NextFrame;
            t += CrownSpeed * Clock.Delta;
            if (!crown.IsDestroyed)
            {
                crown.WorldPosition = way.At(t);
            }

            if (t > 1 && !hasArrived)
            {
                hasArrived = true;
                PunchCrown();
            }
        }

        if (isTutorial && !crown.IsDestroyed)
        {
            SetParticlesOrder(crown, HUDLayers.Normal);
        }

        _hudManager?.stars?.PlayCrownTextAnimation();
        if (needAddCrownsAhead)
        {
            yield return Wait.Seconds(1.5);
            _hudManager?.ShowCrowns(false);
            _hudManager?.ShowCrownsAhead(false);
        }
    }

    private static void SetParticlesOrder(SceneObject element, int order)
    {
        foreach (var particles in element.GetAllInChildren<Particles>())
        {
            particles.Order = order;
        }
    }

    private void PunchCrown()
    {
        if (_crownPunchCantPlaying || _hudManager?.stars is not { } counter)
        {
            return;
        }

        // The counter takes no clicks until its punch is over; both flags are set and cleared
        // together.
        _crownPunchCantPlaying = counter.cantClickOnCrown = true;
        AudioController.Instance?.PlayOneShot("crown_finish_sfx");
        Stage.System<Effects>().Play("effects/landing", CrownImageTransform);
        Tween.PunchScale(CrownImageTransform, 0.2f, 0.25f, 1).OnComplete(() => _crownPunchCantPlaying = counter.cantClickOnCrown = false);
    }

    /// <summary>The first coin of a spawn starts the counter, on all changes that wait.</summary>
    private void LandCoin()
    {
        BumpCoinCounter();
        // The count goes up with each coin, whether or not a change was waiting. Of ten coins, the
        // first takes the change and rolls the counter, and the other nine only bump it.
        if (_flyingCoinsCounter++ == 0 && GameManager.account?.TakeCoins() is { } change)
        {
            _hudManager?.coins?.SetCoinsChanged(change, false);
        }
    }

    private void BumpCoinCounter()
    {
        if (!_coinPunchCantPlaying)
        {
            _coinPunchCantPlaying = true;
            Stage.System<Effects>().Play("effects/landing", CoinTransform);
            Tween.PunchScale(CoinTransform, 0.2f, 0.25f, 1).OnComplete(() => _coinPunchCantPlaying = false);
        }

        // Outside the check, so each coin is heard even when its punch is left out.
        AudioController.Instance?.PlayOneShot("fuel_coins_sfx");
    }

    /// <param name="lean">As the flights' callers give it, not in the scene's units.</param>
    private static Arc Way(Vector2 from, Vector2 to, Vector2 lean) => new(from, to, lean * UnitsPerWorldUnit);
}
