namespace Velmora.Game;

/// <summary>Shows what the slot machine gives.</summary>
public sealed class SlotRewardsController : Behaviour
{
    public void ShowTournamentEffectAnimation(Tournament tournament, int rewardsCount)
    {
    }
}
