/*
 * Decides what the popup says about its reward and what happens when the player leaves it.
 * ShowReason runs when the popup opens and picks the label by the reward's type.
 * ClickOnContinueButton switches on the same type: it either opens the next capsule of a store
 * purchase in this popup or calls Finish, which shows the coins and closes. Both work on _reward,
 * and _rewards holds the capsules still waiting.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>What the reward is for, and where it leads.</summary>
public sealed partial class RewardPopup
{
    private const string FirstFuelBarKey = "FirstFuelBar";

    private const int FlyingCoins = 5;

    /// <summary>The button that takes the contents.</summary>
    public void ClickOnContinueButton()
    {
        // The tap does nothing without a reward or while the popup is not open.
        if (_reward is not { } reward || !IsOpen)
        {
            return;
        }

        gameManager?.hudManager?.stars?.SetStars(0, (int)(GameManager.account?.stars ?? 0));
        switch (reward.type)
        {
            // If the location is not fully built, the reward falls through to the default case and
            // only finishes.
            case SettingRewardType.location_complete when GameManager.account is { IsLocationBuilt: true }:
                Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.CompleteLocationPopup, false);
                Finish();
                break;
            // The popup is closed first, then the map takes input again, and only then may the end
            // of content be announced.
            case SettingRewardType.world_complete:
                Finish();
                gameManager?.mapWindow?.ActivateInputBlocker(false);
                CheckEndOfContent();
                break;
            // The same popup is used again for the next capsule. The return skips clearing the new
            // cards and the close action, so both wait for the last one: with two rewards waiting,
            // three capsules are opened and the action runs once, after the third. When the list
            // is empty the default case finishes as usual.
            case SettingRewardType.store when _rewards.Count > 0:
                Close(null);
                _reward = _rewards[0];
                _rewards.RemoveAt(0);
                // The old capsule, cards and tap flags must be gone before Open brings the next
                // capsule.
                ResetToDefValues();
                RewardCoins.Count(gameManager);
                Open();
                return;
            case SettingRewardType.fuel_bar_end:
                CheckRateUs();
                Finish();
                break;
            default:
                Finish();
                break;
        }

        GameManager.account?.newCards.Clear();
        CloseAction?.Invoke();
    }

    /// <summary>
    /// Shows the won coins and closes the popup. The flying coins need both a coin element and a
    /// root for popups, while the counting below does not depend on the root.
    /// </summary>
    private void Finish()
    {
        var hasCoins = _reward!.elements.Exists(element => element.type == ERewardElementType.coins);
        if (hasCoins && gameManager?.GetRootForPopups() is { } root)
        {
            gameManager.hudManager?.coins?.AddToAhead(true);
            gameManager.hudManager?.hudAnimations?.FlyingCoin(
                Core.Instance.resourceManager.PrefabsData?.coinsPopupRewardPrefab, root, FlyingCoins, new Vector2(1, 0), fromEnergybar: true, needToChangeOrder: true);
        }

        // What follows may bring coins that have yet to be shown.
        if (hasCoins || CloseAction is null)
        {
            // A reward without coins that has a close action leaves waiting coins uncounted here,
            // for whatever the action opens.
            RewardCoins.Count(gameManager);
        }

        Close();
    }

    private void ShowReason(TReward reward)
    {
        // The popup may be showing its second capsule, so the labels of the one before are hidden
        // first. A type without a case leaves them hidden.
        _textPanel.SetActive(false);
        _capsuleRewardPanel.SetActive(false);
        _capsuleNameText.Object.SetActive(false);
        switch (reward.type)
        {
            case SettingRewardType.from_gift or SettingRewardType.from_gift_statues:
                SetReason("RewardPopup.FriendGift");
                GameManager.account?.analyticsGifts(Account.GiftType.Capsule_Received);
                break;
            case SettingRewardType.puzzle_complete:
                SetReason("RewardPopup.Puzzle");
                break;
            case SettingRewardType.statues_pack_complete:
                SetReason("RewardPopup.Statues");
                break;
            // A location that is not yet built misses this case and is caught by the last one,
            // which names the capsule instead of the place.
            case SettingRewardType.location_complete when GameManager.account is { IsLocationBuilt: true }:
                SetPlace(LocationKey());
                break;
            case SettingRewardType.world_complete:
                // World ids count from zero and text keys from one, so id 0 reads "World1.Name".
                SetPlace(string.Create(CultureInfo.InvariantCulture, $"World{(GameManager.account?.currentWorldId ?? 0) + 1}.Name"));
                break;
            case SettingRewardType.fuel_bar_end:
                SetReason("RewardPopup.FuelBar");
                break;
            case SettingRewardType.store or SettingRewardType.so_first_time or SettingRewardType.so_mothers_day or SettingRewardType.support_gift
                or SettingRewardType.location_complete:
                SetCapsuleName(reward.subType);
                break;
        }
    }

    private void SetReason(string key)
    {
        _capsuleRewardPanel.SetActive(true);
        _rewardTypeText.Value = Stage.Texts.Get(key);
    }

    private void SetPlace(string key)
    {
        _textPanel.SetActive(true);
        _locationNameText.Value = Stage.Texts.Get(key).ToUpper(CultureInfo.CurrentCulture);
    }

    private void SetCapsuleName(ERewardSubType kind)
    {
        _capsuleNameText.Object.SetActive(true);
        var key = kind switch
        {
            ERewardSubType.Common => "StorePackages.commonchest",
            ERewardSubType.Rare => "StorePackages.rarechest",
            ERewardSubType.Epic => "StorePackages.epicchest",
            ERewardSubType.Legendary => "StorePackages.legendarychest",
            ERewardSubType.Mythic => "StorePackages.mythicchest",
            ERewardSubType.Tembric => "SupportRewardPopup.TembricCapsule",
            _ => null,
        };
        // A kind without a key leaves the text as it was, though the label itself is already
        // visible.
        if (key is not null)
        {
            _capsuleNameText.Value = Stage.Texts.Get(key);
        }
    }

    /// <summary>
    /// Prefers the name that comes with the location's graphics. Otherwise the key is built from
    /// zero-based ids: world 0 and location 2 give "W1L3.Name".
    /// </summary>
    private static string LocationKey()
    {
        if (Core.Instance.resourceManager.GraphicData?.VBIcons is { LocatinName.Length: > 0 } icons)
        {
            return icons.LocatinName;
        }

        var account = GameManager.account;
        return string.Create(CultureInfo.InvariantCulture, $"W{(account?.currentWorldId ?? 0) + 1}L{(account?.currentLocationId ?? 0) + 1}.Name");
    }

    /// <summary>After the last location of the last world the player is told that more is to come.</summary>
    private void CheckEndOfContent()
    {
        // The flag on the map window is set before the message is sent, so the popup is not asked
        // for again while that flag stands. Each world must be passed and the present location
        // must be the last.
        if (gameManager?.mapWindow is { endOfContentWasShowed: false } map
            && GameManager.account is { } account
            && account.worlds.TrueForAll(world => world.flags.HasFlag(WorldsFlags.Passed))
            && account.IsLastLocation)
        {
            map.endOfContentWasShowed = true;
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.EndOfContentPopup, true);
        }
    }

    /// <summary>The first capsule of the fuel bar is a good moment to ask for a rating.</summary>
    private void CheckRateUs()
    {
        var preferences = Stage.Device.Preferences;
        // The key is stored only when the question is really put. If the autospin lesson is not
        // complete or no rating is wanted, a later fuel bar capsule may still ask.
        if (FUEManager.Instance.CheckFUECompleteByType(FUETypes.Autospin)
            && RateUsPopup.IsWanted
            && preferences.GetInt(FirstFuelBarKey) == 0)
        {
            preferences.Set(FirstFuelBarKey, 1);
            gameManager?.uiManager?.AskAtLeisure(GameUIEnum.RateTheGamePopup);
        }
    }
}
