namespace Velmora.Game;

/// <summary>Where this run's servers are; what is null stays as the built-in settings say.</summary>
public sealed record GameOptions
{
    /// <summary>Host, colon and port of the pre-login.</summary>
    public string? PreloginAddress { get; init; }

    /// <summary>Base address of everything asked for over HTTP. Where only the pre-login is known, the port above its own.</summary>
    public string? WebAddress { get; init; }

    /// <summary>False: no debug panel, whatever the servers allow. For whoever drives the game and wants the screen to himself.</summary>
    public bool WithDebugPanel { get; init; } = true;

    /// <summary>Servers that are still starting: the logo plays, and the pre-login waits for what this brings.</summary>
    public Task<GameOptions>? Later { get; init; }
}

/// <summary>Starts the game on a stage.</summary>
public static class GameProgram
{
    private const string BuiltInPrelogin = "127.0.0.1:47800";

    /// <summary>With less than this on the disk, a failed save has run out of room.</summary>
    public const long RoomToSave = 4 << 20;

    /// <summary>What a player sees first, in this order.</summary>
    private static readonly Action<Stage>[] Openers =
    [
        stage => stage.Assets.Template("Velmora")?.Rehearse(stage),
        stage => stage.Assets.Template("GameUIPrefabs/SettingsPopup")?.Rehearse(stage),
        stage => BundleAssets.Find<LanguagesSettings>(stage.Assets.Packs, nameof(LanguagesSettings)),
        stage => BundleAssets.Find<CommunityLinks>(stage.Assets.Packs, nameof(CommunityLinks)),
    ];

    private static GameOptions _options = new();

    /// <summary>Prepares the first screens and what they read, one in each step, as long as there is nothing better to do.</summary>
    public static void Rehearse(Stage stage, Func<bool> isIdle)
    {
        BehaviourTypes.AddFrom(typeof(GameProgram).Assembly);
        Next(0);

        void Next(int index) => stage.Post(() =>
        {
            if (index < Openers.Length && isIdle())
            {
                Openers[index](stage);
                Next(index + 1);
            }
        });
    }

    public static Core Start(Stage stage, GameOptions options)
    {
        _options = options;
        BehaviourTypes.AddFrom(typeof(GameProgram).Assembly);
        Net.ScriptModule.register<Account>();
        var core = new SceneObject(stage, nameof(Core)).Add<Core>();
        stage.Assets.Template("StartScene")?.Instantiate(stage.Root);
        return core;
    }

    /// <summary>Tells the player that nothing can be saved, as often as it is called while the notice is not up.</summary>
    public static void TellUnsaved()
    {
        if (!Core.HasInstance)
        {
            return;
        }

        ErrorState notice = Core.Instance.Stage.Device.Facts.FreeBytes < RoomToSave ? new UnsavedState() : new SomethingWentWrongState();
        Messages.Send(MsgName.OPEN_CORE_POPUP_WITH_PARAMETERS, CoreUIEnum.ErrorsPopup, new ErrorsData { state = notice });
    }

    internal static bool MayShowDebugPanel => _options.WithDebugPanel;

    internal static bool HasServersToCome => _options.Later is not null;

    /// <summary>Waits for servers that are still starting; false when they never will.</summary>
    internal static async Task<bool> WaitForServers()
    {
        try
        {
            if (_options.Later is { } later)
            {
                _options = await later;
            }

            return true;
        }
        catch (Exception)
        {
            // Whoever starts them has told why.
            return false;
        }
    }

    /// <summary>Puts this run's addresses into the text of the built-in settings.</summary>
    internal static string FillAddresses(string settings)
    {
        var prelogin = _options.PreloginAddress ?? BuiltInPrelogin;
        var web = _options.WebAddress ?? WebBeside(prelogin);
        CoreConstants.FCMServerURL = web + "/push";
        return settings.Replace("{prelogin}", prelogin, StringComparison.Ordinal).Replace("{web}", web, StringComparison.Ordinal);
    }

    private static string WebBeside(string prelogin)
    {
        var colon = prelogin.LastIndexOf(':');
        return colon > 0 && int.TryParse(prelogin[(colon + 1)..], out var port) ? $"http://{prelogin[..colon]}:{port + 1}" : "";
    }
}
