namespace Velmora.Game;

/// <summary>What a press of a popup's element leads to.</summary>
public enum PopupActions
{
    Upgrade = 0,

    /// <summary>The player lacks the coins: the HUD, which leads to more, is his again.</summary>
    UpgradeWithNoCoins = 1,
    UpgradeExtra = 2,
    InviteByCode = 3,
    InviteByFB = 4,
    CompleteLocation = 5,
    Close = 6,
}
