using System.Buffers.Binary;
using System.Net;
using System.Text;

namespace Velmora.Services;

/// <summary>
/// Tells a starting client where to go and which content to use. One request, one answer, and the
/// connection closes. Numbers are big-endian here, unlike everywhere else.
/// </summary>
internal sealed class PreLoginHost(ServiceHostOptions options, Func<PreLoginReply> reply, Action<string> log)
    : TcpService("pre-login", options.Clock, log)
{
    private const int LengthSize = 2;
    private const int RequestSize = 21;
    private const int MostIdBytes = 1000;
    private const int InterfaceVersion = 2;

    protected override async Task Serve(Connection connection)
    {
        var request = new byte[RequestSize + MostIdBytes];
        if (!await Fill(connection, request.AsMemory(0, LengthSize)).ConfigureAwait(false))
        {
            return;
        }

        var length = BinaryPrimitives.ReadUInt16BigEndian(request);
        if (length < RequestSize || length > request.Length)
        {
            throw new WireFaultException($"a request of {length} bytes");
        }

        if (!await Fill(connection, request.AsMemory(LengthSize, length - LengthSize)).ConfigureAwait(false))
        {
            return;
        }

        connection.Send(Answer(request.AsSpan(0, length)));

        // The client closes once it has read the answer; we must not do so before it has.
        while (await connection.Receive(request).ConfigureAwait(false) > 0)
        {
        }
    }

    protected override TimeSpan Patience(Connection connection) => TimeSpan.FromSeconds(30);

    private static async Task<bool> Fill(Connection connection, Memory<byte> part)
    {
        while (part.Length > 0)
        {
            var count = await connection.Receive(part).ConfigureAwait(false);
            if (count == 0)
            {
                return false;
            }

            part = part[count..];
        }

        return true;
    }

    private byte[] Answer(ReadOnlySpan<byte> request)
    {
        var idLength = BinaryPrimitives.ReadUInt16BigEndian(request[19..]);
        if (Checksum(request) != BinaryPrimitives.ReadUInt16BigEndian(request[2..]) || idLength != request.Length - RequestSize)
        {
            throw new WireFaultException("a request that does not match its checksum or length");
        }

        var current = reply();
        var build = BinaryPrimitives.ReadUInt16BigEndian(request[5..]);
        var serverVersion = BinaryPrimitives.ReadUInt16BigEndian(request[9..]);
        var status = current.Status;
        if (status == PreLoginStatus.Online)
        {
            status = request[4] != InterfaceVersion || serverVersion != options.ServerVersion ? PreLoginStatus.WrongServerVersion
                : build < options.OldestBuild ? PreLoginStatus.BuildTooOld
                : PreLoginStatus.Online;
        }

        return Write(current, status);
    }

    /// <summary>The sum of all that follows the length and the checksum itself.</summary>
    private static ushort Checksum(ReadOnlySpan<byte> message)
    {
        var sum = 0;
        foreach (var value in message[4..])
        {
            sum += value;
        }

        return (ushort)sum;
    }

    private static byte[] Write(PreLoginReply reply, PreLoginStatus status)
    {
        var host = Encoding.UTF8.GetBytes(IPAddress.Loopback.ToString());
        var answer = new byte[18 + host.Length];
        answer[4] = (byte)status;
        answer[5] = 0; // not a production environment
        Put(6, reply.DebugMask);
        Put(8, reply.Environment);
        Put(10, reply.BundleListVersion);
        Put(12, reply.SettingsVersion);
        Put(14, reply.LoginPort);
        host.CopyTo(answer, 18);
        Put(0, (ushort)answer.Length);
        Put(2, Checksum(answer));
        return answer;

        void Put(int offset, ushort value) => BinaryPrimitives.WriteUInt16BigEndian(answer.AsSpan(offset), value);
    }
}
