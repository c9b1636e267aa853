/*
 * Sends two or three popups at once into a running game and presses back and the main key until
 * the machine is free again. Play runs all orders through one SlotPlayer, so whatever an order
 * leaves behind meets the next one. ComesBack opens an order through the Popups table and then
 * alternates key presses with game time until IsFree holds or the patience is used up. Orders that
 * get stuck are noted with a snapshot from What, cleared away and reported together at the end.
 */
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>
/// Popups of live events come in any order, answers come late or never, and a player who presses back and the main button always gets
/// back to the machine.
/// </summary>
public sealed class PopupOrderTests
{
    /// <summary>
    /// Counted in the half seconds of the loop in ComesBack; the single steps made in each round
    /// are not included.
    /// </summary>
    private const double Patience = 60;

    private enum Answers
    {
        Prompt,

        /// <summary>When the popup that has asked may be gone.</summary>
        Late,
        /// <summary>
        /// The line is cut after the popups were sent and three steps have passed, so what they ask
        /// for on opening can still go out.
        /// </summary>
        Never,
    }

    /// <summary>
    /// The keys are more than labels: they appear in the failure text, and an order whose keys all
    /// start with "island" is exempt from the check that something opened.
    /// </summary>
    private static readonly Dictionary<string, Action<GameManager>> Popups = new()
    {
        ["welcome back"] = gm => Send(GameUIEnum.WelcomeBackPopup, new WelcomeBackPopupData(-1, new UReward { coins = 1, spins = 5 }, isPushGift: true)),
        ["missing coins"] = _ => Send(GameUIEnum.MissingResourcesRewardPopup),
        ["gift"] = _ => Send(GameUIEnum.GiftRewardPopup, new GiftRewardData(Reward(SettingRewardType.reward_calendar), 0)),
        ["quests"] = _ => Send(GameUIEnum.DailyQuestPopup),
        ["about quests"] = _ => Send(GameUIEnum.DailyQuestInfoPopup),
        ["calendar"] = _ => Send(GameUIEnum.RewardsCalendarPopup),
        ["fuel event"] = gm => Send(
            GameUIEnum.FuelbarEventPopup,
            new FuelBarEventPopupData(Running(GameEventType.FuelBar, "fuel_1"), GameManager.gameSettings!.FuelBarOf(Running(GameEventType.FuelBar, "fuel_1"))!)),
        ["fuel reward"] = _ => Send(GameUIEnum.SlotFuelBarRewardPopup, new FuelBarRewardData(Reward(SettingRewardType.fuel_bar))),
        ["island"] = _ => Send(GameUIEnum.CompleteIslandEventInfoPopup),
        ["island reward"] = _ => Send(GameUIEnum.CompleteIslandEventRewardPopup),
        ["island time up"] = _ => Send(GameUIEnum.CompleteIslandEventTimeUpPopup),
        ["stars"] = _ => Send(GameUIEnum.LeaderboardPopup),
        ["tournament"] = gm => Tournament(gm, GameUIEnum.TournamentEventPopup, TournamentPopupType.Event),
        ["join"] = gm => Tournament(gm, GameUIEnum.TournamentJoinPopup, TournamentPopupType.JoinEvent),
        ["play now"] = gm => Tournament(gm, GameUIEnum.TournamentPlayNowPopup, TournamentPopupType.PlayNow),
        ["scores"] = gm => Tournament(gm, GameUIEnum.TournamentLeaderboardPopup, TournamentPopupType.LeaderBoard),
        ["tournament rules"] = gm => Tournament(gm, GameUIEnum.TournamentInfoPopup, TournamentPopupType.LeaderBoardInfo),
        ["podium"] = gm => Tournament(gm, GameUIEnum.TournamentRewardPopup, TournamentPopupType.Winner),
    };

    /// <summary>
    /// Both directions of a pair are played: 18 popups give 18 * 17 = 306 orders.
    /// </summary>
    [Fact]
    public void Any_two_leave_the_machine_free() => Play(
        from first in Popups.Keys
        from second in Popups.Keys
        where first != second
        select new[] { first, second });

    [Fact]
    public void Any_three_leave_the_machine_free()
    {
        // The fixed seed repeats the same triples on each run, so a failure can be played again.
        // Sorting by random keys shuffles the names, hence the three of an order are always
        // different ones.
        var chance = new Random(3);
        Play(Enumerable.Range(0, 150).Select(_ => Popups.Keys.OrderBy(_ => chance.Next()).Take(3).ToArray()).ToArray());
    }

    private static void Play(IEnumerable<string[]> orders)
    {
        using var player = new SlotPlayer();
        player.Rewrite(state => state["Level"] = 6);
        // Called for its side effect: it puts an island event into the settings unless one is
        // running already.
        Running(GameEventType.Island, "island_1");
        player.WaitForMachine();
        List<string> stuck = [];
        var turn = 0;
        foreach (var order in orders)
        {
            // The ways of answering take turns by position: order 0 is Prompt, 1 Late, 2 Never, 3
            // Prompt again. Adding a popup to the table therefore shifts which pair meets which
            // way.
            var answers = (Answers)(turn++ % 3);
            if (!ComesBack(player, order, answers))
            {
                stuck.Add($"{string.Join(", ", order)} ({answers}): {What(player)}");
                foreach (var popup in Enum.GetValues<GameUIEnum>())
                {
                    // A stuck order must not drag down those after it, so popups of every kind are
                    // removed before the next one starts.
                    player.Session.uiManager!.DestroyPopup(popup);
                }

                player.Game.Seconds(2);
            }
        }

        player.WaitForMachine();
        player.Spin();
        Assert.True(stuck.Count == 0, string.Join('\n', stuck));
    }

    private static bool ComesBack(SlotPlayer player, string[] order, Answers answers)
    {
        var (game, account) = (player.Game, player.Account);
        // Kept because the loop may set the call to null; both ways out put it back, or the next
        // order would start without a line.
        var line = account.baseEntityCall;
        foreach (var popup in order)
        {
            Popups[popup](player.Session);
        }

        game.Step(3);

        // An island bonus opens nothing once it is settled.
        Assert.True(!player.IsFree || order.All(popup => popup.StartsWith("island", StringComparison.Ordinal)), $"{order[0]} did not open.");
        for (var passed = 0d; !player.IsFree; passed += 0.5)
        {
            if (passed > Patience)
            {
                account.baseEntityCall = line;
                return false;
            }

            account.baseEntityCall = answers == Answers.Never ? null : line;
            // The main key is pressed in the first half of every 20 seconds: from 0 to 9.5 it is,
            // from 10 to 19.5 back has to do alone, at 20 it starts again.
            if (passed % 20 < 10)
            {
                game.Stage.Input.Press(ShortcutKey.Main);
                game.Stage.Input.Release(ShortcutKey.Main);
            }

            // With a single step, back follows right on the heels of the main key, and a popup can
            // close before its answer is in. Twenty steps leave the answer time to arrive first.
            game.Step(answers == Answers.Late ? 1 : 20);
            game.Stage.PressBack();
            game.Seconds(0.5);
        }

        account.baseEntityCall = line;
        return true;
    }

    private static string What(SlotPlayer player)
    {
        var gm = player.Session;
        var open = gm.GetRootForPopups()!.Children.Where(child => !child.IsDestroyed).Select(child => child.Name);
        return $"[{string.Join(' ', open)}] {gm.windowsManager!.currentState}, interaction {gm.isBlockInteract}, HUD {gm.hudManager!.isBlockInput}, reels {player.Machine.ReadyToSpin()}";
    }

    private static void Send(GameUIEnum popup, IPopupData? data = null)
    {
        if (data is null)
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP, popup, true);
        }
        else
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, popup, data, true);
        }
    }

    private static void Tournament(GameManager gm, GameUIEnum popup, TournamentPopupType kind) => gm.uiManager!.OpenTournamentPopup(popup, kind, 1);

    /// <summary>
    /// Looks for an event with this key that runs now, the start included and the end not, and
    /// otherwise puts a new one at the head of the shared list. Later calls with the same key then
    /// get the same entry.
    /// </summary>
    private static GameEvent Running(GameEventType type, string key)
    {
        var now = (long)GameManager.account!.getServerTime();
        var events = GameManager.gameSettings!.events;
        if (events.Find(entry => entry.event_key == key && entry.start_time <= now && now < entry.end_time) is { } known)
        {
            return known;
        }

        events.Insert(0, new GameEvent { id = 1, type = type, event_key = key, start_time = now, end_time = now + 1_000_000 });
        return events[0];
    }

    private static TReward Reward(SettingRewardType type)
    {
        var reward = new TReward { type = type, subType = ERewardSubType.None };
        reward.elements.Add(new TRewardElement { type = ERewardElementType.coins, amount = 5000 });
        return reward;
    }
}
