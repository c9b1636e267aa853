namespace Velmora.Game;

/// <summary>Which tutorial is due.</summary>
public sealed class FUESettings
{
    public bool CantPlayNextTutorial { get; set; }

    /// <summary>The reels freeze while a step talks.</summary>
    public bool NeedToPauseSlot { get; set; }

    /// <summary>The next spin ends with <see cref="specialTypeForSpin"/>.</summary>
    public bool needSpecialSpinType { get; set; }

    public ESlot specialTypeForSpin { get; set; }

    /// <summary>The next spin brings <see cref="specialCoinsValueForSpin"/> coins.</summary>
    public bool needSpecialCoinsValueForSpin { get; set; }

    public int specialCoinsValueForSpin { get; set; }

    /// <summary>The primary tutorial is over.</summary>
    public bool GiftPopupIsShowed() => GameManager.account?.isFueCompleted(Account.GiftOutOfSpins) == true;

    /// <summary>There are no steps to play yet, so the player counts as having played them.</summary>
    public void PlayPrimaryFUE()
    {
        if (!GiftPopupIsShowed())
        {
            GameManager.account?.fueComplete(Account.GiftOutOfSpins);
        }
    }

    public void StartCollectionsTutorial()
    {
    }

    public void StartFuelbarTutorial()
    {
    }

    public void CheckCollectionsTutorialByCards(bool fromCollectionsWindow, bool needWait)
    {
    }

    /// <summary>How far the player has come, until the tutorial is over.</summary>
    public void SendFUEAnalytics(int stepID, string step)
    {
    }
}
