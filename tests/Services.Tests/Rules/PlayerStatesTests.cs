using System.Text.Json.Nodes;

namespace Velmora.Services.Tests;

public class PlayerStatesTests
{
    /// <summary>Valid JSON, each of them, that would fail at a login or later; the last good copy has to step in.</summary>
    [Fact]
    public void WhatTheRulesCannotPlayWithIsNotRead()
    {
        var game = new TestGame();
        game.Login();
        var states = new PlayerStates();
        var good = game.State().ToJsonString();
        Assert.Equal(good, states.Carry(good, states.Form));

        string[] bad = ["null", "{}", "[]", With("Friends", null), With("Friends", new JsonArray { null }), With("Coins", "many"), good[..^20]];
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
}
