namespace Velmora.GameData;

/// <summary>The capsule a reward is shown in.</summary>
public enum ERewardSubType
{
    Common = 0,
    Rare = 1,
    Epic = 2,
    Legendary = 3,
    Mythic = 4,
    Tembric = 5,
    None = 100,
}
