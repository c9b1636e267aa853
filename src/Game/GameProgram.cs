namespace Velmora.Game;

/// <summary>Where this run's servers are; what is null stays as the built-in settings say.</summary>
public sealed record GameOptions
{
    /// <summary>Host, colon and port of the pre-login.</summary>
    public string? PreloginAddress { get; init; }

    /// <summary>Base address of everything asked for over HTTP.</summary>
    public string? WebAddress { get; init; }
}

/// <summary>Starts the game on a stage.</summary>
public static class GameProgram
{
    private static GameOptions _options = new();

    public static Core Start(Stage stage, GameOptions options)
    {
        _options = options;
        BehaviourTypes.AddFrom(typeof(GameProgram).Assembly);
        return new SceneObject(stage, "Core").Add<Core>();
    }

    /// <summary>Puts this run's addresses into the built-in settings.</summary>
    internal static void Adjust(GeneralSettings settings)
    {
        if (_options.PreloginAddress is { } address)
        {
            settings.preloginAddress = address;
        }
    }
}
