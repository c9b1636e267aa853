/*
 * Lists the saved addresses and lets the player switch to one, forget one, add another or go on as
 * a guest. Fill wires the window's buttons to the private handlers, and each of these ignores a
 * press while IsBusy is set, so that only one change of account runs at a time. SelectAccount and
 * PlayAsGuest set IsBusy before their request and clear it when the controller's final answer
 * arrives. On success the account is changed first, and only then is the screen left.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The e-mail addresses that were signed in with on this device.</summary>
public sealed class AccountSelectionWindowState() : BaseWindowState<IAccountSelectionWindow>(ViewNames.CONNECTED_ACCOUNT)
{
    private TembricIdLocalStorage Storage => service.LocalStorage!;

    protected override void Fill()
    {
        HideEmail();
        Window.SelectAccountButtonClickEvent = SelectAccount;
        Window.RemoveAccountButtonClickEvent = RemoveAccount;
        Window.ConnectAccountButtonClickEvent = ConnectAccount;
        Window.PlayGuestButtonClickEvent = PlayAsGuest;
        Window.SetCurrentAccount(service.Account?.internalAccount);
        for (var i = 0; i < Storage.GetSavedEmailsCount(); i++)
        {
            // The current account has its own place through SetCurrentAccount, so its address is
            // skipped here. With A (current), B and C saved, only B and C are added.
            if (Storage.GetSavedEmail(i) is var email && email != service.Account?.internalAccount.email)
            {
                Window.AddSavedAccount(email);
            }
        }
    }

    protected override AnalyticsWindowType GetAnalyticsWindowType() => AnalyticsWindowType.LoginWindow;

    protected override bool IsBackButtonVisible() => service.Account?.IsRegistered == true;

    protected override void OnBackButtonClick()
    {
        if (IsBackButtonVisible() && !IsBusy)
        {
            overlay.Transition(new SignOutWindowState());
        }
    }

    private void SelectAccount(string email)
    {
        if (IsBusy)
        {
            return;
        }

        if (email == service.Account?.internalAccount.email)
        {
            overlay.Transition(new MainWindowState());
            return;
        }

        // An address can be saved without a usable token. Then the player has to log in by e-mail
        // again, on a screen that has the address filled in.
        var token = Storage.GetSavedEmailToken(email);
        if (string.IsNullOrEmpty(token))
        {
            overlay.Transition(new LoginWithEmailWindowState(email, null));
            return;
        }

        IsBusy = true;
        Window.StartAccountLoading(email);
        var me = service.Server!.GetMyUser(token, forceReturn: true);
        overlay.CreateServerRequestController(me, AnalyticAction.SELECT_ACCOUNT).ResultPromise.Done(response =>
        {
            IsBusy = false;
            if (response.IsTokenExpiredError())
            {
                // An expired token is of no use for a second try, so the entry goes before the
                // player logs in anew with the same address.
                Storage.RemoveSavedEmail(email);
                overlay.Transition(new LoginWithEmailWindowState(email, null));
            }
            else if (response.isError)
            {
                Window.FinishAccountLoading(email);
            }
            else
            {
                // MainWindowState reads the account when it fills its window, so the switch has to
                // come first.
                overlay.SwitchAccount(response.data!);
                overlay.Transition(new MainWindowState());
            }
        });
    }

    private void RemoveAccount(string email)
    {
        if (IsBusy)
        {
            return;
        }

        Storage.RemoveSavedEmail(email);
        // Asked only after the removal: when the selection is no longer available, the login
        // screen replaces it and the row needs no update.
        if (overlay.IsAccountSelectionScreenAvailable())
        {
            Window.RemoveSavedAccount(email);
        }
        else
        {
            TransitionToLoginState();
        }
    }

    private void ConnectAccount()
    {
        if (!IsBusy)
        {
            TransitionToLoginState();
        }
    }

    private void PlayAsGuest()
    {
        if (IsBusy)
        {
            return;
        }

        IsBusy = true;
        Window.StartGuestLoading();
        overlay.CreateServerRequestController(service.Server!.LogOut(logOutFromAllDevices: false), AnalyticAction.SIGN_OUT).ResultPromise.Done(BecomeGuest);
        Analytics.OnWindowClickAction(AnalyticsWindowType.LoginWindow, AnalyticTriggers.SIGN_OUT_BUTTON, null);
    }

    private void BecomeGuest(ServerResponse<LogOutResponseData> response)
    {
        IsBusy = false;
        Window.FinishGuestLoading();
        Analytics.OnSignOutCompleted(AnalyticsWindowType.LoginWindow, !response.isError);
        if (response.IsTokenExpiredError())
        {
            ProcessExpiredTokenCase();
        }
        else if (!response.isError)
        {
            // Taken before UpdateGuestAccount replaces the account, because the social services to
            // sign out of are those of the account being left.
            var old = service.Account!;
            var guest = response.data!;

            // The way back is kept before the account is left: cut in between, nothing is lost.
            if (old.internalAccount.email is { } email)
            {
                Storage.AddSavedEmail(email, guest.recoveryToken);
            }

            service.UpdateGuestAccount(guest.id, guest.token);
            overlay.SignOutFromLinkedSocialServices(old);
            Quit();
        }
    }
}
