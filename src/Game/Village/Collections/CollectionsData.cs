namespace Velmora.Game;

/// <summary>Looks of the statues, by pack and by place in the pack.</summary>
public sealed class CollectionsData
{
    public List<Pack> packs { get; set; } = [];

    public Card? Find(int pack, int card) => packs.ElementAtOrDefault(pack)?.cardSprites.ElementAtOrDefault(card);

    /// <summary>A pack's name for the player.</summary>
    public static string NameOfPack(int pack) =>
        Core.Instance.resourceManager.GraphicData?.CollectionsData?.packs.ElementAtOrDefault(pack) is { } look
            ? Core.Instance.Stage.Texts.Get(look.PackName, "Collections")
            : "";

    /// <summary>For whoever edits the data; the game takes it as it is.</summary>
    public void Sort() => packs.ForEach(pack => pack.cardSprites = [.. pack.cardSprites.OrderBy(card => card.starsCount)]);

    public sealed class Pack
    {
        /// <summary>Key in the sheet "Collections".</summary>
        public string PackName { get; set; } = "";

        public Sprite? packUnlockedImage { get; set; }

        public List<Card> cardSprites { get; set; } = [];
    }

    public sealed class Card
    {
        /// <summary>Key in the sheet "Collections".</summary>
        public string CardName { get; set; } = "";

        /// <summary>Crowns the statue is worth: its rarity and one.</summary>
        public int starsCount { get; set; }

        public Sprite? cardSprite { get; set; }
    }
}
