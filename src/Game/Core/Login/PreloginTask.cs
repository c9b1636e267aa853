/*
 * Sends one binary request over TCP and reads one binary reply into core.environmentSettings.
 * Going into progress starts PreloginStart, which looks for servers, runs Ask in the background
 * and gives the reply to Take; Take or Fail then sets the final state. _attempt identifies the
 * current run: Reset cancels and clears it when the state leaves inProgress or the task closes, so
 * a late result no longer matches and is dropped. OnFrame enforces the time limit.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Velmora.Game;

/// <summary>
/// Asks the pre-login server which environment this run uses and whether it may go on. The sockets work in the
/// background; what comes of it is told on the main thread.
/// </summary>
public sealed class PreloginTask : AppTaskBase
{
    /// <summary>
    /// Also the most that is kept of a reply: Ask receives once, into a buffer of this size.
    /// </summary>
    private const int ReplySize = 1024;
    private const int StatusOffset = 4;
    /// <summary>
    /// The host name has no length field; it runs from here to the end of the reply.
    /// </summary>
    private const int HostOffset = 18;

    /// <summary>A server that accepts and says nothing is given up before the player's own patience ends.</summary>
    private const double MostSeconds = 30;

    private CancellationTokenSource? _attempt;
    private double _startedAt;

    /// <summary>The whole request: its length, a checksum over all from the fifth byte on, then the fields.</summary>
    public static byte[] BuildRequest(int build, int platform, int serverVersion, long time, string deviceId)
    {
        var id = Encoding.ASCII.GetBytes(deviceId);
        var body = ByteTypesConverter.Combine(
            ByteTypesConverter.getBytes(CoreConstants.prelogin_interface_version, 1),
            ByteTypesConverter.getBytes(build, 2),
            ByteTypesConverter.getBytes(platform, 2),
            ByteTypesConverter.getBytes(serverVersion, 2),
            ByteTypesConverter.getBytes((ulong)time, 8),
            ByteTypesConverter.getBytes(id.Length, 2),
            id);
        // The 4 added bytes are the length and checksum fields themselves. The fixed fields take 1
        // + 2 + 2 + 2 + 8 + 2 = 17 bytes, so a device id of 36 bytes gives a body of 53 and a
        // length of 57.
        return ByteTypesConverter.Combine(
            ByteTypesConverter.getBytes(body.Length + 4, 2),
            ByteTypesConverter.getBytes(body.Sum(b => b), 2),
            body);
    }

    public override void OnFrame()
    {
        if (state == State.inProgress && core.Clock.RealNow - _startedAt > MostSeconds)
        {
            Fail("the server does not answer");
        }
    }

    public override void Close() => Reset();

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            PreloginStart();
        }
        else
        {
            // Leaving inProgress by success, failure or timeout ends the attempt here, including a
            // socket call still waiting.
            Reset();
        }
    }

    private static (string Host, int Port) GetHost(string endPoint)
    {
        if (string.IsNullOrWhiteSpace(endPoint))
        {
            Log.Error("PreloginTask.GetPort.GetHost: Endpoint descriptor may not be empty.");
        }

        // Expects host and port parted by a colon: name:80 gives name and 80.
        var parts = endPoint.Split(':');
        return (parts[0], GetPort(parts[1]));
    }

    private static int GetPort(string text)
    {
        if (!int.TryParse(text, out var port) || port is < 0 or > ushort.MaxValue)
        {
            Log.Error($"PreloginTask.GetPort.ERROR: Invalid end point port '{text}'");
        }

        return port;
    }

    private static async Task<byte[]> Ask(string endPoint, byte[] request, CancellationToken stop)
    {
        var (host, port) = GetHost(endPoint);
        // Only the first address found is tried; an exception here or in a socket call reaches the
        // catch in PreloginStart.
        var addresses = await Dns.GetHostAddressesAsync(host, stop).ConfigureAwait(false);
        using var socket = new Socket(addresses[0].AddressFamily, SocketType.Stream, ProtocolType.Tcp)
        {
            ReceiveBufferSize = ReplySize,
            SendBufferSize = ReplySize,
            NoDelay = true,
        };
        await socket.ConnectAsync(new IPEndPoint(addresses[0], port), stop).ConfigureAwait(false);
        await socket.SendAsync(request, stop).ConfigureAwait(false);

        // The answer is one block.
        var reply = new byte[ReplySize];
        // Trims the buffer to the bytes received. If the server closes without sending, the result
        // is an empty array, which Take handles as a case of its own.
        return reply[..await socket.ReceiveAsync(reply, stop).ConfigureAwait(false)];
    }

    private async void PreloginStart()
    {
        // With this value the elapsed time is hugely negative, so OnFrame cannot time out during
        // the search for servers. The 30 seconds start only when the request is about to be made.
        _startedAt = double.MaxValue;
        var attempt = _attempt = new CancellationTokenSource();
        try
        {
            var areThere = await core.FindServers();
            // The task may have been closed or restarted during the wait; only the attempt still
            // held in the field may change the state.
            if (attempt != _attempt)
            {
                return;
            }

            if (!areThere)
            {
                Fail("there are no servers");
                return;
            }

            _startedAt = core.Clock.RealNow;
            var gs = core.gs;
            var request = BuildRequest(
                gs.buildVersion, (int)gs.GetPlatformType(), gs.serverVersion, DateTimeUtils.GetCurrentTime(), core.Stage.Device.Facts.Id);
            mmx.print($"connect : {gs.preloginAddress}");
            var reply = await core.Stage.Background.Run(() => Ask(gs.preloginAddress, request, attempt.Token));
            if (attempt == _attempt)
            {
                Take(reply);
            }
        }
        catch (Exception error)
        {
            // Whatever becomes of an attempt that was given up concerns nobody.
            if (attempt == _attempt)
            {
                Fail(error.Message);
            }
        }
    }

    private void Take(byte[] reply)
    {
        var environment = core.environmentSettings;
        if (reply.Length == 0)
        {
            // Closed without a word: the servers are going down. What is known of the environment still holds.
            environment.environmentStatus = EnvironmentState.offline;
            state = State.ended;
            return;
        }

        // A reply of 1 to 4 bytes has no status byte and counts as offline, so it then fails the
        // length check below.
        var status = reply.Length > StatusOffset ? (EnvironmentState)reply[StatusOffset] : EnvironmentState.offline;
        if (status is EnvironmentState.offline or EnvironmentState.online)
        {
            // At least 19 bytes are needed: 18 before the host name and one of the name itself.
            if (reply.Length <= HostOffset)
            {
                Fail("the answer is cut short");
                return;
            }

            environment.environmentStatus = status;
            environment.isProd = reply[5] != 0;
            environment.debugMask = (DebugMask)ByteTypesConverter.getUInt16(reply, 6);
            environment.environment = (EEnvironment)ByteTypesConverter.getUInt16(reply, 8);
            environment.bundlesJSONVersion = ByteTypesConverter.getUInt16(reply, 10);
            environment.gameSettingsJSONVersion = ByteTypesConverter.getUInt16(reply, 12);
            environment.loginPort = ByteTypesConverter.getUInt16(reply, 14);
            environment.loginHost = Encoding.UTF8.GetString(reply, HostOffset, reply.Length - HostOffset);
            Log.Enabled = environment.debugMask.HasFlag(DebugMask.DebugEnabled);
            // The settings are filled in before the state changes and PRELOGIN_END is sent, so
            // listeners can read them.
            state = State.ended;
            Messages.Send(MsgName.PRELOGIN_END, environment.GetBuildVersion());
            return;
        }

        Log.Error($"BuildVersion: {core.gs.buildVersion}, {core.CurrentPhase?.GetType().Name}.PreloginTask.server.status: {(int)status}");
        // Any other status ends the task without failing it. Only the status and the error text
        // are stored; the login address and versions keep their earlier values, and PRELOGIN_END
        // is not sent.
        environment.environmentStatus = status;
        error = $"Environment error code: {status}";
        Log.Error(error);
        state = State.ended;
    }

    private void Fail(string reason)
    {
        error = $"Prelogin connect error: {reason}";
        Log.Error(error);
        state = State.fail;
    }

    private void Reset()
    {
        _attempt?.Cancel();
        _attempt = null;
    }
}
