using System.Text;

namespace Velmora.Services.Tests;

public class StorageTests
{
    [Fact]
    public async Task AFileThatIsNoDatabaseIsKeptAsideAndANewOneStarts()
    {
        await using var services = await Fixture.Start();
        await services.Host.DisposeAsync();
        var rubbish = string.Concat(Enumerable.Repeat("rubbish ", 1000));
        await File.WriteAllTextAsync(services.FilePath("players.db"), rubbish, Encoding.ASCII);

        await services.Restart();

        using var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device("one"));
        Assert.Equal(361ul, player.Properties["dbid"]);
        var aside = Directory.GetFiles(services.FilePath("."), "players.db.broken-*").Single();
        Assert.Equal(rubbish, await File.ReadAllTextAsync(aside));
    }

    [Fact]
    public async Task AnAnswerWaitsUntilTheChangeBehindItIsSaved()
    {
        var disk = new FullDisk();
        await using var services = await Fixture.Start(options => options with { Game = setup => new FailingGame(new(setup), disk) });
        using var player = await PlayerClient.Login(services.Addresses, PlayerClient.Device("one"));

        disk.IsFull = true;
        await player.Request("ping");
        await player.Connection.Send("Baseapp_onClientActiveTick");
        await player.Connection.Expect("Client_onAppActiveTickCB"); // No pong before it.

        disk.IsFull = false;
        services.Clock.Advance(TimeSpan.FromSeconds(1));
        await player.ExpectCall("onPing");
    }

    private sealed class FullDisk
    {
        public volatile bool IsFull;
    }

    /// <summary>While the disk is full, reports a change that cannot be saved.</summary>
    private sealed class FailingGame(PlainGame game, FullDisk disk) : IGame
    {
        public IPlayer Open(ulong dbid) => game.Open(dbid);

        public void Tick() => game.Tick();

        public IReadOnlyCollection<PlayerState> TakeChanges() =>
            disk.IsFull ? throw new IOException("the disk is full") : game.TakeChanges();
    }
}
