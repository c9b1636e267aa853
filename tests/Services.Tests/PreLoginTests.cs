/*
 * Sends a hand-built request to the pre-login port and checks the answer by offset: the result in
 * byte 4, big-endian words from 6 on, and the address as text from 18 to the end.
 */
using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text;

namespace Velmora.Services.Tests;

public class PreLoginTests
{
    /// <summary>
    /// With 100 as the oldest build, 99 gives 3 while online. Under InternalError the same build
    /// gives 6, so the status goes before the build.
    /// </summary>
    [Theory]
    [InlineData(PreLoginStatus.Online, 1, 123, 1)]
    [InlineData(PreLoginStatus.Online, 2, 123, 2)]
    [InlineData(PreLoginStatus.Online, 1, 99, 3)]
    [InlineData(PreLoginStatus.Offline, 1, 123, 0)]
    [InlineData(PreLoginStatus.InternalError, 1, 99, 6)]
    public async Task Tells_the_client_whether_and_where(PreLoginStatus status, int serverVersion, int build, int expected)
    {
        await using var services = await Fixture.Start(options => options with { OldestBuild = 100, DebugMask = 0x401 });
        services.Host.Status = status;

        var answer = await Ask(services.Addresses.PreLoginPort, serverVersion, build);

        Assert.Equal(expected, answer[4]);
        Assert.Equal(0, answer[5]);
        Assert.Equal(
            [0x401, 6, 1, 1, services.Addresses.LoginPort],
            new[] { 6, 8, 10, 12, 14 }.Select(offset => (int)BinaryPrimitives.ReadUInt16BigEndian(answer.AsSpan(offset))));
        Assert.Equal("127.0.0.1", Encoding.UTF8.GetString(answer, 18, answer.Length - 18));
    }

    private static async Task<byte[]> Ask(int port, int serverVersion, int build)
    {
        byte[] request = [0, 24, 0, 0, 2, 0, (byte)build, 0, 1, 0, (byte)serverVersion, 0, 0, 0, 0, 0, 0, 1, 0, 0, 3, 97, 98, 99];
        // The sum of the bytes from offset 4 on goes into bytes 2 and 3, so it has to be taken
        // after build and version are in place. For version 1 and build 123 it is 425.
        BinaryPrimitives.WriteUInt16BigEndian(request.AsSpan(2), (ushort)request.Skip(4).Sum(value => value));
        using var socket = new TcpClient("127.0.0.1", port);
        await socket.GetStream().WriteAsync(request);

        // The client receives just once, so the answer has to come in one piece.
        var answer = new byte[1024];
        var count = await socket.GetStream().ReadAsync(answer).AsTask().WaitAsync(TimeSpan.FromSeconds(20));
        return answer[..count];
    }
}
