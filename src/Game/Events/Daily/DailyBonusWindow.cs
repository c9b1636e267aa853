using System.Globalization;
using Velmora.GameData;

namespace Velmora.Game;

/// <summary>
/// The magician's card table: one free card a day, and more for money. It decides once between the free and the paid table; after
/// each pick it is closed and opened anew.
/// </summary>
public sealed partial class DailyBonusWindow : Window, IBotPlayed
{
    private TutorialInteractingElement? _freeButtonFUE;
    private bool isClickedOnBackButton;
    private bool isStart;

    /// <summary>A card is on its way to be picked: leaving now would lose one that was paid for.</summary>
    private bool _isPicking;

    [FromTemplate] public DailyBonusFreePanel freePanel { get; set; } = null!;

    [FromTemplate] public DailyBonusPaidPanel paidPanel { get; set; } = null!;

    public Text? price { get; set; }

    /// <summary>The free table shows.</summary>
    public bool isFree { get; private set; }

    private DailyBonusPanel Panel => isFree ? freePanel : paidPanel;

    private WindowsManager? Windows => gameManager?.windowsManager;

    private static StoreOffer? PaidPick => GameManager.gameSettings?.store_offers.Find(offer => offer.location == StoreOfferLocation.DailyBonusButton);

    public GameManager? GetGM() => gameManager;

    public override void Init()
    {
        base.Init();
        Windows?.bottomMenu?.ShowBottomMenu(false);
        isFree = gameManager!.CheckFreeDailyBonus();
        (isFree ? paidPanel : (DailyBonusPanel)freePanel).Hide();
        Panel.Init(this);
        Panel.Show();
        Panel.HideBottomPanel(false);
        if (isFree)
        {
            gameManager.LastDailyBonusWasFree = true;
        }
        else
        {
            ShowPrice();
            paidPanel.StartTimer();
        }

        Panel.SetRewards();
        Net.Event.registerOut(Events.SERVER_ACCOUNT_PAYED_DAILY_BONUS, this, OnPayedClickSuccess);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DRAWREWARD, this, KeepGrant);
    }

    public override void OpenWindow()
    {
        base.OpenWindow();
        gameManager!.hudManager?.HideAll();
        Messages.Send(MsgName.HUD_BLOCK_INPUT, true, this);
        gameManager.rewardsManager?.DailyBonusIsOpen = true;
        if (isFree && !FUEManager.Instance.IsPlaying())
        {
            FUEManager.Instance.StartFUE(FUETypes.DailyBonus);
        }

        if (Windows?.currentState == WindowsManager.States.Slot)
        {
            Windows.slotsWindow?.CloseWindow();
        }

        StartRoutine(LayCards());
        if (!isFree && gameManager.LastDailyBonusWasFree)
        {
            gameManager.LastDailyBonusWasFree = false;
            ShowProfessorRockerAnimation();
        }
    }

    public override void CloseWindow()
    {
        var state = Windows?.currentState;
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        if (state == WindowsManager.States.Village)
        {
            gameManager!.hudManager?.ShowAll();
        }
        else
        {
            gameManager!.hudManager?.ShowTop(true);
            Window? page = state switch
            {
                WindowsManager.States.Bank => Windows?.store,
                WindowsManager.States.Collections => Windows?.collectionsWindow,
                WindowsManager.States.Slot => Windows?.slotsWindow,
                WindowsManager.States.Friends => Windows?.friendsWindow,
                _ => null,
            };
            page?.OpenWindow();
        }

        gameManager.rewardsManager?.DailyBonusIsOpen = false;
        base.CloseWindow();
        if (gameManager.cardToShare is not null)
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.DailyBonusSharePopup, true);
        }

        Windows?.bottomMenu?.ShowBottomMenu(true);
        Windows?.DestroyWindow(this);
    }

    /// <summary>Only the first press counts, and none while a tutorial plays: it still needs the cards.</summary>
    public void ClickOnBackButton()
    {
        if (!isClickedOnBackButton && !_isPicking && gameManager!.turns.May(Act.Leave))
        {
            isClickedOnBackButton = true;
            CloseWindow();
        }
    }

    public void ShuffleFree()
    {
        if (isClickedOnBackButton)
        {
            return;
        }

        _freeButtonFUE?.TapInTutorial();

        _isPicking = true;
        Shuffle(freePanel);
    }

    /// <summary>Buys a pick; the cards are shuffled when the server says that it was paid.</summary>
    public void ShufflePayed()
    {
        if (isClickedOnBackButton || PaidPick is not { } offer)
        {
            return;
        }

        _isPicking = true;
        if (Core.Instance.IAPController.GetItemByStoreKey(offer.key) is { } product)
        {
            Core.Instance.IAPController.BuyProductID(product);
        }
        else
        {
            Log.Error($"The store has no product \"{offer.key}\"; no card can be bought.");
            Messages.Send(MsgName.BUY_PRODUCT_ERROR);
        }
    }

    public void OnPayedClickSuccess()
    {
        // One paid for in an earlier session may be told while the free table shows; the server makes it good.
        if (!isFree)
        {
            Shuffle(paidPanel);
        }
    }

    public void PlayFreeSelectedCardAnimation(int id) => freePanel.PlaySelectedCardAnimation(id);

    public void PlayPaidSelectedCardAnimation(int id) => paidPanel.PlaySelectedCardAnimation(id);

    public void HideFreeBottomPanel(bool needHide) => freePanel.HideBottomPanel(needHide);

    public void HidePaidBottomPanel(bool needHide)
    {
        _isPicking &= needHide;
        paidPanel.HideBottomPanel(needHide);
    }

    /// <summary>A random step of a player who plays by himself: leave, or take the free card.</summary>
    public void BotAction()
    {
        if (isStart)
        {
            return;
        }

        isStart = true;
        if (isFree && gameManager!.CheckFreeDailyBonus() && Random.Shared.Next(2) == 0)
        {
            StartRoutine(PickByItself());
        }
        else
        {
            CloseWindow();
        }
    }

    private void Shuffle(DailyBonusPanel panel)
    {
        panel.PlayShuffleAnimations();
        panel.ShowTapOnCardText(true);
        Perform("action");
    }

    private void ShowPrice()
    {
        if (price is not null && PaidPick is { } offer && Core.Instance.IAPController.GetItemByStoreKey(offer.key) is { } product)
        {
            price.Value = product.PriceText;
        }
    }

    /// <summary>The cards have their places once the first frame is laid out.</summary>
    private IEnumerator<Wait> LayCards()
    {
        yield return Wait.NextFrame;
        Panel.GetPositions();
        Panel.CardsStartShowAnimation();
    }

    private IEnumerator<Wait> PickByItself()
    {
        ShuffleFree();
        yield return Wait.Seconds(3.1);
        if (gameManager!.CheckFreeDailyBonus())
        {
            freePanel.cardsList[Random.Shared.Next(freePanel.cardsList.Count)].OpenCard();
        }

        yield return Wait.Seconds(0.2);
        isStart = false;
        CloseWindow();
    }
}
