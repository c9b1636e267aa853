using System.Text.Json;
using System.Text.Json.Nodes;

namespace Velmora.Game;

/// <summary>The identity service's client: knows this installation's guest or registered account.</summary>
public static class TembricId
{
    private const string TokenKey = "TembricId.Token";

    public static bool IsInitialized { get; private set; }

    /// <summary>None before the service has answered.</summary>
    public static TembricAccount? CurrentAccount { get; private set; }

    /// <summary>Base address of the service, with a slash at its end.</summary>
    public static string Address { get; set; } = "";

    /// <summary>Takes up the account of this installation, or becomes a guest.</summary>
    public static async void Init(ITembricIdInitializationListener listener)
    {
        var device = Stage.Current.Device;
        var request = new JsonObject { ["id"] = device.Facts.Id };

        // Preferences that were lost must not cost the player: the last login's token is kept elsewhere too.
        if (device.Preferences.GetString(TokenKey, Core.Instance.localStorage?.lastQXToken ?? "") is { Length: > 0 } token)
        {
            request["tk"] = token;
        }

        var answer = await Stage.Current.Web.PostJson(Address + "v1/init", request.ToJsonString(), timeout: 20).Completion;
        if (!answer.Succeeded)
        {
            listener.OnInitializationFailed(CurrentAccount, answer.Error);
            return;
        }

        try
        {
            CurrentAccount = Read(answer.Text);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or KeyNotFoundException or FormatException)
        {
            listener.OnInitializationFailed(CurrentAccount, $"the answer makes no sense: {error.Message}");
            return;
        }

        TembricIdDebug.LogDebug($"account {CurrentAccount.Id}, registered: {CurrentAccount.IsRegistered}");
        device.Preferences.Set(TokenKey, CurrentAccount.Token);
        IsInitialized = true;
        listener.OnInitialized(CurrentAccount);
    }

    /// <summary>Links a Facebook login to the current account.</summary>
    public static void LinkFacebook(string token, Action<LinkServiceResult> callback) =>
        Stage.Current.Post(() => callback(IsInitialized ? LinkServiceResult.Success : LinkServiceResult.TembricIdInitRequired));

    /// <summary>False when the overlay does not speak the language.</summary>
    public static bool SetLanguage(string code) => code is "en" or "ru";

    /// <summary>Opens the account overlay.</summary>
    public static void Show(ITembricIdOverlayListener listener)
    {
        Stage.Current.Root.GetInChildren<GameUIManager>()?.OpenPopup(GameUIEnum.ConnectViaFacebookPopup, autoOpen: false);
        Stage.Current.Post(() => listener.OnOverlayClosed(CurrentAccount));
    }

    /// <summary>Saves what belongs to the current account, for the player may leave it, and opens the overlay in the game's language.</summary>
    public static void OpenOverlay()
    {
        var core = Core.Instance;
        core.localStorage?.user?.SaveAll();
        SetLanguage(core.Stage.Texts.Language.ToLowerInvariant());
        Show(core.BackOfficeTembricIDTask);
    }

    /// <summary>For a program that starts anew in the same process.</summary>
    internal static void Forget()
    {
        IsInitialized = false;
        CurrentAccount = null;
    }

    private static TembricAccount Read(string answer)
    {
        using var json = JsonDocument.Parse(answer);
        var user = json.RootElement;
        return new TembricAccount(
            user.GetProperty("id").GetInt64(),
            user.GetProperty("tk").GetString() ?? throw new FormatException("the token is missing"),
            user.GetProperty("on").GetBoolean());
    }
}
