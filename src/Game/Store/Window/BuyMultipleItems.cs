/*
 * Lets the player choose between 1 and 10 pieces of one offer and pays for them together. Show
 * stores the store and the offer, puts a preview into the panel and resets the amount. Plus and
 * Minus go through Amount, whose setter keeps the counter, the total and the two button pictures
 * in step. Buy hands offer and amount to the store, and Hide forgets the offer.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Asks how many of a potion or capsule the player buys.</summary>
public sealed class BuyMultipleItems : StorePanel
{
    private const int Most = 10;

    [FromTemplate] private SceneObject root = null!;
    [FromTemplate] private Text counter = null!;

    /// <summary>What all of them cost.</summary>
    [FromTemplate] private Text total = null!;

    [FromTemplate] private Template _packItemPreviewPrefab = null!;
    [FromTemplate] private Picture _plusButton = null!;
    [FromTemplate] private Picture _minusButton = null!;
    [FromTemplate] private Sprite _plusActiveSprite = null!;
    [FromTemplate] private Sprite _minusActiveSprite = null!;
    [FromTemplate] private Sprite _inactiveButtonSprite = null!;

    private StorePopup _storePopup = null!;
    private StoreOffer? _productData;
    private int _amount;

    public int Amount
    {
        get => _amount;
        set
        {
            // Stored before the texts are written, because Total multiplies by this field.
            _amount = value;
            counter.Value = value.ToString(CultureInfo.InvariantCulture);
            total.Value = Total.ToString("n0", CultureInfo.CurrentCulture);
            _minusButton.Sprite = value > 1 ? _minusActiveSprite : _inactiveButtonSprite;
            _plusButton.Sprite = value < Most ? _plusActiveSprite : _inactiveButtonSprite;
        }
    }

    /// <summary>
    /// Price times amount: 1,500 coins and an amount of 3 give 4,500. It is 0 while no offer is
    /// set.
    /// </summary>
    private ulong Total => (_productData?.price ?? 0) * (ulong)_amount;

    public void Show(StorePopup store, StoreOffer offer, StorePack pack)
    {
        (_storePopup, _productData) = (store, offer);
        var preview = _packItemPreviewPrefab.Instantiate<PackItemPreview>(root);
        preview.Init(offer, pack.ID);
        // Hands the preview to the panel, which destroys the one from an earlier showing and later
        // this one.
        SetItem(preview.Object);
        // Must follow the storing of the offer, as the setter writes the total from its price.
        Amount = 1;
        Open();
    }

    /// <summary>
    /// At 10 the amount stays 10, so a tap on the greyed button changes nothing; Minus stops at 1
    /// likewise.
    /// </summary>
    public void Plus() => Amount = Math.Min(Amount + 1, Most);

    public void Minus() => Amount = Math.Max(Amount - 1, 1);

    public void Buy()
    {
        // Checks the cost of all pieces, not of one.
        if (_productData is { } offer && !_storePopup.OfferMissingCoins(Total))
        {
            _storePopup.BuyForCoins(offer, Amount);
        }

        Hide();
    }

    public override void Hide()
    {
        base.Hide();
        _productData = null;
    }
}
