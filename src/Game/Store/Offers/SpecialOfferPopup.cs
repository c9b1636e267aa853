namespace Velmora.Game;

/// <summary>A special offer over the game: what is in it, what it costs, and the button that buys it.</summary>
public class SpecialOfferPopup : Popup, IBotPlayed
{
    [FromTemplate] private Text offerText = null!;
    [FromTemplate] private Text _realPriceText = null!;

    /// <summary>Coins, spins and capsules; a single one serves whichever the offer has.</summary>
    [FromTemplate] private List<Text> _itemAmountTexts = [];

    /// <summary>Pictures of the goods, three or none.</summary>
    public List<Picture> offerIcons { get; set; } = [];

    public ButtonGlowEffectController? buttonGlow { get; set; }

    /// <summary>The way to the next offer; shown while there is one.</summary>
    public SceneObject? nextButton { get; set; }

    public SpecialOffer? product_data { get; private set; }

    /// <summary>Of the offers that run, the one after this.</summary>
    private SpecialOffer? Next => GameManager.gameSettings?.GetCurrentChainOffers() is { Count: > 1 } offers
        && offers.FindIndex(offer => offer.key == product_data?.key) is >= 0 and var place
            ? offers[(place + 1) % offers.Count]
            : null;

    public override void Init()
    {
        Messages.Subscribe(MsgName.OFFER_BUYED_ACTION, this, OnOfferBuyed);
        base.Init();
    }

    public void SetOfferData(SpecialOffer offer)
    {
        product_data = offer;
        offerText.Value = $"{offer.info_panel}%";
        foreach (var (icon, picture) in offerIcons.Zip(offer.Pictures))
        {
            icon.Sprite = picture;
        }

        _realPriceText.Value = offer.Price;
        if (_itemAmountTexts is [var only])
        {
            only.Value = offer.ureward.spins > 0 ? offer.Spins : offer.Coins;
            return;
        }

        foreach (var (text, amount) in _itemAmountTexts.Zip(offer.Amounts))
        {
            text.Value = amount;
        }
    }

    public override void Open()
    {
        if (product_data is null)
        {
            Close();
            return;
        }

        nextButton?.SetActive(Next is not null);
        Open(() =>
        {
            if (gameManager?.turns.May(Act.Hint) == false)
            {
                Close();
            }
        });
        buttonGlow?.Show();
    }

    public virtual void CloseByClick() => Close();

    public void BotAction() => Close();

    public void ShowNext()
    {
        if (IsOpen && Next is { } next)
        {
            gameManager?.uiManager?.ShowSpecialOffer(next, autoOpen: false);
            Close();
        }
    }

    public virtual void ClickOnItem()
    {
        if (IsSeen)
        {
            Core.Instance.localStorage?.SaveBankAutoOpenTriggersForAnalytic(true, "offer", "mainscene");
            product_data?.Buy(PurchaseSource.MainScene);
        }
    }

    /// <summary>A purchase that came to nothing leaves the offer open.</summary>
    protected virtual void OnOfferBuyed(bool isSucces)
    {
        if (isSucces && IsOpen)
        {
            Close();
        }
    }
}
