/*
 * Checks the requests as a whole: that none breaks the server or the saved state, that waiting
 * screens get an answer, and that cheats stay shut outside the debug panel. The list of requests
 * and their argument types come from AccountInterface, so a newly declared method is tested
 * without a change here. Value turns one number into an argument of whatever type a method
 * declares.
 */
using Velmora.GameData;

namespace Velmora.Services.Tests;

public class RequestTests
{
    public static TheoryData<string> AllRequests => [.. AccountInterface.BaseMethods.Select(method => method.Name)];

    [Theory]
    [MemberData(nameof(AllRequests))]
    public void Any_request_with_any_numbers_is_survived(string method)
    {
        var game = new TestGame();
        var client = game.Login();
        // The limits of int and long are cut down by the casts in Value: long.MaxValue reaches an
        // Int32 argument as -1 and a UInt8 argument as 255.
        foreach (var number in new long[] { 0, 1, -1, 3, int.MaxValue, int.MinValue, long.MaxValue, long.MinValue })
        {
            client.Ask(method, [.. AccountInterface.FindBaseMethod(method)!.Arguments.Select(argument => Value(argument.Type, number))]);
        }

        // An answered ping shows that the client is still served after the worst arguments.
        Assert.Contains("onPing", client.Ask("ping").Pushed);

        // Nor has it left anything that the next login could not bring.
        game.Restart();
        client.Login();
        Assert.Contains("onReqOnClientEnabled", client.Ask("reqOnClientEnabled").Pushed);
    }

    /// <summary>
    /// A row names a request, the notice its screen waits for, and the arguments. Many rows ask for
    /// what a new player cannot have, such as a bet of 99 spins, because a refusal without a notice
    /// would leave the screen waiting.
    /// </summary>
    [Theory]
    [InlineData("reqOnClientEnabled", "onReqOnClientEnabled")]
    [InlineData("reqServerTime", "server_time")]
    [InlineData("reqSpinButton", "onReqSpinButton", 99, 0, 0, 0, -1, 0)]
    [InlineData("reqChangeAttackEnemyFromDBID", "setAttackEnemy", 123456)]
    [InlineData("reqAttackEnemyFromDBID", "onReqAttackEnemyFromDBID", 10, 0, 29)]
    [InlineData("reqRaidTimeLordFromDBID", "onReqRaidTimeLordFromDBID", 10, 0, 1)]
    [InlineData("reqRaidTimeLordFromDBIDFUE", "onReqRaidTimeLordFromDBID", 10, 0, 1)]
    [InlineData("reqBuildingUp", "onReqBuildingUp", 4, 0)]
    [InlineData("reqExtraBuildingUp", "onReqExtraBuildingUp")]
    [InlineData("reqLevelUp", "onReqLevelUp")]
    [InlineData("reqChangeWorld", "onReqChangeWorld", 2)]
    [InlineData("reqChangeViewWorld", "onReqChangeViewWorld", 1, 1, 0)]
    [InlineData("reqEmptyCollectionFromDBID", "onReqEmptyCollectionFromDBID", 10)]
    [InlineData("setHelper", "helper_current", 1)]
    [InlineData("fueComplete", "fue_mask_complete", 0)]
    [InlineData("friendInviteAccept", "onReqFriendInviteAccept", 99999)]
    [InlineData("reqLiderBoard", "onReqGlobalLiderBoard", 1)]
    [InlineData("reqTournamentBoard", "onReqTournamentBoard")]
    [InlineData("reqUseDailyQuest", "initializeDailyQuest", 77, 2)]
    [InlineData("reqUseDailyQuestMainProgress", "initializeDailyQuest")]
    [InlineData("reqQxConnect", "drawReward")]
    [InlineData("reqVideoViewCompleted", "drawReward", 77, 1)]
    [InlineData("reqCollectionComplete", "initializeColletion", 0)]
    [InlineData("reqPuzzleComplete", "worlds", 0)]
    [InlineData("reqWorldComplete", "worlds")]
    [InlineData("reqMissingResourcesReward", "missing_resources_reward_last_time", 5)]
    [InlineData("reqUseTournamentReward", "t_id", 1, 1)]
    public void Screens_that_wait_get_their_answer_even_when_it_is_no(string method, string answer, params object[] args) =>
        Assert.Contains(answer, new TestGame().Login().Ask(method, args).Pushed);

    [Fact]
    public void The_clocks_difference_is_never_answered() =>
        Assert.Empty(new TestGame().Login().Ask("reqSetServerDifTime", 5).Pushed);

    [Fact]
    public void A_login_brings_every_property_and_the_lists_before_the_screens_open()
    {
        var game = new TestGame();
        var client = game.Login();
        // Compares order as well as content: a login pushes the properties exactly as
        // AccountInterface lists them, and nothing else.
        Assert.Equal(AccountInterface.Properties.Select(property => property.Name), client.Pushed);
        Assert.Equal(-1, client["view_world_id"]);
        Assert.True(client["dbid"] > 360);

        client.Ask("reqOnClientEnabled");
        // This answer has to be the last one, so that the lists are there when the screens open.
        Assert.Equal("onReqOnClientEnabled", client.Pushed[^1]);
        Assert.Contains("setTimeLord", client.Pushed);
        Assert.Contains("initializeColletion", client.Pushed);
        Assert.DoesNotContain("changeHelperStatus", client.Pushed);
    }

    [Fact]
    public void Cheats_are_for_the_debug_panel_only()
    {
        var game = new TestGame(allowsCheats: false);
        var client = game.Login();
        // Asked and saved before the state is noted, so that changes made by opening the game are
        // not blamed on the cheats.
        client.Ask("reqOnClientEnabled");
        game.Save();
        var before = game.State();
        // cheatsSetBalance is left out because it has an effect without the debug panel too; the
        // spin tests use it with cheats forbidden.
        var cheats = AccountInterface.BaseMethods
            .Where(method => (method.Name.StartsWith("cheat", StringComparison.Ordinal) && method.Name != "cheatsSetBalance") || method.Name is "getTimeLordFromDBID" or "reqClusterInfo")
            .ToList();
        Assert.All(cheats, method => Assert.Empty(client.Ask(method.Name, [.. method.Arguments.Select(argument => Value(argument.Type, 1))]).Pushed));
        // One log entry is expected for each refused cheat, so nothing may have been logged before
        // them.
        Assert.Equal(cheats.Count, game.Log.Count);
        game.Save();
        // The states are compared as text because JSON nodes compare by reference.
        Assert.Equal(before.ToJsonString(), game.State().ToJsonString());
    }

    /// <summary>
    /// Builds an argument of the wanted type, going down into lists and records. Even numbers
    /// become NaN for floating types, negative ones a text of 3000 letters, and 0 an empty list.
    /// Numbers, texts and lists share no common type here, so each arm is boxed in its own, which
    /// the wire type relies on.
    /// </summary>
    private static object Value(WireType type, long number) => type.Kind switch
    {
        WireKind.UInt8 => (byte)number,
        WireKind.UInt16 => (ushort)number,
        WireKind.UInt32 => (uint)number,
        WireKind.UInt64 => (ulong)number,
        WireKind.Int8 => (sbyte)number,
        WireKind.Int16 => (short)number,
        WireKind.Int32 => (int)number,
        WireKind.Int64 => number,
        WireKind.Float or WireKind.Double => number % 2 == 0 ? double.NaN : number,
        WireKind.Bool => number > 0,
        WireKind.Unicode => number < 0 ? new string('x', 3000) : "\n",
        WireKind.Array => number == 0 ? [] : new[] { Value(type.Item!, number), Value(type.Item!, 1) },
        _ => type.Fields.ToDictionary(field => field.Name, field => Value(field.Type, number)),
    };
}
