/*
 * Fills a card with one offer's percentage, pictures, price and amounts, and sells that offer on a
 * click. Init calls ChangeOffer for the contents and then starts the countdown, if the card has a
 * place for it. ChangeOffer writes the price and amounts at once or, when animation is on, in step
 * with the buy button shrinking and growing. product_data holds the offer that the delayed steps
 * and the purchase use.
 */
namespace Velmora.Game;

/// <summary>A special offer's card in the store.</summary>
public class SpecialOfferItem : Behaviour
{
    private const float AmountsDelay = 0.3f;

    [FromTemplate] private Text offerText = null!;
    [FromTemplate] private Text _realPriceText = null!;
    [FromTemplate] private SceneObject _buyButtonTransform = null!;
    [FromTemplate] private CanvasGroup _canvasGroup = null!;

    /// <summary>Three pictures of the goods.</summary>
    [FromTemplate] private List<Picture> offerIcons = [];

    /// <summary>Coins, spins and capsules.</summary>
    [FromTemplate] private List<Text> _itemAmountTexts = [];

    private GameManager? _gameManager;
    private Routine? timerRout;

    /// <summary>Holds the countdown.</summary>
    public SceneObject? TimerGO { get; set; }

    public Text? timerText { get; set; }

    /// <summary>The price and the amounts come flying when the card is filled.</summary>
    public bool _needAnimateElements { get; set; }

    public float _flyingElementsTime { get; set; } = 0.3f;

    public SpecialOffer? product_data { get; private set; }

    /// <summary>The countdown shows when fewer seconds are left.</summary>
    protected virtual int ShownBelow => int.MaxValue;

    public void Init(GameManager gameManager, SpecialOffer offer)
    {
        _gameManager = gameManager;
        ChangeOffer(offer);
        timerRout?.Stop();
        // Hidden until the countdown first reports: for an offer that is already over it reports
        // nothing, and the timer stays hidden.
        TimerGO?.SetActive(false);

        // The last regular offer stays for good.
        if (TimerGO is not null && offer.priority != 1)
        {
            // The card does nothing of its own when the time ends, hence the empty callback.
            timerRout = StartRoutine(OfferCountdown.Run(offer, ShowTime, static () => { }));
        }
    }

    public void ChangeOffer(SpecialOffer offer)
    {
        product_data = offer;
        offerText.Value = $"{offer.info_panel}%";
        // Zip stops at the shorter list, so a card with fewer icons simply leaves out the
        // remaining pictures.
        foreach (var (icon, picture) in offerIcons.Zip(offer.Pictures))
        {
            icon.Sprite = picture;
        }

        if (!_needAnimateElements)
        {
            _realPriceText.Value = offer.Price;
            ShowAmounts();
            return;
        }

        // An earlier animation of the button must not run on against the new one.
        Tween.Kill(_buyButtonTransform);
        Tween.Scale(_buyButtonTransform, 0, _flyingElementsTime).Ease(Ease.InBack).OnComplete(() =>
        {
            // The price changes while the button is scaled to zero, so the player does not see the
            // text jump.
            _realPriceText.Value = offer.Price;
            Tween.Scale(_buyButtonTransform, 1, _flyingElementsTime).Delay(0.5f).Ease(Ease.OutBack);
        });
        // With the default time the amounts change after 0.3 + 0.3 = 0.6 seconds, shortly before
        // the button starts to grow at about 0.3 + 0.5 = 0.8.
        After(_flyingElementsTime + AmountsDelay, ShowAmounts);
    }

    public void Show(bool needShow) => _canvasGroup.Show(needShow);

    public void ClickOnItem()
    {
        _gameManager?.hudManager?.SetStoreLastBuyingClick(_buyButtonTransform);
        product_data?.Buy(PurchaseSource.Bank);
    }

    private void ShowAmounts()
    {
        // Reads product_data when it runs, so a delayed call shows the offer set last.
        foreach (var (text, amount) in _itemAmountTexts.Zip(product_data!.Amounts))
        {
            text.Value = amount;
        }
    }

    private void ShowTime(int left)
    {
        // The limit itself still counts as shown. The default limit is the largest int, to which
        // the countdown caps its value, so the timer shows at every report unless a subclass
        // lowers it.
        TimerGO?.SetActive(left <= ShownBelow);
        timerText?.Value = EventTexts.TimeLeft(left);
    }
}
