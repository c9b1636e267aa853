/*
 * Handles the presses on the settings popup. The switches go through Flip, which turns the button,
 * reports it and returns the new state for the caller to apply. The community buttons go through
 * Visit, which reports the press and opens the page. Init has to run before these handlers, as it
 * loads the links and the local storage they use.
 */
namespace Velmora.Game;

/// <summary>What the buttons do; the template binds them by name.</summary>
public sealed partial class SettingsPopup
{
    public static void OpenLinkInNewTab(string url) => Stage.Current.Device.OpenLink(url);

    public void ClickOnSoundButton()
    {
        // Flip has already turned the button, so this is the new state: a press on a switch that
        // was off gives true.
        var on = Flip(_soundButton, Account.ButtonPressedType.SoundBtn);
        AudioController.Instance?.SwitchSound(on);
        AnalyticsMessages.Send(AnalyticsEvents.SFXOn, on);
    }

    public void ClickOnMusicButton()
    {
        var on = Flip(_musicButton, Account.ButtonPressedType.MusicBtn);
        AudioController.Instance?.SwitchMusic(on);
        AnalyticsMessages.Send(AnalyticsEvents.SoundOn, on);
    }

    public void ClickOnGeneralButton()
    {
        var on = Flip(_generalButton, Account.ButtonPressedType.GeneralNotifBtn);
        // Without local storage the choice is not kept, but the push task below still hears of it.
        if (localStorage is not null)
        {
            localStorage.isGeneralNotificationOn = on;
        }

        Core.Instance.PushNotificationTask.OnNotificationsEnabledToggleValueChanged(on);
    }

    public void ClickOnAttackButton()
    {
        var on = Flip(_raidAndAttackButton, Account.ButtonPressedType.RaidNotifBtn);
        if (localStorage is not null)
        {
            localStorage.isAttakNotificationOn = on;
        }

        // Unlike the general switch, this one is passed on through the account, and not at all
        // when there is none.
        GameManager.account?.sendOfflineNotificationStatus(on);
    }

    public void ClickOnLanguageButton() => Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.LanguagePopup, false);

    /// <summary>Opens the account overlay; the session does it.</summary>
    public void ClickOnFacebookButton()
    {
        // Closed first, so this popup is already on its way out when the overlay is asked for.
        Close();
        Messages.Send(MsgName.CONNECT_TEMBRICID_POPUP_ACTION);
    }

    public void ClickOnPrivacyPolicyButton()
    {
        Report(Account.ButtonPressedType.PrivacyBtn);
        // The address is looked up as a text, so it can differ by language.
        OpenLinkInNewTab(Stage.Texts.Get("PrivacyPolicy.URL", Sheet));
    }

    public void RateUs()
    {
        Report(Account.ButtonPressedType.RateBtn);
        // Leaves RateUsPopup.RatedKey alone, so going to the store from here does not stop
        // RateUsPopup from asking.
        OpenLinkInNewTab(Core.Instance.gs.updatePlayMarketURL);
    }

    public void ClockOnTutorialButton()
    {
        Report(Account.ButtonPressedType.TutorialBtn);
        OpenLinkInNewTab(_links.tutorial);
    }

    public void FaceBookComunity() => Visit(Account.ButtonPressedType.JoinFbBtn, _links.facebook);

    public void YoutubeComunity() => Visit(Account.ButtonPressedType.VisitBtn, _links.youtube);

    public void InstagramComunity() => Visit(Account.ButtonPressedType.FollowInstBtn, _links.instagram);

    public void TweeterComunity() => Visit(Account.ButtonPressedType.FollowTwitterBtn, _links.twitter);

    public void OnReportIssueButtonClick()
    {
        BackOffice.InitFAQ();
        BackOffice.ShowFAQ();
    }

    /// <summary>This machine starts no other programs, so the game's page opens.</summary>
    public void ClickOnGame(int gameID)
    {
        // An id that no card has does nothing: no report and no link.
        if (games.Find(game => game.id == gameID) is { } card)
        {
            Report(Account.ButtonPressedType.GameBtn, card.bundleID, Account.ButtonPressedGroup.MoreGames);
            OpenLinkInNewTab(card.googleLink);
        }
    }

    private static bool Flip(SettingsSwitchButton button, Account.ButtonPressedType reported)
    {
        // Switch sets IsON at once, before the knob has finished sliding, so the report and the
        // result both read the new state.
        button.Switch(!button.IsON);
        Report(reported, button.IsON ? "On" : "Off");
        return button.IsON;
    }

    private static void Visit(Account.ButtonPressedType button, string address)
    {
        Report(button, group: Account.ButtonPressedGroup.Community);
        OpenLinkInNewTab(address);
    }
}
