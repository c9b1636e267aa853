/*
 * Looks up a host's addresses and tries a TCP connection to one of them, reporting each step in a
 * small console. bt_get_dns puts the addresses it finds into the IPv4 and IPv6 fields, from which
 * bt_con_ipv4 and bt_con_ipv6 take theirs for Connect. One socket is held at a time: Connect
 * replaces it, bt_close lets it go, and OnUpdate shows its state through ShowSocket. The console
 * is made in init, which has to run before a lookup or a connection.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Velmora.Game;

/// <summary>Tries out whether a server can be found and reached from here.</summary>
public sealed partial class DebugPanel
{
    private const int SocketConsoleLines = 9;
    private const int BufferSize = 1024;

    [FromTemplate] private Text st_status = null!;
    [FromTemplate] private Text st_console = null!;
    [FromTemplate] private TextField st_host = null!;
    [FromTemplate] private TextField st_ipv4 = null!;
    [FromTemplate] private TextField st_ipv6 = null!;
    [FromTemplate] private TextField st_port = null!;
    [FromTemplate] private Toggle st_blocking = null!;
    [FromTemplate] private Toggle st_exclusive_address_use = null!;
    [FromTemplate] private Toggle st_no_delay = null!;

    private DConsole console = null!;
    private Socket? st_socket;

    public void bt_get_dns()
    {
        console.writeln($"Dns.GetHostAddresses: {st_host.Value}");
        IPAddress[] hosts;
        try
        {
            hosts = Dns.GetHostAddresses(st_host.Value);
        }
        catch (Exception error) when (error is SocketException or ArgumentException)
        {
            // A failed lookup is treated as one that found nothing, so the lines below report it.
            hosts = [];
        }

        console.writeln(string.Create(CultureInfo.InvariantCulture, $"Dns.GetHostAddresses.hosts.Lengt: {hosts.Length}"));
        if (hosts.Length == 0)
        {
            console.writeln("Dns.GetHostAddresses not found any IP");
        }

        // With several addresses of one family, the last one stays in the field.
        foreach (var host in hosts)
        {
            console.writeln($"Dns.GetHostAddresses.IPAddress: {host} - {host.AddressFamily}");
            (host.AddressFamily == AddressFamily.InterNetworkV6 ? st_ipv6 : st_ipv4).Value = host.ToString();
        }
    }

    public void bt_con_ipv4() => Connect(nameof(bt_con_ipv4), AddressFamily.InterNetwork, st_ipv4.Value);

    public void bt_con_ipv6() => Connect(nameof(bt_con_ipv6), AddressFamily.InterNetworkV6, st_ipv6.Value);

    public void bt_close()
    {
        st_socket?.Dispose();
        st_socket = null;
        // OnDestroyed calls this too, possibly before init has made the console.
        console?.clear();
    }

    private void Connect(string caller, AddressFamily family, string address)
    {
        console.writeln($"{caller}.start");
        st_socket?.Dispose();
        try
        {
            st_socket = new Socket(family, SocketType.Stream, ProtocolType.Tcp)
            {
                ReceiveBufferSize = BufferSize,
                SendBufferSize = BufferSize,
                ExclusiveAddressUse = st_exclusive_address_use.IsOn,
                NoDelay = st_no_delay.IsOn,
            };
            // Digits only, up to 65535; anything else, such as "65536" or "-1", gives port 0.
            var port = ushort.TryParse(st_port.Value, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
            var target = new IPEndPoint(IPAddress.Parse(address), port);
            console.writeln($" Connect: {target}");
            // Holds up the calling thread for up to five seconds. A refused connection comes out
            // of Wait as an AggregateException, which is why the log asks for the base exception.
            if (!st_socket.ConnectAsync(target).Wait(TimeSpan.FromSeconds(5)))
            {
                throw new SocketException((int)SocketError.TimedOut);
            }

            // Set only once connected, so the toggle has no part in the attempt itself.
            st_socket.Blocking = st_blocking.IsOn;
        }
        catch (Exception error) when (error is SocketException or FormatException or AggregateException)
        {
            console.writeln($"{caller}.socket.connect ERROR.");
            Log.Error($"{caller}.socket.connect ERROR: {error.GetBaseException().Message}");
        }
    }

    private void ShowSocket()
    {
        // Without a socket the last text stays, also after bt_close.
        if (st_socket is { } socket)
        {
            st_status.Value = $"SocketType: {socket.SocketType}, Connected: {socket.Connected}, ProtocolType: {socket.ProtocolType}, Ttl: 0";
        }
    }
}
