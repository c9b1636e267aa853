namespace Velmora.Game;

/// <summary>Whom the player would rather strike: a friend's id, or 0 to leave it to the server.</summary>
public sealed partial class GameSettings
{
    public ulong GetAttackEnemy() => 0;

    public ulong GetTimeLord() => 0;
}
