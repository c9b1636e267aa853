/*
 * Gives each network test its surroundings and writes the client's reports into Heard as short
 * texts. A test makes an app from Args, calls Login, and lets Peer play the server; Peer's waiting
 * also gives the client its turns and delivers the events. The handlers here turn those events
 * into lines such as "refused 20", which tests compare in order. Handlers hang on one lifetime,
 * which ends with the test.
 */
using Velmora.Engine;
using Velmora.Game.Net;

namespace Velmora.Game.Tests.Net;

/// <summary>A client with its server, a clock moved by hand and a folder of its own; all gone after the test.</summary>
public abstract class NetTest : IDisposable
{
    private readonly Lifetime _lifetime = new();

    protected NetTest()
    {
        // Event is static, so leftovers of an earlier test are cleared before the new handlers are
        // added.
        Event.clear();
        Event.registerOut(Events.ENTITYNET_onDisconnected, _lifetime, OnDisconnected);
        Event.registerOut(Events.ENTITYNET_onKicked, _lifetime, OnKicked);
        Event.registerOut(Events.ENTITYNET_onLoginFailed, _lifetime, OnLoginFailed);
        Event.registerOut(Events.ENTITYNET_onReloginBaseappSuccessfully, _lifetime, OnRelogged);
        Event.registerOut(Events.ENTITYNET_onConnectionState, _lifetime, OnConnectionState);
    }

    protected List<string> Heard { get; } = [];

    protected Peer Peer { get; } = new();

    protected HandClock Clock { get; } = new();

    protected string Folder { get; } = Directory.CreateTempSubdirectory("velmora-net").FullName;

    /// <summary>
    /// Throws when there is no player, so use it only after the entity has been created.
    /// </summary>
    protected static Avatar Player => (Avatar)EntityNetApp.getSingleton().player()!;

    public void OnDisconnected() => Heard.Add("disconnected");

    public void OnKicked(ushort code) => Heard.Add($"kicked {code}");

    public void OnLoginFailed(ushort code, byte[] data) => Heard.Add($"refused {code}");

    public void OnRelogged() => Heard.Add("relogged");

    public void OnConnectionState(bool success) => Heard.Add(success ? "connected" : "unreachable");

    public virtual void Dispose()
    {
        // The app goes first, while its peer and its cache folder still exist. It may be null when
        // a test made none or destroyed it.
        EntityNetApp.app?.destroy();
        _lifetime.Dispose();
        Peer.Dispose();
        Directory.Delete(Folder, true);
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// An empty path stands for no cache. Tests may change the result before they hand it to an
    /// app.
    /// </summary>
    protected EntityNetArgs Args(bool cache = false) => new()
    {
        port = Peer.Port,
        clock = Clock,
        persistentDataPath = cache ? Folder : "",
        isLoggedIn = () => true,
    };

    /// <summary>
    /// Only queues the request; an app must exist and get its turns before anything is sent.
    /// </summary>
    protected static void Login() => Event.fireIn(ClientEvents.login, "Velmora", "word", new byte[] { 1, 2 });

    protected sealed class HandClock : TimeProvider
    {
        /// <summary>
        /// A fixed start that moves only through Pass, so heartbeats cannot fall due by themselves
        /// during a slow test.
        /// </summary>
        private DateTimeOffset _now = new(2030, 1, 1, 0, 0, 0, TimeSpan.Zero);

        public override DateTimeOffset GetUtcNow() => _now;

        public void Pass(int ms) => _now = _now.AddMilliseconds(ms);
    }
}
