namespace Velmora.Game;

/// <summary>Shows whom the next raid will rob.</summary>
public sealed class TimeLordBar : Behaviour
{
    public void SetTimeLord(Account.TEnemy enemy)
    {
    }

    public void SetCoins(string coins)
    {
    }
}
