namespace Velmora.Game;

/// <summary>Names of windows that the tutorial uses.</summary>
public enum WindowTypes
{
    SlotMachineWindow = 0,
    HelpersWindow = 1,
    DailyBonusWindow = 2,
    CollectionsWindow = 3,
    MenuWindow = 4,
    AttackWindow = 5,
    Default = 6,
    FriendsWindow = 7,
}
