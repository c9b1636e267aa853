/*
 * Plays friendships between two or three clients in one TestGame, which keeps the clock, the links
 * and the stored players. One client asks, the test looks at what was pushed to the other, and
 * Pass moves the time on to where a waiting period ends. A client's own Ask starts its list of
 * calls anew, while pushes that others cause pile up until Forget, so tests forget before the step
 * they measure. The helpers Ask and Field unpack the boxed answers.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

/// <summary>Players who ask each other, agree, give and part.</summary>
public class FriendTests
{
    private const ulong First = GameSetup.FirstPlayerId;

    /// <summary>
    /// Gifts and cards have to wait 86,400 seconds, one day. The test framework builds the class
    /// anew for every case, so no two cases share this game.
    /// </summary>
    private readonly TestGame _game = new(settings => (settings.fl_send_gift_time_delay, settings.fl_send_card_time_delay) = (86400, 86400));

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_becomes_a_friend_unasked(bool isWelcome)
    {
        var (one, two) = (_game.Login(), _game.Login(First + 1));
        two.Forget();
        Assert.Equal(0, Ask(one, two));
        // The second request must not bring a second letter; the Assert.Single below counts the
        // letters of both.
        Ask(one, two);
        Assert.DoesNotContain("addFriend", one.Pushed);
        var letter = Assert.Single(two.Calls, call => call.Method == "addEvent").Args[0];
        Assert.Equal((byte)EEventType.friend_list_invite, Field(letter, "event_type"));

        one.Forget();
        two.Ask("reqUseEvent", Field(letter, "event_id"), isWelcome);
        Assert.Equal(isWelcome ? ["addFriend", "delEvent"] : ["delEvent"], two.Pushed.Distinct());
        Assert.Equal(isWelcome, one.Pushed.Contains("addFriend"));
        // Code 3 says that the two are friends already, code 4 that the request comes too soon
        // after a refusal.
        Assert.Equal(isWelcome ? 3 : 4, Ask(one, two));

        // Who was turned down may try again the next day; who has turned him down, at any time.
        Assert.Equal(isWelcome ? 3 : 0, Ask(two, one));
        _game.Pass(TimeSpan.FromDays(1));
        // The sum lets one line serve both cases: friends get 3 + 0, and who was turned down gets
        // 0 + 3, which means that his new request is taken.
        Assert.Equal(3, Ask(one, two) + (isWelcome ? 0 : 3));
    }

    [Fact]
    public void A_code_of_nobody_or_of_oneself_is_wrong()
    {
        var client = _game.Login();
        // Code 5 stands for nobody and for oneself alike. The unchecked cast lets -1 through as
        // the highest ulong instead of throwing.
        Assert.All(new[] { client["dbid"], 0, -1, 8, 9, 99_999 }, id => Assert.Equal((byte)5, client.Ask("friendInviteAccept", unchecked((ulong)id)).Called("onReqFriendInviteAccept")[0]));
    }

    [Fact]
    public void A_full_list_takes_nobody_and_the_invitation_waits()
    {
        _game.Login();
        // Rewrite changes the stored player, so he has to log in once before it to exist and once
        // after it to play with the new list.
        _game.Rewrite(data =>
        {
            var friends = data["Friends"]!["List"]!.AsArray();
            friends.Clear();
            for (var i = 0; i < 100; i++)
            {
                friends.Add(System.Text.Json.JsonSerializer.SerializeToNode(new { DbId = 1000 + i }));
            }
        });
        var (full, other) = (_game.Login(), _game.Login(First + 1));
        // Code 1 says that the asker's own list is full, code 2 that the other one has no room.
        Assert.Equal((1, 2), (Ask(full, other), Ask(other, full)));
        other.Ask("reqSendInviteDBID", new[] { full["dbid"] });
        Assert.DoesNotContain("addEvent", full.Pushed);
    }

    [Fact]
    public void Who_parts_takes_unopened_gifts_along_and_comes_back_a_day_later()
    {
        // The level gained here lets the gift arrive at once; an account that has not played can
        // only promise one.
        var (one, two) = (_game.Login().Ask("cheatsLevelUp"), _game.Login(First + 1));
        one.Befriend(two).Ask("reqSendGift", two["dbid"]);
        two.Forget();
        one.Ask("reqRemoveFriend", two["dbid"]);
        // The unopened gift has to go first, then the friend.
        Assert.Equal(["delEvent", "removeFriend"], two.Pushed);
        Assert.Equal((4, 4), (Ask(one, two), Ask(two, one)));

        _game.Pass(TimeSpan.FromDays(1));
        one.Befriend(two);
        two.Forget();
        // Parting and meeting again does not reset the day's gift: of two sent in a row, one
        // arrives.
        one.Ask("reqSendGift", two["dbid"]).Ask("reqSendGift", two["dbid"]);
        Assert.Single(two.Calls, call => call.Method == "addEvent");
    }

    [Fact]
    public void Who_was_sent_away_does_not_come_back_by_the_link_he_still_has()
    {
        var (inviter, guest) = (_game.Login(), _game.Login(First + 1));
        // The pair names the inviter first and the guest second. With it the guest's request makes
        // the two friends without a word from the inviter.
        _game.Links.Followed.Add((First, First + 1));
        Assert.Equal(0, Ask(guest, inviter));
        Assert.Contains("addFriend", inviter.Pushed);
        inviter.Ask("reqRemoveFriend", First + 1);
        _game.Pass(TimeSpan.FromDays(2));
        inviter.Forget();
        // The link is still on record, yet after the parting the same request brings a letter to
        // answer, not a friend.
        Assert.Equal(0, Ask(guest, inviter));
        Assert.Equal(["addEvent"], inviter.Pushed);
    }

    [Fact]
    public void A_gift_is_sent_once_a_day_and_opened_in_the_order_the_rows_need()
    {
        var (one, two) = (_game.Login().Ask("cheatsLevelUp"), _game.Login(First + 1));
        one.Befriend(two);
        var gifts = 0;
        for (var hour = 0; hour < 72; hour++)
        {
            two.Forget();
            // The same friend stands twice in the list and must still get one gift.
            one.Ask("reqSendGifts", new[] { two["dbid"], two["dbid"] });
            gifts += two.Calls.Count(call => call.Method == "addEvent" && call.Args[0] is IReadOnlyDictionary<string, object> entry && (ulong)entry["user_dbid"] == First);
            // The steps fall 50 ms short of an hour, so step 24 comes 1.2 seconds before a full
            // day. Whether the wait ends at step 24 or 25, three gifts fit into the 72 steps.
            _game.Pass(TimeSpan.FromHours(1) - TimeSpan.FromMilliseconds(50));
        }

        Assert.Equal(3, gifts);
        var gift = ((List<object>)two.Properties["el"]).Count; // Pushed at the login only.
        Assert.Equal(0, gift);
        two.Login();
        var entry = ((List<object>)two.Properties["el"]).Find(entry => (ulong)Field(entry, "user_dbid") == First)!;
        two.Ask("reqUseEvent", Field(entry, "event_id"), true);
        Assert.Equal(["updateFriend", "delEvent", "setCoins"], two.Pushed.Take(3));
        Assert.Contains("drawReward", two.Pushed);
        // A letter that was opened already is only taken away again; no coins and no reward
        // follow.
        Assert.Equal(["delEvent"], two.Ask("reqUseEvent", Field(entry, "event_id"), true).Pushed);
    }

    [Fact]
    public void Statues_are_given_all_or_none_and_never_the_last_one()
    {
        _game.Login();
        // Sets the level to 1 and gives three copies of statue 0 and nine of statue 1.
        _game.Rewrite(data => (data["Level"], data["Statues"]!["Packs"]![0]!["Counts"]![0], data["Statues"]!["Packs"]![0]!["Counts"]![1]) = (1, 3, 9));
        var (one, two, three) = (_game.Login(), _game.Login(First + 1), _game.Login(First + 2));
        one.Befriend(two).Befriend(three);
        ulong[] both = [First + 1, First + 2];
        Dictionary<string, object> Statue(int id) => new() { ["pack_id"] = 0, ["id"] = id };

        // One copy goes to each of the two friends, which leaves 3 - 2 = 1 of statue 0. The same
        // request again would need two, so it is refused whole.
        Assert.Equal(["updateFriend", "updateFriend", "available_statues_count"], one.Ask("reqSendGiftStatueToUsers", both, Statue(0)).Pushed.Take(3));
        Assert.Equal("initializeColletion", one.Pushed[^1]);
        Assert.Equal(3, one["available_statues_count"]);

        // The last one, one too many for the day, a stranger among them, and one that may not be given.
        Assert.Empty(one.Ask("reqSendGiftStatueToUsers", both, Statue(0)).Pushed);
        Assert.Empty(one.Ask("reqSendGiftStatues", First + 1, new[] { Statue(1), Statue(1), Statue(1) }).Pushed);
        Assert.Empty(one.Ask("reqSendGiftStatueToUsers", new[] { First + 1, 99UL }, Statue(1)).Pushed);
        Assert.Empty(one.Ask("reqSendGiftStatues", First + 1, new[] { Statue(11) }).Pushed);
        // Two more for this friend pass where three did not, although the counter read 3 before
        // either request.
        Assert.NotEmpty(one.Ask("reqSendGiftStatues", First + 1, new[] { Statue(1), Statue(1) }).Pushed);

        var letter = two.Record("addEvent");
        var statues = (List<object>)two.Ask("reqUseEvent", letter["event_id"], true).Record("drawReward")["elements"];
        Assert.Equal((sbyte)ERewardElementType.collections_card, Field(Assert.Single(statues), "type"));
    }

    [Fact]
    public void An_account_made_for_its_presents_brings_none_until_it_has_played()
    {
        var (owner, throwaway) = (_game.Login(), _game.Login(First + 1));
        throwaway.Befriend(owner);
        owner.Forget();
        for (var day = 0; day < 3; day++)
        {
            // Three gifts on three days make one promise, not three letters.
            throwaway.Ask("reqSendGift", First);
            _game.Pass(TimeSpan.FromDays(1));
        }

        // The owner knows that one will come, and cannot have it before.
        var promise = Assert.Single(owner.Calls, IsFromThrowaway).Args[0];
        // An amount of -1 marks the promise; opening it rewards nothing.
        Assert.Equal(-1L, Field(promise, "amount"));
        Assert.False(owner.Ask("reqUseEvent", Field(promise, "event_id"), true).IsRewarded);
        throwaway.Ask("cheatsLevelUp");
        // The promise is withdrawn by its own id and a real gift takes its place, so the owner
        // never holds both.
        Assert.Equal(Field(promise, "event_id"), owner.Called("delEvent")[0]);
        var gift = Assert.Single(owner.Calls, IsFromThrowaway).Args[0];
        Assert.True(owner.Ask("reqUseEvent", Field(gift, "event_id"), true).IsRewarded);

        static bool IsFromThrowaway((string Method, object[] Args) call) => call.Method == "addEvent" && (ulong)Field(call.Args[0], "user_dbid") == First + 1;
    }

    [Fact]
    public void Who_brings_somebody_is_thanked_once_the_newcomer_has_really_played()
    {
        var (inviter, guest) = (_game.Login(), _game.Login(First + 1));
        _game.Login(First + 2);
        inviter.Forget();
        // No followed link joins these two, so registering and levelling up earn the inviter
        // nothing.
        guest.Ask("reqRefferalOwnerRegistration", First).Ask("cheatsLevelUp");
        Assert.Empty(inviter.Pushed);

        // His link is his invitation: nobody need agree any more.
        guest = _game.Login(First + 2);
        _game.Links.Followed.Add((First, First + 2));
        // The first registration counts; naming another owner afterwards changes nothing.
        guest.Ask("reqRefferalOwnerRegistration", First).Ask("reqRefferalOwnerRegistration", First + 1).Ask("friendInviteAccept", First);
        Assert.Equal(["addFriend"], inviter.Pushed);
        // Two levels and a repeated registration still bring a single letter of thanks.
        guest.Ask("cheatsLevelUp").Ask("cheatsLevelUp").Ask("reqRefferalOwnerRegistration", First);
        var thanks = Assert.Single(inviter.Calls, call => call.Method == "addEvent").Args[0];
        Assert.Equal((byte)EEventType.refferal_gift, Field(thanks, "event_type"));
        Assert.True(inviter.Ask("reqUseEvent", Field(thanks, "event_id"), true).IsRewarded);
        Assert.False(inviter.Ask("reqUseEvent", Field(thanks, "event_id"), true).IsRewarded);
    }

    [Fact]
    public void Nobody_lives_on_accounts_of_his_own()
    {
        var game = new TestGame();
        var owner = game.Login();
        for (var i = 1ul; i <= 40; i++)
        {
            var account = game.Login(First + i);
            game.Links.Followed.Add((First, First + i));
            account.Ask("reqRefferalOwnerRegistration", First).Ask("friendInviteAccept", First).Ask("cheatsLevelUp").Ask("reqSendGift", First);
        }

        // Promises carry -1 and drop out by the amount, so only letters with something in them are
        // counted.
        var types = owner.Calls.Where(call => call.Method == "addEvent" && (long)Field(call.Args[0], "amount") > 0).CountBy(call => (EEventType)(byte)Field(call.Args[0], "event_type")).ToDictionary();
        // Of forty accounts that all send and all register, twenty gifts and five thanks get
        // through.
        Assert.Equal((20, 5), (types[EEventType.gift], types[EEventType.refferal_gift]));

        // The others' thanks come a week later, when they reach another island.
        owner.Forget();
        game.Pass(TimeSpan.FromDays(8));
        game.Login(First + 40).Ask("cheatsLevelUp");
        Assert.Contains(owner.Calls, call => call.Method == "addEvent" && (byte)Field(call.Args[0], "event_type") == (byte)EEventType.refferal_gift);
    }

    /// <summary>
    /// The answer is a boxed byte, which must be unboxed as a byte before it widens to int; a
    /// direct cast to int would throw.
    /// </summary>
    private static int Ask(TestClient one, TestClient other) => (byte)one.Ask("friendInviteAccept", other["dbid"]).Called("onReqFriendInviteAccept")[0];

    private static object Field(object record, string name) => ((IReadOnlyDictionary<string, object>)record)[name];
}
