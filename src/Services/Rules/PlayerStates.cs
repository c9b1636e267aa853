using System.Text;
using System.Text.Json;

namespace Velmora.Services;

/// <summary>The forms that the players' data has had. A new one gets a number here, and a step from the one before.</summary>
public sealed class PlayerStates : IPlayerStates
{
    private static readonly JsonSerializerOptions Strict = new() { RespectNullableAnnotations = true };

    public int Form => 1;

    public string Carry(string state, int form)
    {
        Read(state);
        return state;
    }

    /// <summary>Anything that is null where the rules take something for granted would stop the player at every login.</summary>
    internal static PlayerData Read(string state)
    {
        RefuseHoles(state);
        return JsonSerializer.Deserialize<PlayerData>(state, Strict) is { DbId: > 0 } data ? data : throw new JsonException("It holds no player.");
    }

    /// <summary>The serializer checks properties, but not what is in lists.</summary>
    private static void RefuseHoles(string state)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(state));
        var last = JsonTokenType.None;
        while (reader.Read())
        {
            if (reader.TokenType == JsonTokenType.Null && last != JsonTokenType.PropertyName)
            {
                throw new JsonException($"There is nothing at {reader.TokenStartIndex}.");
            }

            last = reader.TokenType;
        }
    }
}
