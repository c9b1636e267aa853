namespace Velmora.Game;

/// <summary>
/// The settings document in use. What features look up in it lies in their own folders.
/// </summary>
public sealed partial class GameSettings : SettingsDocument
{
    public const int EVENT_TYPE_GAME = 1;
    public const int EVENT_TYPE_ANALYTICS = 2;

    private Lifetime _inUse = new();

    /// <summary>Reads a document and prepares it for use.</summary>
    /// <exception cref="System.Text.Json.JsonException">The text is no settings document.</exception>
    public static GameSettings FromJson(string text)
    {
        var settings = Parse<GameSettings>(text);
        settings.SetProductKeys();
        return settings;
    }

    /// <summary>Puts the document in the place of the one before, which no longer answers events.</summary>
    public void Install()
    {
        GameManager.gameSettings?.Deregister();
        GameManager.gameSettings = this;
        Init();
    }

    public void Init()
    {
        _inUse = new Lifetime();
        Net.Event.registerOut(Events.SERVER_LOGIN_SUCCESS, _inUse, UpdateOffers);
        Net.Event.registerOut(Events.SERVER_LOGIN_SUCCESS, _inUse, SetExtraBuildingPrices);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_UPDATEOFFRE, _inUse, UpdateFirstTimeOffer);
        SetExtraBuildingPrices();
        UpdateOffers();
        for (var i = 0; i < regular_daily_bonus.Count; i++)
        {
            regular_daily_bonus[i].id = i;
        }

        for (var i = 0; i < payed_daily_bonus.Count; i++)
        {
            payed_daily_bonus[i].id = i;
        }

        events.Sort((a, b) => a.end_time.CompareTo(b.end_time));
    }

    public void Deregister() => _inUse.Dispose();
}
