/*
 * Shows the coins and spins of a gift and requests them on a press of the button. SetData stores
 * the gift and fills pictures and amounts, Open shows only the slots that hold something, and
 * Claim sends one request and closes. The push flag selects the title, the coin amount shown and
 * the kind of request: push gifts go without an id, links with their event id.
 */
namespace Velmora.Game;

/// <summary>A gift for coming back, or of a reward link.</summary>
public sealed class WelcomeBackPopup : Popup
{
    /// <summary>
    /// Both index Pictures as well as the four template lists, so all of them must keep this order.
    /// </summary>
    private const int Coins = 0;
    private const int Spins = 1;

    private static readonly string[] Pictures = ["XXLarge-Package", "Small-Spins-Packet"];

    /// <summary>All by kind: coins, spins.</summary>
    [FromTemplate] private List<SceneObject> slots = null!;
    [FromTemplate] private List<Picture> rewards = null!;
    [FromTemplate] private List<Text> amounts = null!;
    [FromTemplate] private List<SceneObject> rays = null!;
    [FromTemplate] private Text _title = null!;
    [FromTemplate] private Text _words = null!;

    private UReward? _reward;
    private bool _isPushGift;
    private int _eventID;
    private bool isClicked;

    public bool IsPushGift => _isPushGift;

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        if (data is WelcomeBackPopupData given)
        {
            (_reward, _isPushGift, _eventID) = (given.reward, given.isPushGift, given.eventID);
            SetRewards();
            if (!_isPushGift)
            {
                // Who follows a link may never have been away.
                _title.Value = Stage.Texts.Get("WelcomeBackPopup.LinkTitle");
                _words.Value = Stage.Texts.Get("WelcomeBackPopup.LinkText");
            }
        }
    }

    public override void Open()
    {
        isClicked = false;
        base.Open();
        // A link counts as used once the popup opens, not when the gift is claimed.
        if (!_isPushGift)
        {
            gameManager?.rewardLinksManager?.CountAsUsed();
        }

        // A null reward matches neither pattern, so both slots are hidden.
        Show(Coins, _reward is { coins: not 0 });
        Show(Spins, _reward is { spins: > 0 });
    }

    public void Claim()
    {
        // The flag keeps a second press from sending another request while the popup closes.
        if (isClicked || !IsSeen)
        {
            return;
        }

        isClicked = true;
        if (_isPushGift)
        {
            GameManager.account?.usePushGifts();
        }
        else
        {
            GameManager.account?.reqEventRewardLink(_eventID);
        }

        Close();
    }

    private void Show(int kind, bool isGiven)
    {
        slots[kind].SetActive(isGiven);
        rays[kind].SetActive(isGiven);
    }

    private void SetRewards()
    {
        if (_reward is null)
        {
            Log.Error("UReward is null!!!!!!!!");
            return;
        }

        // Links promise their coins as they stand in the settings.
        SetReward(Coins, _isPushGift ? _reward.CoinsAmount : _reward.coins);
        // Clamped before the cast, since a negative number would turn into a huge unsigned one.
        SetReward(Spins, (ulong)Math.Max(0, _reward.spins));
    }

    private void SetReward(int kind, ulong amount)
    {
        var icons = gameManager?.windowsManager?.store?.GetOfferIcons() ?? [];
        // Icons are matched by the end of their names; without a match or a store the present
        // picture stays.
        rewards[kind].Sprite = icons.FirstOrDefault(icon => icon.Name.EndsWith(Pictures[kind], StringComparison.Ordinal)) ?? rewards[kind].Sprite;
        amounts[kind].Value = EventTexts.Amount(amount);
    }
}
