/*
 * Turns steps in the account overlay into events for the back office. The funnel methods pass
 * through SendFunnel and OnError builds its own parameters; both end in Send, which logs the event
 * and hands it to BackOffice. The account given to SetAccount is the shared state: it decides the
 * sign-in status of later funnel events, so it has to be kept current by the identity service.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Reports how players move through the account overlay, and what goes wrong there.</summary>
public interface ITembricIdAnalytics
{
    void SetAccount(Account? account);

    void OnClick();

    void OnOverlayOpen();

    void OnConnectWindowAction(string triggerId);

    void OnSignInCompleted(string triggerId, bool success);

    void OnWindowClickAction(AnalyticsWindowType windowType, string triggerId, string? gameName);

    void OnSignOutCompleted(AnalyticsWindowType windowType, bool success);

    void OnLinkClickAction(string triggerId);

    void OnUnlinkClickAction(string triggerId);

    void OnLinkCompleted(string triggerId, bool success);

    void OnUnlinkCompleted(string triggerId, bool success);

    void OnError(ErrorEvent errorEvent);
}

/// <summary>Sends the reports to the back office, as the events "TIDfunnel" and "TIDError".</summary>
public sealed class TembricIdAnalyticsImpl : ITembricIdAnalytics
{
    private const string GameWindow = "gameWindow";
    private const string LoginWindow = "loginWindow";
    private const string SettingsWindow = "settingsWindow";

    private Account? currentAccount;

    /// <summary>
    /// Read at the moment of sending; false both for a guest and when there is no account.
    /// </summary>
    private bool IsRegistered => currentAccount?.IsRegistered == true;

    public void SetAccount(Account? account)
    {
        currentAccount = account;
        // Without an account the id goes out as 0 and the token as null, so the back office does
        // not keep the previous player's.
        BackOffice.SetTembricId(account?.Id ?? 0, account?.Token);
    }

    public void OnClick() => SendFunnel(GameWindow, "click", AnalyticTriggers.TEMBRIC_ID_CLICK);

    public void OnOverlayOpen() => SendFunnel(GameWindow, "open", AnalyticTriggers.WINDOW);

    public void OnConnectWindowAction(string triggerId) => SendFunnel(LoginWindow, "click", triggerId);

    /// <summary>
    /// The status does not wait for SetAccount: a success reports true even while a guest is still
    /// held. A failure reports what the held account says.
    /// </summary>
    public void OnSignInCompleted(string triggerId, bool success) =>
        SendFunnel(LoginWindow, "signIn", triggerId, result: success, status: success || IsRegistered);

    public void OnWindowClickAction(AnalyticsWindowType windowType, string triggerId, string? gameName) =>
        SendFunnel(Place(windowType), "click", triggerId, gameName);

    /// <summary>
    /// After a successful sign-out the status is false whatever account is still held; after a
    /// failed one it is true, for the player is still signed in.
    /// </summary>
    public void OnSignOutCompleted(AnalyticsWindowType windowType, bool success) =>
        SendFunnel(Place(windowType), "signOut", AnalyticTriggers.SIGN_OUT_BUTTON, result: success, status: !success);

    public void OnLinkClickAction(string triggerId) => SendFunnel(SettingsWindow, "link", triggerId);

    public void OnUnlinkClickAction(string triggerId) => SendFunnel(SettingsWindow, "unlink", triggerId);

    public void OnLinkCompleted(string triggerId, bool success) => SendFunnel(SettingsWindow, "linked", triggerId, result: success);

    public void OnUnlinkCompleted(string triggerId, bool success) => SendFunnel(SettingsWindow, "unlinked", triggerId, result: success);

    public void OnError(ErrorEvent errorEvent)
    {
        var sent = new CustomParams();
        sent.PutString("Action", errorEvent.action);
        if (errorEvent.serviceType is not null)
        {
            sent.PutString("Service", errorEvent.serviceType);
        }

        // Sent in every error event, while the service and the two codes are left out when they
        // are null or 0. A refusal with code 7 gives Error 3 and ServerError 7.
        sent.PutInt("Error", (int)errorEvent.errorType);
        if (errorEvent.internalServerErrorCode != 0)
        {
            sent.PutInt("ServerError", errorEvent.internalServerErrorCode);
        }

        if (errorEvent.thirdPartySdkErrorCode != 0)
        {
            sent.PutLong("ThirdPartyError", errorEvent.thirdPartySdkErrorCode);
        }

        Send("TIDError", sent);
    }

    /// <summary>
    /// GameWindow and values without an arm of their own both end up as "gameWindow".
    /// </summary>
    private static string Place(AnalyticsWindowType windowType) => windowType switch
    {
        AnalyticsWindowType.LoginWindow => LoginWindow,
        AnalyticsWindowType.ProfileWindow => "profileWindow",
        AnalyticsWindowType.SettingsWindow => SettingsWindow,
        AnalyticsWindowType.SignOutWindow => "signOutWindow",
        _ => GameWindow,
    };

    private static void Send(string name, CustomParams parameters)
    {
        TembricIdDebug.LogDebug($"EVENT NAME: {name}\n{parameters}");
        BackOffice.SendEvent(name, parameters);
    }

    /// <summary>
    /// Optional values left null are not sent, except the status, which falls back to the held
    /// account. A guest's OnClick gives Place "gameWindow", Action "click", TriggerId "TID" and
    /// CurrentStatusTID false, with no Result.
    /// </summary>
    private void SendFunnel(string place, string action, string triggerId, string? triggerSource = null, bool? result = null, bool? status = null)
    {
        var sent = new CustomParams();
        sent.PutString("Place", place);
        sent.PutString("Action", action);
        sent.PutString("TriggerId", triggerId);
        if (triggerSource is not null)
        {
            sent.PutString("TriggerSource", triggerSource);
        }

        if (result is { } ended)
        {
            sent.PutBool("Result", ended);
        }

        sent.PutBool("CurrentStatusTID", status ?? IsRegistered);
        Send("TIDfunnel", sent);
    }
}
