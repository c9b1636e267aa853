/*
 * Lets the identity service report its start and the overlay's events to the game, which answers a
 * request for a Facebook login through the callback that it is handed.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public interface ITembricIdInitializationListener
{
    /// <summary>
    /// BackOfficeTembricIDTask reads the id without a check.
    /// </summary>
    void OnInitialized(Account? account);

    void OnInitializationFailed(Account? account, string reason);
}

/// <summary>Told what happens in the account overlay.</summary>
public interface ITembricIdOverlayListener
{
    void OnOverlayClosed(Account? account);

    void OnOverlayError(string reason);

    void OnFacebookLoginRequired(IFacebookTokenCallback callback);

    void OnFacebookUnlinked();

    void OnGooglePlayGamesUnlinked();
}

/// <summary>Takes exactly one answer.</summary>
public interface IFacebookTokenCallback
{
    void SendToken(string token);

    void SendCancelled();

    void SendError();
}
