/*
 * Writes the account's state and the share of each slot result into two texts, anew on each
 * update. UpdateInfoPanel gathers both: Statistics works on the spin results in local storage,
 * Describe on the account and a few values from Core and the identity. Nothing is kept between
 * updates, so the texts follow their sources.
 */
using System.Globalization;
using System.Text;

namespace Velmora.Game;

/// <summary>The account's state and what the last spins brought, over the game.</summary>
public sealed class InfoPanel : Behaviour
{
    private const int CountedSpins = 100;

    /// <summary>
    /// Sets the order of the lines. Statistics counts shield_energy under shield, so it has no
    /// entry; a result of a kind not named here would count in the total without a line of its own.
    /// </summary>
    private static readonly ESlot[] Kinds = [ESlot.coin, ESlot.coin_pack, ESlot.shield, ESlot.attack, ESlot.loot, ESlot.spin, ESlot.nothing];

    [FromTemplate] private Text tx_data = null!;
    [FromTemplate] private Text tx_stat = null!;
    [FromTemplate] private Box _ground = null!;

    public void UpdateInfoPanel()
    {
        // When either condition fails, the texts keep what they showed last.
        if (Core.Instance.environmentSettings.IsDebugPanelActive && GameManager.account is { } account)
        {
            tx_stat.Value = Statistics(Core.Instance.localStorage?.spinSlotResults ?? []);
            tx_data.Value = Describe(account);
        }
    }

    protected override void OnUpdate()
    {
        _ground.Enabled = GameManager.account is not null;
        UpdateInfoPanel();
    }

    /// <summary>Per cent of each kind.</summary>
    private static string Statistics(List<ESlot> results)
    {
        var last = results.TakeLast(CountedSpins).ToList();
        // Also keeps the division below from meeting a zero.
        if (last.Count == 0)
        {
            return "";
        }

        var lines = Kinds.Select(kind =>
        {
            var count = last.Count(result => result == kind || (kind == ESlot.shield && result == ESlot.shield_energy));
            // Whole-number division drops the rest: 1 of 3 gives 33, so the lines may add up to
            // less than 100.
            return string.Create(CultureInfo.InvariantCulture, $"{kind} : {count * 100 / last.Count}");
        });
        // Ends with the number of spins counted, at most 100, since a share of 5 spins says less
        // than one of 100.
        return string.Join('\n', lines) + string.Create(CultureInfo.InvariantCulture, $"\n-------------\n{last.Count}");
    }

    /// <summary>
    /// The time lord and the identity may be missing; their numbers then show as 0 and the
    /// identity's values as "-".
    /// </summary>
    private static string Describe(Account account)
    {
        var (core, lord, identity) = (Core.Instance, account.timeLord, VuvoVivovaRIR.TembricId.CurrentAccount);
        // Shows the word as bits, the lowest at the right, filled up to 20 places: 5 becomes
        // seventeen zeros and 101. A longer value isn't cut, and a property that is no uint shows
        // as all zeros.
        var buildings = Convert.ToString(account.getDefinedProperty("buildings") is uint word ? word : 0, 2).PadLeft(20, '0');
        return new StringBuilder()
            .Append(CultureInfo.InvariantCulture, $"t_id:{account.tournament_id} t_type:{account.tournament_type} t_sym:{account.tournamentSymbols}")
            .Append(CultureInfo.InvariantCulture, $" tc_id:{account.current_tournament_id} tc_type:{account.current_tournament_type}")
            .Append(CultureInfo.InvariantCulture, $"\nhelpers:{List(account.helpers.Select(helper => helper.status))} ch:{account.currentHelperID} hf:{List(account.helpers_food)}")
            .Append(CultureInfo.InvariantCulture, $"\ntime_lord:{lord?.user_info.dbid ?? 0}, {lord?.user_info.name}, lv-{lord?.user_info.level ?? 0}")
            .Append(CultureInfo.InvariantCulture, $", w-{lord?.currentWorldId ?? 0}, l-{lord?.currentLocationId ?? 0}")
            .Append(CultureInfo.InvariantCulture, $"\nl_t:{DateTimeUtils.Source.GetLocalNow().DateTime} s_t:{DateTimeUtils.UnixTimeToDateTime((long)account.getServerTime())}")
            .Append(CultureInfo.InvariantCulture, $"\nw:{List(account.worlds.Select(world => world.id))} bl:{buildings}")
            .Append(CultureInfo.InvariantCulture, $"\nw:{account.currentWorldId} l:{account.currentLocationId} vw:{account.viewWorldId} vl:{account.viewLocationId}")
            .Append(CultureInfo.InvariantCulture, $" traf:{core.localStorage?.user?.isRichTraffic}")
            .Append(CultureInfo.InvariantCulture, $"\ns:{account.spins} c:{account.coins} st:{account.stars} sh:{account.shields} cb:{account.comboButton} lv:{account.level}")
            .Append(CultureInfo.InvariantCulture, $"\ndbid:{account.dbid} lat:{core.localStorage?.lastAuthorizeType.ToString() ?? "-"}")
            .Append(CultureInfo.InvariantCulture, $" qxid:{identity?.Id.ToString(CultureInfo.InvariantCulture) ?? "-"} qxreg:{identity?.IsRegistered.ToString() ?? "-"}")
            .ToString();
    }

    /// <summary>
    /// Gives "[1, 2, 3]", or "[]" when there are no items.
    /// </summary>
    private static string List<T>(IEnumerable<T> items) => $"[{string.Join(", ", items)}]";
}
