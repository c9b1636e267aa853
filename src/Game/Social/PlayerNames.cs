namespace Velmora.Game;

public static class PlayerNames
{
    /// <summary>A player's name as this player reads it.</summary>
    public static string Player(this Texts texts, string name) =>
        FirstName.NumberIn(name) is { } number ? texts.Format("Common.Islander", "UI", number) : name;
}
