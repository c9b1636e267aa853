/*
 * Follows daily quests from the account's list to the rows of the popup and the button that counts
 * them. Most tests start with WithQuests, which gives a player of level 5 and so five quests. Some
 * then drive the popup, claiming, refreshing or letting midnight pass, while others change the
 * account directly or ask the texts and pictures. Answers can be held back to check what the rows
 * show in between. Rows finds rows only while the popup is open.
 */
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

public sealed class DailyQuestTests
{
    [Fact]
    public void Each_quest_pays_once_and_all_of_them_open_the_big_gift()
    {
        using var player = WithQuests();
        var (game, account) = (player.Game, player.Account);
        account.cheatsAllDQComplete();
        game.WaitUntil(() => account.daily_quests.TrueForAll(quest => quest.Has(StatusMask.Completed)), "all are done");
        // Called by hand, so the button shows the 5 finished quests without waiting for its own
        // refresh.
        player.Window.questButton!.CheckShowButtonEffect();
        Assert.Equal("5", game.Read("QuestButton/Waiting"));

        // Yesterday's gift has come after midnight.
        game.Core.localStorage!.user!.lastQuestGiftDay = account.getServerDay();
        game.Tap("QuestButton").WaitFor("DailyQuestPopup").Seconds(1);
        // All quests are done but none is claimed, and the big gift appears only after the claims.
        Assert.False(game.IsShown("TakeGift"));
        // Worked out before any claim: the present balance plus each quest's reward. CoinsAmount
        // is added only where the reward has coins, so a reward of spins alone adds 0.
        var promised = account.daily_quests.Aggregate((account.coins, account.spins), (sum, quest) =>
            (sum.coins + (quest.quest!.ureward.coins == 0 ? 0 : quest.quest.ureward.CoinsAmount), sum.spins + (uint)quest.quest.ureward.spins));
        foreach (var row in Rows(player))
        {
            // Claimed twice on purpose. A second payment would make the balance differ from the
            // promised sum.
            row.Claim();
            row.Claim();
        }

        game.WaitFor("TakeGift").Seconds(5);
        Assert.Equal(promised, (account.coins, account.spins));
        game.Tap("TakeGift").WaitFor("GiftRewardPopup/Complete");
        Assert.True(account.coins > promised.coins);
        game.Tap("GiftRewardPopup/Complete").WaitForEnd("GiftRewardPopup").Seconds(1);
        Assert.False(game.IsShown("TakeGift"));
        game.Tap("DailyQuestPopup/CloseButton").WaitForEnd("DailyQuestPopup");
        Assert.False(game.IsShown("QuestButton/Waiting"));
        player.CheckBalances();

        // What was taken stays taken.
        game.RestartGame();
        player.WaitForMachine();
        game.Tap("QuestButton").WaitFor("DailyQuestPopup").Seconds(1);
        Assert.False(game.IsShown("TakeGift"));

        // Killed between the claim and its answer, the game learns of it when it claims again.
        game.Core.localStorage!.user!.lastQuestGiftDay = 0;
        // Saved at once, so that the restarted game reads 0 and believes the gift is still to be
        // taken.
        game.Core.localStorage.user.SaveAll();
        game.RestartGame();
        player.WaitForMachine();
        // The services have already paid this gift. The button therefore appears once more, but
        // taking it must change no balance and open no reward.
        var coins = player.Account.coins;
        game.Tap("QuestButton").WaitFor("TakeGift").Seconds(1).Tap("TakeGift").WaitForEnd("TakeGift").Seconds(1);
        Assert.Equal(coins, player.Account.coins);
        Assert.False(game.IsShown("GiftRewardPopup"));
    }

    [Fact]
    public void News_of_other_quests_do_not_land_in_the_row_that_waits_for_a_new_one()
    {
        using var player = WithQuests();
        var (game, account) = (player.Game, player.Account);
        game.Tap("QuestButton").WaitFor("DailyQuestPopup").Seconds(1);
        var rows = Rows(player);
        var ids = rows.ConvertAll(row => row.questID);
        // With the answers held, rows 1 and 3 stay in their waiting state while news of quest 0
        // comes in.
        game.HoldAnswers();
        rows[1].Refresh();
        rows[3].Refresh();
        account.updateDailyQuest(0, new Dictionary<string, object?> { ["quest_id"] = ids[0], ["amount"] = 1L, ["status"] = (byte)StatusMask.AnGetSend });
        game.Step();
        // The update may touch only its own row, so all five ids are still the old ones.
        Assert.Equal(ids, rows.ConvertAll(row => row.questID));
        game.LetAnswer().Step();
        Assert.True(rows[1].questID != ids[1] && rows[3].questID != ids[3]);
        Assert.Equal(account.daily_quests.Select(quest => quest.quest_id), rows.Select(row => row.questID));
        // A quest that came by a refresh cannot be refreshed again, so its button is gone.
        Assert.All([rows[1], rows[3]], row => Assert.False(row.Object.Find("Refresh")!.ActiveSelf));
    }

    [Fact]
    public void The_popup_ends_with_the_day_and_the_button_counts_the_next_one()
    {
        using var player = WithQuests();
        var game = player.Game;
        // Moves the clock to so many seconds before the day ends. With 3600 left and 8 wanted, it
        // goes 3592 forward.
        void GoToLast(int seconds) => game.Away(TimeSpan.FromSeconds(DateTimeUtils.GetSecondsToEndOfDay(player.Account.getServerTime()) - seconds));

        // What the time away brings takes as long as the machine needs: the last seconds begin after it.
        GoToLast(60);
        game.Step();
        player.WaitForMachine();
        GoToLast(8);
        game.Tap("QuestButton").WaitFor("DailyQuestPopup");
        Assert.StartsWith("00:0", game.Read("DailyQuestPopup/Timer"), StringComparison.Ordinal);
        // Kept to recognize the new day: the quests are new objects then, even if an id should
        // return. The pattern in the wait below also copes with a list that is empty for a while.
        var old = player.Account.daily_quests[0];
        game.WaitForEnd("DailyQuestPopup", 12);
        player.WaitForMachine();
        game.WaitUntil(() => player.Account.daily_quests is [var first, ..] && first != old, "a new day's quests", 120);
        game.WaitUntil(() => game.Read("QuestButton/Time").StartsWith("23:", StringComparison.Ordinal), "the button counts again");

        // A machine that sleeps over midnight never sees the day's last second.
        game.Tap("QuestButton").WaitFor("DailyQuestPopup").Seconds(1);
        // The jump passes midnight in one go, so the countdown never shows its end. The popup must
        // still notice that its day is over.
        game.Clock.Jump(TimeSpan.FromDays(1));
        game.WaitForEnd("DailyQuestPopup", 5);
    }

    [Fact]
    public void A_link_that_invites_somebody_does_the_quest_for_it()
    {
        using var player = WithQuests();
        // Which quests are dealt varies, so they are dealt anew until one asks for an invitation.
        while (Invite() is null)
        {
            player.Account.cheatNewDailyQuests();
            player.Game.Step();
        }

        Invitation.Share();
        player.Game.WaitUntil(() => Invite()!.Has(StatusMask.Completed), "the quest done", 5);

        // Searches the list at each call, because an entry found earlier may have been replaced by
        // new quests.
        Account.Quest? Invite() => player.Account.daily_quests.Find(entry => entry.quest?.type == QuestType.daily_quest_type_friend_invite);
    }

    [Fact]
    public void Every_kind_has_its_words_and_its_picture()
    {
        using var player = new SlotPlayer();
        var looks = Core.Instance.resourceManager.GraphicData!.DailyQuestData!;
        foreach (var (kind, language) in Enum.GetValues<QuestType>().SelectMany(kind => new[] { (kind, "EN"), (kind, "RU") }))
        {
            player.Game.Stage.Texts.Language = language;
            var text = QuestTexts.Get(new Daily_quest { type = kind, localization_key = $" {kind}", param1 = 2, param2 = 1 });
            // A text that still shows its key or a brace was not translated or not filled in. The
            // picture must differ from the default one, so a new QuestType needs both.
            Assert.False(string.IsNullOrWhiteSpace(text) || text.Contains("daily_quest", StringComparison.Ordinal) || text.Contains('{'), $"{kind}: {text}");
            Assert.NotSame(looks.defIcon, looks.GetQuestIcon((int)kind));
        }

        // 48 stands for a kind that the game does not know: it gets no text and the default
        // picture, and nothing is thrown.
        Assert.Null(QuestTexts.Get(new Daily_quest { type = (QuestType)48 }));
        Assert.Equal("Открой 1 подарок от друзей", QuestTexts.Get(new Daily_quest { type = QuestType.daily_quest_type_receive_gift, localization_key = "daily_quest_type_receive_gift", param1 = 1 }));
        Assert.Same(looks.defIcon, looks.GetQuestIcon(48));
    }

    [Fact]
    public void The_start_shows_them_until_all_five_are_claimed()
    {
        using var player = new SlotPlayer();
        var account = player.Account;
        // Each case gives the claimed quests, all quests and whether the popup is due. No quests
        // and five claimed of five say no, while six claimed of six still say yes.
        foreach (var (claimed, all, expected) in new[] { (0, 0, false), (0, 5, true), (4, 5, true), (5, 5, false), (6, 6, true) })
        {
            account.clearDailyQuest();
            for (var i = 0; i < all; i++)
            {
                account.addDailyQuest(new Dictionary<string, object?> { ["quest_id"] = (byte)(i + 1), ["amount"] = 0L, ["status"] = (byte)(i < claimed ? 6 : 0) });
            }

            // Both numbers stand on either side only so that a failure names the case.
            Assert.Equal((claimed, all, expected), (claimed, all, new DQEnabled().IsReady()));
        }
    }

    private static SlotPlayer WithQuests()
    {
        var player = new SlotPlayer();
        player.Rewrite(state => state["Level"] = 5);
        // Checked here, so that a change in the rules for level 5 fails at this point and not in
        // the tests that count on five rows.
        Assert.Equal(5, player.Account.GetDailyQuestCount());
        return player;
    }

    private static List<DailyQuestElement> Rows(SlotPlayer player) => player.Session.GetRootForPopups()!.GetAllInChildren<DailyQuestElement>();
}
