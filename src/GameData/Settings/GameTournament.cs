/*
 * Settings of one tournament: the amounts that spins, attacks and raids bring, the rewards by
 * place and the rewards along the main progress.
 */
namespace Velmora.GameData;

public record GameTournament
{
    /// <summary>The place that stands for all below the top ten.</summary>
    public const int BeyondTheTop = 11;

    public int id { get; set; }
    public string title { get; set; } = "";
    public string event_key { get; set; } = "";
    public int type { get; set; }
    /// <summary>
    /// A document without this key gets 3, while the other amounts here fall back to 0.
    /// </summary>
    public int start_trigger_amount { get; set; } = 3;
    public int slots_reward_amount { get; set; }
    public int attack_reward_amount { get; set; }
    public int attack_shield_reward_amount { get; set; }
    public int raid_reward_amount { get; set; }
    public int big_raid_reward_amount { get; set; }
    public List<TournamentRewards> reward_id_by_place { get; set; } = [];
    public List<TournamentSlider> main_progress_reward { get; set; } = [];
}
