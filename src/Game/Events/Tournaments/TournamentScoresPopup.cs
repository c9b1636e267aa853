/*
 * Writes what each action earns into its label, for the popups that derive from this class. The
 * base class's Init calls Fill once, and Open starts the countdown that closes the popup.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Lists how many symbols each kind of action earns.</summary>
public abstract class TournamentScoresPopup : TournamentPopup
{
    [FromTemplate] private Text timer = null!;
    [FromTemplate] private Text tournament_slots_reward_amount = null!;
    [FromTemplate] private Text tournament_attack_reward_amount = null!;
    [FromTemplate] private Text tournament_attack_shield_reward_amount = null!;
    [FromTemplate] private Text tournament_raid_reward_amount = null!;
    [FromTemplate] private Text tournament_big_raid_reward_amount = null!;

    public override void Open()
    {
        // StartTimer stops an earlier countdown first, so opening again leaves just one running.
        StartTimer(timer);
        base.Open();
    }

    protected override void Fill(GameTournament tournament)
    {
        Show(tournament_slots_reward_amount, tournament.slots_reward_amount);
        Show(tournament_attack_reward_amount, tournament.attack_reward_amount);
        Show(tournament_attack_shield_reward_amount, tournament.attack_shield_reward_amount);
        Show(tournament_raid_reward_amount, tournament.raid_reward_amount);
        Show(tournament_big_raid_reward_amount, tournament.big_raid_reward_amount);
    }

    /// <summary>
    /// No format is given, so large amounts get no group separators: 1500 reads 1500.
    /// </summary>
    private static void Show(Text label, int amount) => label.Value = amount.ToString(CultureInfo.CurrentCulture);
}
