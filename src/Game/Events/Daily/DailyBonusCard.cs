/*
 * Keeps one card's prize, its two faces and its tap. Init fills it from the settings and registers
 * it for the server's answer. A tap sends the request and lets the window play the selection; when
 * the answer names a card, Change copies that card's prize and face onto the tapped one and sets
 * IsAnswered, which the panel's Reveal routine waits for. Which statue was won is read separately,
 * from the window's Granted reward, when the card is shown.
 */
using System.Globalization;
using Velmora.GameData;

namespace Velmora.Game;

/// <summary>A card of the daily bonus. The tapped one takes the face and prize of the card that the server names.</summary>
public sealed partial class DailyBonusCard : Behaviour
{
    private SceneObject? paidEffectsGroup;
    [FromTemplate] private SceneObject topOpen = null!;
    [FromTemplate] private SceneObject bottomOpen = null!;
    [FromTemplate] private SceneObject topHidded = null!;
    [FromTemplate] private SceneObject bottomHidden = null!;
    [FromTemplate] private SceneObject _topOpenCommon = null!;
    [FromTemplate] private SceneObject _topOpenGold = null!;

    /// <summary>All that turns over.</summary>
    [FromTemplate] private SceneObject _body = null!;

    [FromTemplate] private Picture icon = null!;
    [FromTemplate] private Picture collectionImage = null!;
    [FromTemplate] private Text rewardNameText = null!;
    [FromTemplate] private SceneObject _collectionsNewImage = null!;
    [FromTemplate] private CanvasGroup _canvasGroup = null!;

    /// <summary>These two: common look, gold look.</summary>
    private List<Sprite> _coinsSprites = [];

    private List<Sprite> _spinsSprites = [];

    /// <summary>By the potion's kind.</summary>
    private List<Sprite> _potionSprites = [];

    [FromTemplate] private Sprite _statuesSprite = null!;

    private DailyBonusWindow _window = null!;
    private ERewardElementType _rewardType;
    private ulong _rewardAmount;
    private int _potionID;
    private int _packID;
    private int _elementID;
    private bool _cardIsNew;
    private int _cardCrownsCount;
    private bool _isFree = true;
    private bool isCollection;

    public int ID { get; private set; }

    public DailyBonusData card { get; private set; } = new();

    [FromTemplate] public Button button { get; set; } = null!;

    public bool isCanTap { get; set; }

    public bool isGold { get; private set; }

    /// <summary>The player chose this card.</summary>
    public bool isTouch { get; private set; }

    /// <summary>The card shows what the server said was won.</summary>
    public bool IsAnswered { get; private set; }

    public void Init(DailyBonusData data, bool isFree, DailyBonusWindow window)
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ONREQUSEDAILYBONUS, this, Change);
        (card, _isFree, _window, ID) = (data, isFree, window, data.id);
        // This has to come before SetPrize, which gets 0 for the common look or 1 for the gold one
        // as its index into the coin and spin sprites.
        isGold = DailyBonusPanel.IsGold(data);
        // Scale and alpha drop to 0, so the card stays unseen until PlayStartShowAnimation even
        // though it is turned face up below.
        ResetToDefault();
        SetPrize(data.ureward, isGold ? 1 : 0);
        button.AddListener(OpenCard);
        Show(true);
    }

    /// <summary>Face up or face down.</summary>
    public void Show(bool isOpen)
    {
        topOpen.SetActive(isOpen);
        bottomOpen.SetActive(isOpen);
        topHidded.SetActive(!isOpen);
        bottomHidden.SetActive(!isOpen);
        paidEffectsGroup?.SetActive(isOpen && isGold && !_isFree);
    }

    /// <summary>The tap.</summary>
    public void OpenCard()
    {
        // The panel sets isCanTap at the end of its shuffle, so taps during the gathering and
        // dealing do nothing.
        if (!isCanTap)
        {
            return;
        }

        Object.Get<TutorialInteractingElement>()?.TapInTutorial();

        // This is set before the request goes out, because Change drops the answer on a card that
        // is not marked.
        isTouch = true;
        // The request carries 0 for a free card and 1 for a bought one.
        GameManager.account?.reqUseDailyBonus(_window.isFree ? 0 : 1);
        DailyBonusPanel panel = _isFree ? _window.freePanel : _window.paidPanel;
        // The listeners go from the whole table, this card included, so a further tap cannot send
        // a second request.
        panel.cardsList.ForEach(other => other.button.RemoveAllListeners());
        if (_isFree)
        {
            _window.PlayFreeSelectedCardAnimation(ID);
        }
        else
        {
            _window.PlayPaidSelectedCardAnimation(ID);
        }
    }

    /// <summary>The server's answer reaches all cards; only the chosen one minds it.</summary>
    public void Change(int cardID)
    {
        if (!isTouch)
        {
            return;
        }

        if (_isFree)
        {
            Messages.Send(MsgName.REMOVE_INGAME_NOTIFICATION, NotificationType.DailyBonus);
        }

        DailyBonusPanel panel = _isFree ? _window.freePanel : _window.paidPanel;
        // The named card need not be the tapped one: if 3 is answered and 6 was tapped, card 6
        // shows the prize of card 3. For an unknown id IsAnswered stays false, and Reveal lays the
        // table anew when its wait runs out.
        if (panel.cardsList.Find(other => other.ID == cardID) is not { } won)
        {
            Log.Error($"The server says that card {cardID} was won, which is not on the table; no card is shown.");
            return;
        }

        // Only a gold win is kept for sharing; a common one clears the value.
        _window.GetGM()!.cardToShare = won.isGold ? won.card : null;
        TakeFaceOf(won);
        Show(true);
        // Set last, because Reveal goes on as soon as it sees this and then reads isGold and shows
        // the face.
        IsAnswered = true;
    }

    public ERewardElementType GetRewardType() => _rewardType;

    public ulong GetRewardAmount() => _rewardAmount;

    public int GetPotionID() => _potionID;

    /// <summary>
    /// Gives 0 when the graphic data is missing or holds no such statue.
    /// </summary>
    public int GetCardCrownsCount() =>
        Core.Instance.resourceManager.GraphicData?.CollectionsData?.Find(_packID, _elementID)?.starsCount ?? 0;

    public bool CheckCardIsNew() => GameManager.account?.IsNewStatue(_packID, _elementID) == true;

    public void SetPostionData(int potionID, long amount)
    {
        // A number outside PotionType changes nothing. A defined one is also the index into
        // _potionSprites, so that list must follow the enum's values.
        if (Enum.IsDefined((PotionType)potionID))
        {
            _potionID = potionID;
            Write(_potionSprites[potionID], amount, PotionTexts.CountedKey(potionID));
        }
    }

    /// <summary>When a reward holds several kinds, the later one is the prize.</summary>
    private void SetPrize(UReward reward, int look)
    {
        // The tests run from the highest rank to the lowest: statue, potion, spins, coins. A
        // reward with 50 coins and 2 spins shows the 2 spins. Coins need no test of their own and
        // take whatever is left.
        if (reward.statue_amount > 0)
        {
            (_rewardType, _rewardAmount, isCollection) = (ERewardElementType.collections_card, (ulong)reward.statue_amount, true);
            Write(_statuesSprite, reward.statue_amount, "Common.Statue");
        }
        else if (reward.potion_amount > 0)
        {
            (_rewardType, _rewardAmount) = (ERewardElementType.helpers_food, (ulong)reward.potion_amount);
            SetPostionData((int)reward.potion_type, reward.potion_amount);
        }
        else if (reward.spins > 0)
        {
            (_rewardType, _rewardAmount) = (ERewardElementType.spins, (ulong)reward.spins);
            Write(_spinsSprites[look], reward.spins, "Common.Spin");
        }
        else
        {
            (_rewardType, _rewardAmount) = (ERewardElementType.coins, reward.CoinsAmount);
            Write(_coinsSprites[look], (long)reward.CoinsAmount, "Common.Coins");
        }
    }

    private void Write(Sprite picture, long amount, string key)
    {
        icon.Sprite = picture;
        // The format "n0" groups digits by the player's culture and shows no decimals: 12500 reads
        // +12,500 in US English. The amount also goes to Counted, which picks the word after it.
        rewardNameText.Value = $"+{amount.ToString("n0", CultureInfo.CurrentCulture)} {Stage.Texts.Counted(key, amount)}";
        icon.Object.SetActive(true);
        collectionImage.Object.SetActive(false);
    }

    private void TakeFaceOf(DailyBonusCard won)
    {
        (_rewardType, _rewardAmount, _potionID, isGold, isCollection) = (won._rewardType, won._rewardAmount, won._potionID, won.isGold, won.isCollection);
        // Picture and text are copied ready-made, so nothing is worked out again from the reward.
        // ID and card stay those of the tapped card.
        icon.Sprite = won.icon.Sprite;
        rewardNameText.Value = won.rewardNameText.Value;
        _topOpenCommon.SetActive(!isGold);
        _topOpenGold.SetActive(isGold);
        // Whether a statue is new cannot be told before ShowStatue has its ids, so the flag and
        // the mark stay off until then.
        _cardIsNew = false;
        _collectionsNewImage.SetActive(false);
    }

    /// <summary>Only the grant says which statue it is; it may come after the answer.</summary>
    private void ShowStatue()
    {
        // Without a granted statue, or without graphic data for it, the card keeps the general
        // statue picture and text copied from the won card, and no crowns fly.
        if (_window.Granted?.elements.Find(element => element.type == ERewardElementType.collections_card) is not { } statue
            || Core.Instance.resourceManager.GraphicData?.CollectionsData?.Find(statue.id1, statue.id2) is not { } look)
        {
            return;
        }

        (_packID, _elementID) = (statue.id1, statue.id2);
        collectionImage.Sprite = look.cardSprite;
        collectionImage.Object.SetActive(true);
        icon.Object.SetActive(false);
        // A single statue is called by its own name; for several the counted text stays.
        if (_rewardAmount == 1)
        {
            rewardNameText.Value = Stage.Texts.Get(look.CardName, "Collections");
        }

        // Both lookups use _packID and _elementID, so these are set beforehand.
        _cardIsNew = CheckCardIsNew();
        _cardCrownsCount = GetCardCrownsCount();
        _collectionsNewImage.SetActive(_cardIsNew);
    }
}
