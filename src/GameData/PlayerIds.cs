namespace Velmora.GameData;

public static class PlayerIds
{
    /// <summary>Ids below belong to the islanders, who live by rules of their own.</summary>
    public const ulong First = 361;
}
