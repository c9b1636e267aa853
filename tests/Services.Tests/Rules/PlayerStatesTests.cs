/*
 * Checks PlayerStates.Carry, which takes a saved state and the number of its form and returns it
 * in the current form. One test wants unusable states refused with an exception, the other wants
 * an old save carried over with all its values. The second compares bare values, not their names
 * or places, so fields may move between forms.
 */
using System.Text.Json.Nodes;

namespace Velmora.Services.Tests;

public class PlayerStatesTests
{
    /// <summary>Valid JSON, each of them, that would fail at a login or later; the last good copy has to step in.</summary>
    [Fact]
    public void What_the_rules_cannot_play_with_is_not_read()
    {
        var game = new TestGame();
        game.Login();
        var states = new PlayerStates();
        var good = game.State().ToJsonString();
        // A state already in the current form has to come back as the very same text.
        Assert.Equal(good, states.Carry(good, states.Form));

        // The entries fail in different ways: no record at all, missing or null parts, a null
        // inside a list, text for a number, and a text cut 20 characters short that no longer
        // parses.
        string[] bad = ["null", "{}", "[]", With("Friends", null), With("Friends", new JsonObject { ["List"] = new JsonArray { null } }), With("Coins", "many"), good[..^20]];
        foreach (var state in bad)
        {
            Assert.ThrowsAny<Exception>(() => states.Carry(state, states.Form));
        }

        string With(string name, JsonNode? value)
        {
            var state = game.State();
            state[name] = value;
            return state.ToJsonString();
        }
    }

    /// <summary>
    /// The number picks the kept save, here player.1.json; a further form needs a row and a save of
    /// its own.
    /// </summary>
    [Theory]
    [InlineData(1)]
    public void Nothing_of_an_older_player_is_lost(int form)
    {
        var old = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Kept", $"player.{form}.json"));
        var game = new TestGame();
        game.Login();
        game.Rewrite(data =>
        {
            // Whatever is not taken over keeps the value of a new player, and shows.
            var carried = JsonNode.Parse(new PlayerStates().Carry(old, form))!.AsObject();
            foreach (var (name, value) in carried.ToArray())
            {
                data[name] = value!.DeepClone();
            }
        });
        // Opening the player and logging out sends the carried state through the rules before it
        // is saved and compared.
        game.Rules.Open(GameSetup.FirstPlayerId).Logout();
        game.Save();

        // Chance begins anew for those whose chance could be worked out.
        var (before, after) = (JsonNode.Parse(old)!.AsObject(), game.State().AsObject());
        Assert.True(before.Remove("Chance", out var guessed) && after.Remove("Chance", out var secret) && !JsonNode.DeepEquals(guessed, secret));
        // Each old value takes one equal value out of the list, so duplicates count: two fives
        // need two fives. What remains is new and may only be 0 or false.
        var kept = Values(after).ToList();
        Assert.All(Values(before), value => Assert.True(kept.Remove(value), $"{value} is gone"));
        Assert.All(kept, value => Assert.True(value is "0" or "false", $"{value} is new"));
        Assert.Equal("Käpt'n Möwe", game.Login().Properties["name"]);
    }

    /// <summary>
    /// Flattens a state to the JSON text of its leaves and drops field names. Keys that begin with
    /// a digit are data and count as values: {"Wins":{"7":true}} gives true and "7".
    /// </summary>
    private static IEnumerable<string> Values(JsonNode? node) => node switch
    {
        JsonObject record => record.SelectMany(entry => Values(entry.Value).Concat(char.IsDigit(entry.Key[0]) ? [entry.Key] : [])),
        JsonArray list => list.SelectMany(Values),
        _ => [node?.ToJsonString() ?? "null"],
    };
}
