namespace Velmora.Game;

internal static class PotionTexts
{
    /// <summary>Key of a potion's name.</summary>
    /// <param name="kind">The <see cref="PotionType"/>; one that the game does not know is called common.</param>
    public static string NameKey(int kind) => (PotionType)kind switch
    {
        PotionType.epic => "StorePackages.Potion_Epic",
        PotionType.rare => "StorePackages.Potion_Rare",
        _ => "StorePackages.Potion_Common",
    };

    /// <summary>Key of the name as it follows a number.</summary>
    public static string CountedKey(int kind) => (PotionType)kind switch
    {
        PotionType.epic => "Common.EpicPotion",
        PotionType.rare => "Common.RarePotion",
        _ => "Common.CommonPotion",
    };
}
