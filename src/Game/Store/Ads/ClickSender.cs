namespace Velmora.Game;

/// <summary>Who asked for a video; the values are those of <see cref="PlacementType"/>.</summary>
public enum ClickSender
{
    Location = 0,
    ExtraSpin = 1,
    TravelBack = 2,
    ExitFromShop = 3,
    Helper = 4,
    OutOfCoins = 5,
    DailyQuest = 6,
}
