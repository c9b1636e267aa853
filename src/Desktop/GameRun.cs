using System.Net.Sockets;
using Velmora.Engine;
using Velmora.Game;
using Velmora.Services;

namespace Velmora.Desktop;

/// <summary>The game and, unless they run elsewhere, the services it plays against.</summary>
internal sealed class GameRun : IDisposable
{
    /// <summary>
    /// Known, so that "--prelogin" finds this game; the web side is one above. All ports stay the same from run to run, for
    /// the game keeps what it learns of a server by address. A game with another folder takes the next ones.
    /// </summary>
    private const int PreLoginPort = 47800;

    private const int PortsOfOne = 4;
    private const int LastPreLoginPort = PreLoginPort + 20 * PortsOfOne;

    private readonly Task<ServiceHost>? _services;

    /// <summary>Starts the services, and the game at the same time: its logo plays until they answer.</summary>
    public GameRun(Stage stage, Options options)
    {
        if (options.PreLogin is { } elsewhere)
        {
            stage.Post(() => GameProgram.Start(stage, new GameOptions { PreloginAddress = elsewhere }));
            return;
        }

        _services = Task.Run(() => StartServices(stage, options.Debug));
        stage.Post(() =>
        {
            GameProgram.Start(stage, new GameOptions { Later = Begin(stage, _services) });
            GameProgram.Rehearse(stage, () => !_services.IsCompleted);
        });
    }

    /// <summary>The services did not start, so there was nothing to play.</summary>
    public bool HasFailed { get; private set; }

    public void Dispose()
    {
        if (_services is not null)
        {
            try
            {
                // Players are written before an answer leaves, so a service that hangs costs nothing but this wait.
                Task.Run(async () => await (await _services).DisposeAsync()).Wait(TimeSpan.FromSeconds(5));
            }
            catch (AggregateException error)
            {
                if (!HasFailed)
                {
                    Log.Exception(error.GetBaseException(), "The services did not end well");
                }
            }
        }
    }

    private static async Task<ServiceHost> StartServices(Stage stage, bool allowsDebug)
    {
        var options = new ServiceHostOptions
        {
            TutorialsToCome = uint.MaxValue,
            DataFolder = Path.Combine(stage.Device.DataFolder, "Services"),
            ContentFolder = PackedContent.Folder(),
            SendMail = (address, code) => stage.Post(() => stage.Device.ReceiveMail(address, code)),
            SecondPlayer = SecondPlayer(),
            SaveFailed = () => stage.Post(GameProgram.TellUnsaved),
            Log = line => Log.Info($"Services: {line}"),
        };
        if (allowsDebug)
        {
            options = options with { DebugMask = (ushort)(options.DebugMask | 0x88D) };
        }

        for (var port = PreLoginPort; port < LastPreLoginPort; port += PortsOfOne)
        {
            try
            {
                return await ServiceHost.Start(options with { PreLoginPort = port, WebPort = port + 1, LoginPort = port + 2, BasePort = port + 3 });
            }
            catch (Exception error) when (IsPortTaken(error))
            {
                Log.Info($"The ports from {port} are taken.");
            }
        }

        return await ServiceHost.Start(options);
    }

    /// <summary>As whoever started this game can start another: a published one lies in the terminal's folder, an unpublished one is run from its sources.</summary>
    private static string SecondPlayer() =>
        !File.Exists(Path.Combine(AppContext.BaseDirectory, "content", "builtin.pack")) ? "dotnet run --project src/Desktop -- --data artifacts/friend"
        : OperatingSystem.IsWindows() ? @".\Velmora.exe --data friend"
        : "./Velmora --data friend";

    private static bool IsPortTaken(Exception? error) =>
        error is SocketException { SocketErrorCode: SocketError.AddressAlreadyInUse or SocketError.AccessDenied }
        || (error is not null && IsPortTaken(error.InnerException));

    private static void TellOfRestoration(Stage stage, ServiceHost services)
    {
        DeviceQuestion? notice = services.Restoration switch
        {
            Restoration.FromCopy => new(DeviceQuestionKind.Restored, services.CopyTime?.ToLocalTime().ToString("g") ?? ""),
            Restoration.Partial => new(DeviceQuestionKind.NotRestored, ""),
            _ => null,
        };
        if (notice is not null)
        {
            stage.Device.Screens.Ask(notice, static _ => { });
        }
    }

    private async Task<GameOptions> Begin(Stage stage, Task<ServiceHost> starting)
    {
        try
        {
            var services = await starting;
            TellOfRestoration(stage, services);
            return new GameOptions { PreloginAddress = services.Addresses.PreLogin, WebAddress = services.Addresses.Web };
        }
        catch (Exception error)
        {
            // Others may listen where these would, but not with this player.
            HasFailed = true;
            Log.Exception(error, "The services do not start");
            StartProblem.Tell(stage, error is UnauthorizedAccessException ? "Start.Folder" : "Start.Services", stage.Device.DataFolder, error);
            stage.RequestClose();
            throw;
        }
    }
}
