using System.Text.Json;

namespace Velmora.Services;

/// <summary>The forms that the players' data has had. A new one gets a number here, and a step from the one before.</summary>
public sealed class PlayerStates : IPlayerStates
{
    // A list that is null would stop the player at every login.
    private static readonly JsonSerializerOptions Strict = new() { RespectNullableAnnotations = true };

    public int Form => 1;

    public string Carry(string state, int form)
    {
        Read(state);
        return state;
    }

    internal static PlayerData Read(string state) =>
        JsonSerializer.Deserialize<PlayerData>(state, Strict) ?? throw new JsonException("The state is empty.");
}
