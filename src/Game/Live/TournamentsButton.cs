namespace Velmora.Game;

/// <summary>The running tournament's button on the slot screen.</summary>
public sealed class TournamentsButton : Behaviour
{
    public void Init(GameManager gameManager)
    {
    }

    public void StartTimer()
    {
    }

    /// <summary>A box of the tournament's progress, shown when the machine rests.</summary>
    public void SetGiftReward(TReward reward)
    {
    }
}
