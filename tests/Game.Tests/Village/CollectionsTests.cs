/*
 * Checks the collections page: the packs of statues, the reward for a full one, the puzzle pieces
 * and the limit on gifts to friends. Each test gets a logged-in game from GameSessionTests, puts
 * statues or puzzles straight into the client's account, opens the page through the windows
 * manager and reads the objects on it. The helpers at the end open the page, press Back and find a
 * pack by its id.
 */
using Velmora.Engine;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>The page of statues and puzzles, as the player meets it.</summary>
public sealed class CollectionsTests : IDisposable
{
    private readonly GameDriver _game = GameSessionTests.Open();
    private readonly GameManager _session;

    /// <summary>
    /// Field initializers run before the constructor body, so the game is already open when its
    /// session is asked for.
    /// </summary>
    public CollectionsTests() => _session = GameSessionTests.Session(_game);

    private static Account Account => GameManager.account!;

    private CollectionsWindow Window => _session.windowsManager!.collectionsWindow!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_pack_counts_up_from_what_was_seen_and_tells_each_news_once()
    {
        Shelves.Fill(Account, (_, statue) => statue < 5 ? 1 : 0, unlocked: 2);
        // Here the five statues count as seen. The two added next are the difference that the
        // label has to count up when the pack is opened.
        Window.SetPackCardsAmount(0);
        Shelves.Fill(Account, (_, statue) => statue < 7 ? statue + 1 : 0, unlocked: 2);
        Game.Net.Event.fireOut(Events.SERVER_ACCOUNT_NEWCARDSLIST, [new Account.TNewCards(0, 6), new Account.TNewCards(0, 6)]);
        Open();
        // The event named statue 6 of pack 0 twice, and only one entry may come of it.
        Assert.Single(Window.newCards);
        Pack(0).OnClick();
        // The label starts at the old number and reaches 7 in the 1.2 s that follow. On the second
        // visit below it shows 7 at once, and the mark for news is gone.
        Assert.Equal("5/12", _game.Read("PackProgress/Label"));
        Assert.True(Shown(6, "New"));
        _game.Seconds(1.2);
        Assert.Equal("7/12", _game.Read("PackProgress/Label"));
        // Statues 0 to 6 are owned, with one copy of the first and seven of the last. So 7 has the
        // question mark, 6 has not, and 0 shows no number of copies.
        Assert.Equal((true, false, false), (Shown(7, "Question"), Shown(6, "Question"), Shown(0, "Copies")));

        // Escape closes the statue, then the pack, and only then leaves the page.
        Window.Object.GetAllInChildren<CollectionCard>()[6].OnClickCard();
        _game.Seconds(0.5);
        Assert.True(_game.IsShown("SendCard/Panel/CloseButton"));
        Escape();
        Assert.True(_game.IsShown("PackHead/Back"));
        Escape();
        Assert.False(_game.IsShown("PackHead/Back"));
        Pack(0).OnClick();
        Assert.Equal("7/12", _game.Read("PackProgress/Label"));
        Assert.False(Shown(6, "New"));

        // Looks for the card by id and not by its place in the list, and reads the part's own
        // active flag.
        bool Shown(int statue, string part) => Window.Object.GetAllInChildren<CollectionCard>().First(card => card.id == statue).Object.Find(part)!.IsActive;
    }

    [Theory]
    [InlineData(12, 1, "Claim")]
    [InlineData(12, 0, "")]
    [InlineData(11, 1, "RewardText")]
    public void A_full_open_pack_can_be_claimed(int owned, int unlocked, string shown)
    {
        // All twelve statues in an unlocked pack offer Claim, in a locked one nothing, and eleven
        // show only the text of the reward.
        Shelves.Fill(Account, (_, statue) => statue < owned ? 1 : 0, unlocked);
        Open();
        Pack(0).OnClick();
        _game.Seconds(0.3);
        // Joins the names of all the parts that are visible, so one too many fails as well: Claim
        // and Share together would read "Claim Share". A part may lie on the board or in its
        // reward section, hence the two paths.
        Assert.Equal(shown, string.Join(' ', new[] { "Claim", "Share", "RewardText" }.Where(part => _game.IsShown($"PackHead/Board/{part}") || _game.IsShown($"PackHead/Board/Reward/{part}"))));
        if (shown == "Claim")
        {
            _game.Tap("PackHead/Board/Reward/Claim").Seconds(0.3);
            Assert.True(_game.IsShown("PackHead/Board/Share"));
        }
    }

    [Fact]
    public void A_piece_won_on_a_visit_finds_its_place_and_leads_on()
    {
        // The coins pay for the upgrade bought further down.
        Account.cheatsSetCoins(10_000_000);
        Account.cheatsLevelUp();
        // Levelling up opens the map by itself. The visit is asked for only after that journey is
        // over, so that the two do not mix.
        _game.WaitUntil(() => _session.mapWindow!.IsOpen, "the map open").WaitUntil(() => !_session.mapWindow!.IsOpen, "the map left", 20).Seconds(2);
        Account.reqChangeViewWorld(0, 0, 0);
        _game.WaitUntil(() => !Account.isCurrentLocation(), "on a visit").Seconds(3);
        _session.windowsManager!.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: true);
        _game.Seconds(1);

        // What a new location greets the player with, and what it asks of him later.
        _session.uiManager!.DestroyPopup(GameUIEnum.NewHelperPopup);

        // Back at an island whose wonder is missing, he is led to it, also when that of his own stands.
        Account.worlds[0] = Account.worlds[0] with { puzzles = [1] };
        _game.WaitFor("LocationReturnReminderPopup").Seconds(1).Tap("LocationReturnReminderPopup/UpgradeNow").WaitFor("VillageShopPopup").Seconds(1).Tap("VillageShopPopup/Buy");
        _game.WaitUntil(() => _session.windowsManager.currentState == WindowsManager.States.Collections, "the puzzles before the player", 10).Seconds(1.2);
        // The list now holds just 0, the piece won here; the 1 put in by hand is gone.
        Assert.Equal([0], Account.worlds[0].puzzles);
        // The button must not be there at once, but only after the piece has been shown. The flag
        // for that animation must be down at the end, or it would be due again.
        Assert.False(_game.IsShown("CollectionsWindow/Next"));
        _game.WaitFor("CollectionsWindow/Next", 3).Seconds(0.5);
        _game.Tap("CollectionsWindow/Next").WaitFor("CompletePopup/Next", 5).Seconds(1);
        Assert.Equal(WindowsManager.States.Village, _session.windowsManager.currentState);
        Assert.False(Window.isNeedAnim);
    }

    [Fact]
    public void A_friend_gets_no_more_statues_than_both_limits_allow()
    {
        Open();
        var settings = GameManager.gameSettings!;
        (settings.fl_send_card_amount_per_time, settings.fl_send_card_time_delay) = (5, 1000);
        var now = Account.getServerTime();
        foreach (var (sent, ago, allowed) in new (ushort, ulong, int)[] { (3, 10, 2), (3, 5000, 5), (9, 10, 0) })
        {
            // The second limit is the player's own stock, so the expected number is the smaller of
            // the two.
            Assert.Equal(Math.Min(allowed, Account.available_statues_count), SendStatuesPopup.Allowance(new Account.TFriend { last_send_card_time = now - ago, send_card_amount_per_time = sent }));
        }
    }

    /// <summary>
    /// The position runs from 1 for the first of five worlds down towards 0 for the last. It is not
    /// a plain division, which would give 0.5 for world 2 and 0 for world 4.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(2, 0.540)]
    [InlineData(4, 0.049)]
    public void The_list_of_puzzles_opens_at_the_present_world(int world, float position) =>
        Assert.Equal(position, PuzzlesAndStatuePacksView.GetCurrentPuzzleScrollPosition(world, 5), 0.001f);

    /// <summary>
    /// The page opens even if a greeting popup is still in the way, which would otherwise make the
    /// tests depend on what the game has to say.
    /// </summary>
    private void Open()
    {
        _session.windowsManager!.OpenTabByType(WindowsManager.States.Collections, ignorePopupOpened: true);
        _game.Seconds(0.5);
    }

    private void Escape()
    {
        _game.Stage.PressBack();
        _game.Seconds(0.5);
    }

    private CollectionPackCard Pack(int id) => Window.Object.GetAllInChildren<CollectionPackCard>().First(card => card.packID == id);
}
