/*
 * Sells 1 to 10 potions of one kind from within the helpers' window, without the store's panels.
 * SetData comes before Show, since Show takes the potion's name from the id stored there. Buy goes
 * straight to the account when the coins suffice and otherwise leads to the potions page of the
 * store, as GoToStore does on request. Each way out passes through Hide.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Sells potions where they are needed: in the helpers' window.</summary>
public sealed class BuyPotionPopup : Behaviour
{
    private const int Most = 10;

    private Text? potionName;
    private Text? potionCounter;
    private Text? price;
    private Picture? Icon;

    /// <summary>By the potion's kind.</summary>
    private List<Sprite> iconSprites = [];

    [FromTemplate] private CanvasGroup group = null!;
    private WindowsManager? _windowsManager;
    private StoreOffer? product_data;
    private int id;
    private int potionCount = 1;

    public int PotionCount
    {
        get => potionCount;
        set
        {
            potionCount = value;
            Set(potionCounter, value.ToString(CultureInfo.InvariantCulture));
            // Without an offer the price is left blank rather than shown as 0.
            Set(price, product_data is null ? "" : Total.ToString("n0", CultureInfo.CurrentCulture));
        }
    }

    /// <summary>
    /// Cost of all chosen potions, used both for the price shown and for the check in Buy.
    /// </summary>
    private ulong Total => (product_data?.price ?? 0) * (ulong)PotionCount;

    private HelpersWindow? Window => Object.GetInParents<HelpersWindow>();

    public void SetData(int potion, StoreOffer offer, WindowsManager windowsManager)
    {
        (id, product_data, _windowsManager) = (potion, offer, windowsManager);
        if (Icon is not null)
        {
            // The potion's number is the index of its picture; a number outside the list keeps the
            // present one.
            Icon.Sprite = iconSprites.ElementAtOrDefault(potion) ?? Icon.Sprite;
        }

        // Goes through the setter after the offer is stored, so counter and price both show one
        // potion of the new offer.
        PotionCount = 1;
    }

    public void Show()
    {
        Set(potionName, Stage.Texts.Get(PotionTexts.NameKey(id)));
        group.Show(true);
        AudioController.Instance?.PlayOneShot("open_UI_sfx");
        Object.Get<Animator>()?.SetTrigger("open_trigger");
    }

    public void Hide()
    {
        // Only input stops here; the closing look is left to the animator. The offer is kept,
        // which lets Buy read it after hiding.
        group.TakesInput = false;
        Object.Get<Animator>()?.SetTrigger("close_trigger");
    }

    public void Plus() => PotionCount = Math.Min(PotionCount + 1, Most);

    public void Minus() => PotionCount = Math.Max(PotionCount - 1, 1);

    public void Buy()
    {
        Hide();
        if (product_data is not { } offer)
        {
            return;
        }

        // Having exactly the total is enough: at 500 coins each, three potions need 1,500, so
        // 1,499 leads to the store and 1,500 buys.
        if (GameManager.account!.coins < Total)
        {
            LeaveForStore(isAuto: true);
        }
        else
        {
            GameManager.account.buyStoreOffer(offer.key, "", PotionCount, 0, 1);
        }
    }

    public void GoToStore()
    {
        Hide();
        LeaveForStore(isAuto: false);
    }

    public void HideWithoutBuy()
    {
        // Only leaving without a purchase or a visit to the store tries to start the back button's
        // hint.
        Window?.helpersController.TryStartBackButtonHint();
        Hide();
    }

    private static void Set(Text? text, string value)
    {
        if (text is not null)
        {
            text.Value = value;
        }
    }

    private void LeaveForStore(bool isAuto)
    {
        // The helpers' window is left first, then the store's tab is opened, and only then is its
        // potions page chosen.
        Window?.GoToStore();
        _windowsManager?.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: false);
        _windowsManager?.store?.ClickOnTabButton(StorePageTypes.POTIONS_PAGE);
        Core.Instance.localStorage?.SaveBankAutoOpenTriggersForAnalytic(isAuto, "potion", "helper");
        // Takes the opposite flag to the call above: true when the player asked for the store,
        // false when missing coins led there.
        GameManager.account?.analyticsBankOpen(!isAuto, "mainscene", "helper");
    }
}
