/*
 * Plays the flight of won tournament symbols from the middle of the machine to the tournament's
 * button. ShowTournamentReward finds the player's current tournament,
 * ShowTournamentEffectAnimation creates the effect if there is a button to aim at, and the
 * FlySymbols routine times its appearance, its pause and its flight. The button itself is updated
 * only in the callback given to the flight.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Won tournament symbols fly to the tournament's button.</summary>
public sealed partial class SlotRewardsController
{
    private const float FlightSeconds = 0.85f;
    private const float LongestShow = 0.95f;
    private const float ShortestShow = 0.4f;

    public void ShowTournamentReward(int rewardCount, bool isAutospin)
    {
        if (rewardCount <= 0)
        {
            return;
        }

        var account = GameManager.account!;
        AudioController.Instance?.PlayOneShot("spin_slot_start_sfx");
        // Taken before the tournament is looked up, so it also happens when none is found and
        // nothing flies.
        account.Take<Account.TSymbols>();
        if (Core.Instance.resourceManager.TournamentsData?.GetTournamentByType(account.current_tournament_type) is { } tournament)
        {
            ShowTournamentEffectAnimation(tournament, rewardCount);
        }
    }

    /// <summary>Without the tournament's button there is nowhere to fly to.</summary>
    public void ShowTournamentEffectAnimation(Tournament tournament, int rewardsCount)
    {
        if (_slotsWindow is { tournamentButton: not null, rootForTournamentButton: { } button }
            && tournament.GetTournamentsEffect()?.Instantiate<TournamentSlotEffect>(_rootForAnimation) is { } effect)
        {
            effect.Object.GetOrAdd<SortingOrder>().Order = ShieldOrder;
            // Starts at nothing because FlySymbols scales it up to 1.
            effect.Object.LocalScale = Vector2.Zero;
            StartRoutine(FlySymbols(effect, button, rewardsCount));
        }
    }

    private IEnumerator<Wait> FlySymbols(TournamentSlotEffect effect, SceneObject button, int count)
    {
        Tween.Scale(effect.Object, 1, 0.35f).Ease(Ease.OutBack);
        yield return Wait.Seconds(0.25);
        effect.ShowElementsAmount(count);
        AudioController.Instance?.PlayOneShot("sfx_tournament_element_appearance");
        yield return Wait.Seconds(ShortestShow);

        // The count stays for 0.4 seconds in any case; the other 0.55 are cut short once the reels
        // spin again.
        yield return WaitOrSpin(LongestShow - ShortestShow);
        // The effect may have been destroyed during the waits, so it is checked again before it is
        // used.
        if (effect.IsDestroyed || _gameManager.hudManager is not { hudAnimations: { } flights } hud)
        {
            yield break;
        }

        AudioController.Instance?.PlayOneShot("sfx_tournament_element_flight");
        flights.ShowBaseFlyingAnimation(effect.Object, _rootForAnimation, button, FlightSeconds, new Vector2(-1, 0), flyingAmplitude: 1, scaleValue: 0, () =>
        {
            // Read anew on landing: DestroyTournamentButton may have cleared it during the flight.
            if (_slotsWindow.tournamentButton is { } landed)
            {
                landed.SetSliderValue();
                landed.PlayEffectAnimation();
                AudioController.Instance?.PlayOneShot("sfx_tournament_element_end");
            }
        });
        hud.indicators?.ShowTournamentIndicator(count, FlightSeconds);
    }
}
