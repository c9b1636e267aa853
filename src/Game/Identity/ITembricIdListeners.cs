namespace Velmora.Game;

public interface ITembricIdInitializationListener
{
    void OnInitialized(TembricAccount account);

    void OnInitializationFailed(TembricAccount? account, string reason);
}

/// <summary>Told what happens in the account overlay.</summary>
public interface ITembricIdOverlayListener
{
    void OnOverlayClosed(TembricAccount? account);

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
