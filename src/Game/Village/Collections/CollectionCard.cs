/*
 * Draws one statue of a pack and asks for its details on a tap. Init stores the statue that most
 * of the properties read through to, so it has to run before they are used. The amount owned
 * decides between the full look and the tinted silhouette with a question mark. A tap goes up to
 * the enclosing PuzzlesAndStatuePacksView, which picks the panel to open.
 */
using SkiaSharp;

namespace Velmora.Game;

/// <summary>One statue of the open pack.</summary>
public sealed class CollectionCard : Behaviour, ICollectionItem<Account.TCollectionStatue>
{
    /// <summary>What the player does not have yet.</summary>
    public static readonly SKColor Missing = new(0xFF4A3378);

    [FromTemplate] private SceneObject questionMark = null!;
    [FromTemplate] private SceneObject counter = null!;
    [FromTemplate] private Text amount = null!;
    [FromTemplate] private Text _name = null!;
    [FromTemplate] private Picture icon = null!;
    [FromTemplate] private Picture _frame = null!;
    [FromTemplate] private SceneObject newLabel = null!;

    /// <summary>By rarity.</summary>
    [FromTemplate] private List<Sprite> _frames = null!;

    [FromTemplate] private TutorialInteractingElement _tutorialElement = null!;
    private Account.TCollectionStatue _statue = new();

    public int packId => _statue.pack_id;

    public int id => _statue.id;

    public long cardsAmount => _statue.amount;

    public bool isGiftable => _statue.giftable;

    public Account.ECollectionCard cardType => _statue.type;

    public string cardName { get; private set; } = "";

    public Sprite? Look => icon.Sprite;

    /// <summary>
    /// The rarity's number is the index, so the list needs a frame for each rarity in enum order.
    /// </summary>
    public Sprite Frame => _frames[(int)cardType];

    public void Init(Account.TCollectionStatue statue, CollectionsWindow window)
    {
        _statue = statue;
        // Pack and statue ids serve as positions in the look data; without a match the name is
        // empty and the sprite null.
        var look = Core.Instance.resourceManager.GraphicData?.CollectionsData?.Find(packId, id);
        cardName = look is null ? "" : Stage.Texts.Get(look.CardName, "Collections");
        _name.Value = cardName;
        icon.Sprite = look?.cardSprite;
        icon.Silhouette = cardsAmount == 0;
        icon.Color = cardsAmount == 0 ? Missing : SKColors.White;
        _frame.Sprite = Frame;
        _frame.Color = cardsAmount == 0 ? new SKColor(0xFF9A8CC8) : SKColors.White;
        questionMark.SetActive(cardsAmount == 0);
        // A single copy shows no counter; from two on the number appears.
        counter.SetActive(cardsAmount > 1);
        amount.Value = $"{cardsAmount}";
        // The label depends on the window's list at this moment, so a later Init hides it once the
        // entry is removed.
        newLabel.SetActive(window.newCards.Exists(card => card.pack_id == packId && card.id == id));
    }

    /// <summary>The statues of a locked pack can only be looked at.</summary>
    public void OnClickCard()
    {
        if (GameManager.account!.collections.Find(pack => pack.id == packId) is { is_unlock: true } && TutorialInteractingElement.Lets(_tutorialElement))
        {
            Object.GetInParents<PuzzlesAndStatuePacksView>()!.OpenCardInfo(this);
        }
    }
}
