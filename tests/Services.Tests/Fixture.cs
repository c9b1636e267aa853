using System.Collections.Concurrent;

namespace Velmora.Services.Tests;

/// <summary>Running services with a folder and a clock of their own.</summary>
public sealed class Fixture : IAsyncDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("velmora-services-").FullName;

    private Fixture()
    {
    }

    public ManualClock Clock { get; } = new();

    public ConcurrentQueue<string> Log { get; } = new();

    public ServiceHost Host { get; private set; } = null!;

    public ServiceAddresses Addresses => Host.Addresses;

    public static async Task<Fixture> Start(Func<ServiceHostOptions, ServiceHostOptions>? change = null)
    {
        var fixture = new Fixture();
        await fixture.StartHost(change);
        return fixture;
    }

    /// <summary>Stops the services and starts them again, on other ports: somebody else may have taken the old ones meanwhile.</summary>
    public async Task Restart(Func<ServiceHostOptions, ServiceHostOptions>? change = null)
    {
        await Host.DisposeAsync();
        await StartHost(change);
    }

    /// <summary>As <see cref="Restart"/>; what is done between finds no services at work.</summary>
    public async Task Restart(Func<Task> between, Func<ServiceHostOptions, ServiceHostOptions>? change = null)
    {
        await Host.DisposeAsync();
        await between();
        await StartHost(change);
    }

    public string FilePath(string name) => Path.Combine(_folder, name);

    public async ValueTask DisposeAsync()
    {
        await Host.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    private async Task StartHost(Func<ServiceHostOptions, ServiceHostOptions>? change)
    {
        var options = new ServiceHostOptions
        {
            DataFolder = _folder,
            Settings = day => $$"""{"day":"{{day:yyyy-MM-dd}}"}""",
            Game = setup => new PlainGame(setup),
            States = new PlainStates(),
            Clock = Clock,
            Log = Log.Enqueue,
        };
        Host = await ServiceHost.Start(change?.Invoke(options) ?? options);
    }
}
