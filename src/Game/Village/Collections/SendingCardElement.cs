/*
 * Shows one spare statue and passes its tick on to the SendStatuesPopup that made it. Init has to
 * come first, since clicks use the parent's selectedCards and avaliableCount.
 */
namespace Velmora.Game;

/// <summary>A statue that can be ticked for sending.</summary>
public sealed class SendingCardElement : Behaviour
{
    private SendStatuesPopup _parent = null!;
    private Account.TCollectionStatue _card = null!;

    [FromTemplate] private Text amount = null!;
    [FromTemplate] private Picture statue = null!;
    [FromTemplate] private SceneObject checkMark = null!;

    /// <summary>The friend does not have it.</summary>
    [FromTemplate] private SceneObject wishList = null!;
    [FromTemplate] private Picture _outline = null!;

    /// <summary>By rarity.</summary>
    [FromTemplate] private List<Sprite> _outlineSprites = null!;

    public bool isCheck { get; private set; }

    public void Init(Account.TCollectionStatue card, SendStatuesPopup parent, bool isMissing)
    {
        (_card, _parent) = (card, parent);
        statue.Sprite = Core.Instance.resourceManager.GraphicData?.CollectionsData?.Find(card.pack_id, card.id)?.cardSprite;
        amount.Value = $"{card.amount}";
        wishList.SetActive(isMissing);
        // The type's number is the index, so the list needs a sprite for each type in that order.
        _outline.Sprite = _outlineSprites[(int)card.type];
    }

    public void OnClickCard()
    {
        // Only ticking is refused at 0; unticking stays possible and gives one back, so the player
        // can change his choice.
        if (!isCheck && _parent.avaliableCount <= 0)
        {
            Shake();
            return;
        }

        isCheck = !isCheck;
        checkMark.SetActive(isCheck);
        if (isCheck)
        {
            // The list changes before the count, whose setter reads the list to decide whether the
            // button is usable.
            _parent.selectedCards.Add(_card);
            _parent.avaliableCount--;
        }
        else
        {
            _parent.selectedCards.Remove(_card);
            _parent.avaliableCount++;
        }
    }

    public void Shake()
    {
        // Finishes a shake still running, so that the new one starts from the resting rotation.
        Tween.Complete(Object);
        Tween.PunchRotation(Object, 5, 0.3f);
    }
}
