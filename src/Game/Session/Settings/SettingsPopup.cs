/*
 * Fills the settings popup and keeps its state: the tab, the switches, the language, the account
 * part and the notice about the copied id. Init loads the storage, language names and links, then
 * fills the view. UpdateLanguageButton ends in CheckFacebookButton, so a change of language
 * refreshes the account part too. OnCopyMyId starts a routine for the notice; the routine and its
 * fade are kept in show and fade, so that CloseCopyID can cut them short.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Settings, community pages and the maker's other games.</summary>
public sealed partial class SettingsPopup : Popup, ILocalize
{
    private const string Sheet = "UI";

    [FromTemplate] private SettingsSwitchButton _soundButton = null!;
    [FromTemplate] private SettingsSwitchButton _musicButton = null!;
    [FromTemplate] private SettingsSwitchButton _generalButton = null!;
    [FromTemplate] private SettingsSwitchButton _raidAndAttackButton = null!;
    [FromTemplate] private SceneObject _rateButton = null!;
    private Text? loginText;
    private List<SceneObject> _rewards = [];
    private List<Text> _rewardsAmount = [];

    /// <summary>Stands in the rewards' place once the player has signed in.</summary>
    private SceneObject? _member;
    private Picture? _memberFace;
    private Text? _memberAddress;
    private Text? _languageButtonText;
    private LanguagesSettings? _languagesSettings;
    private List<SettingsTabButton> _tabButtons = [];
    private SettingTabTypes _currentTabType;
    private CanvasGroup? copyIdPanel;
    private Text? copyIdText;
    /// <summary>
    /// Null until the first copy and not cleared afterwards, so CloseCopyID also acts on a routine
    /// that has already ended.
    /// </summary>
    private Routine? show;
    private Tween fade;
    private LocalStorage? localStorage;
    private CommunityLinks _links = new();

    public enum SettingTabTypes
    {
        Settings_Tab = 0,
        Community_Tab = 1,
        MoreGames_Tab = 2,
    }

    /// <summary>
    /// Read through _links each time, so it follows the list that Init puts in place.
    /// </summary>
    private List<GameCard> games => _links.games;

    public override void Init()
    {
        base.Init();
        var resources = Core.Instance.resourceManager;
        localStorage = Core.Instance.localStorage;
        _languagesSettings = resources.GetResource<LanguagesSettings>("LanguagesSettings");
        _links = CommunityLinks.Load();
        _rateButton.SetActive(RateUsPopup.IsPossible);
        EnableSettingsPage();
        SetTogglesStates();
        UpdateLanguageButton();
    }

    /// <summary>
    /// Calls SelectTab directly: in a fresh popup ClickOnTabButton would skip it, as
    /// _currentTabType already starts at zero, which is Settings_Tab.
    /// </summary>
    public void EnableSettingsPage() => SelectTab(SettingTabTypes.Settings_Tab);

    public void SetTogglesStates()
    {
        if (localStorage is { } storage)
        {
            // Switch changes just the button, so showing the stored values sends no report and
            // touches no audio.
            _soundButton.Switch(storage.isSoundsOn);
            _musicButton.Switch(storage.isMusicOn);
            _generalButton.Switch(storage.isGeneralNotificationOn);
            _raidAndAttackButton.Switch(storage.isAttakNotificationOn);
        }
    }

    /// <summary>Offers to connect an account, with what that brings, or to log out of it.</summary>
    public void CheckFacebookButton()
    {
        // Having no current account counts as not connected, the same as having an unregistered
        // one.
        var isConnected = TembricId.CurrentAccount is { IsRegistered: true };
        _rewards.ForEach(reward => reward.SetActive(!isConnected));
        _member?.SetActive(isConnected);
        if (isConnected)
        {
            // Without an avatar from the loader the picture keeps its sprite. The right side is
            // evaluated only when _memberFace is set, so it can be read there.
            _memberFace?.Sprite = Core.Instance.resourceManager.ImageLoader?.MyAvatar ?? _memberFace.Sprite;
            _memberAddress?.Value = Address(TembricId.CurrentAccount?.internalAccount);
        }

        loginText?.SetKey($"{Sheet}/{(isConnected ? "SettingsPopup.Btn.Logout" : "SettingsPopup.Btn.Connect")}");
        if (!isConnected && GameManager.gameSettings is { reward_fb_connect.ureward: { } reward } settings)
        {
            // Coins grow with the player's level, taken as 0 without an account; spins are shown
            // as they are.
            var factor = CoinRounding.GetCoinsRewardMultipliyer(settings.levels, GameManager.account?.level ?? 0);
            // The index is the place in _rewardsAmount: the template has to list the text for
            // coins first and the one for spins second.
            ShowReward(0, (long)CoinRounding.GetRoundedValue(reward.coins, factor));
            ShowReward(1, reward.spins);
        }
    }

    public void OnLanguageSwitch() => UpdateLanguageButton();

    public void UpdateLanguageButton()
    {
        if (_languageButtonText is not null
            && _languagesSettings?.LanguagesList.Find(language => language.code == Stage.Texts.Language) is { } current)
        {
            _languageButtonText.Value = current.languageName.ToUpperInvariant();
        }

        // Stands outside the condition, so the account part is refreshed even when the language
        // has no entry and the caption stays as it was.
        CheckFacebookButton();
    }

    public void ClickOnTabButton(int tabID)
    {
        // Pressing the current tab changes nothing. The number has to be that of a tab, such as 1
        // for Community_Tab: with one that no tab carries, SelectTab would turn them all off.
        if ((SettingTabTypes)tabID != _currentTabType)
        {
            SelectTab((SettingTabTypes)tabID);
        }
    }

    /// <summary>Copies the player's id and says so for a while.</summary>
    public void OnCopyMyId()
    {
        // Without an account the id is "0". The invariant culture keeps its form the same in
        // whatever language the game runs.
        var id = (GameManager.account?.dbid ?? 0).ToString(CultureInfo.InvariantCulture);
        Stage.Device.Clipboard.Text = id;
        // Ends the previous notice before a new one starts; otherwise the older routine would fade
        // the panel while the new notice is still meant to be read.
        CloseCopyID();
        copyIdText?.SetKey($"{Sheet}/SettingsPopup.CopyID.Info", id);
        show = StartRoutine(ShowCopied());
        Report(Account.ButtonPressedType.CopyIdBtn, id);
    }

    public void CloseCopyID()
    {
        if (show is not null)
        {
            // Stopping the routine is not enough: it does not wait for the fade it starts, so the
            // tween may still be running after the routine has ended.
            fade.Complete();
            show.Stop();
            ShowNotice(false);
        }
    }

    /// <summary>
    /// Sends nothing when there is no account. LanguagePopup reports through it as well, which puts
    /// its presses in the Settings group.
    /// </summary>
    internal static void Report(
        Account.ButtonPressedType button, string status = "", Account.ButtonPressedGroup group = Account.ButtonPressedGroup.Settings) =>
        GameManager.account?.analyticsUIButtonStatus(button, status, group);

    /// <summary>How the player knows his account: by its address, or by the name at whoever let him in.</summary>
    private static string Address(InternalAccount? account) => account?.email ?? account?.links?.FirstOrDefault()?.userName ?? "";

    private void SelectTab(SettingTabTypes type)
    {
        _currentTabType = type;
        // Goes through the whole list, so the tab left behind is turned off in the same pass that
        // turns the new one on.
        _tabButtons.ForEach(tab => tab.EnableTab(tab.Type == type));
    }

    private void ShowReward(int index, long amount)
    {
        // An index without a text is skipped, and so is an amount of zero or less, which leaves
        // the template's text standing. An amount of 1500 reads "1,500" in an English culture.
        if (index < _rewardsAmount.Count && amount > 0)
        {
            _rewardsAmount[index].Value = amount.ToString("n0", CultureInfo.CurrentCulture);
        }
    }

    private IEnumerator<Wait> ShowCopied()
    {
        ShowNotice(true);
        yield return Wait.Seconds(2);
        if (copyIdPanel is not null)
        {
            // Input is cut before the fade begins, so a notice on its way out no longer takes
            // taps.
            copyIdPanel.TakesInput = false;
            fade = Tween.Fade(copyIdPanel, 0, 2);
        }
    }

    private void ShowNotice(bool shown)
    {
        if (copyIdPanel is not null)
        {
            copyIdPanel.Show(shown);
        }
    }

    /// <summary>Another game of the maker.</summary>
    /// <param name="bundleID">Its package on a phone.</param>
    /// <param name="googleLink">Its page in the store.</param>
    public sealed record GameCard(int id, string bundleID, string googleLink, string IOSLink = "");
}
