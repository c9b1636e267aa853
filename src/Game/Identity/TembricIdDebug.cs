namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Takes what the identity service has to say about itself.</summary>
public interface IIdentityLogger
{
    void LogDebug(string text);

    void LogError(string text);
}

public static class TembricIdDebug
{
    public static IIdentityLogger? currentLogger { get; set; }

    public static void LogDebug(string text) => currentLogger?.LogDebug(text);

    public static void LogError(string text) => currentLogger?.LogError(text);
}
