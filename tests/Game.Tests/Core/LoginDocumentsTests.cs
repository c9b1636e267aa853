/*
 * Checks what is exchanged around login: the bytes of the pre-login request, a cut-off answer sent
 * over a loopback socket, and the JSON text of the login document. Each test builds its own
 * objects, so nothing is shared between them.
 */
using System.Net;
using System.Net.Sockets;
using System.Text.Json;

namespace Velmora.Game.Tests;

public sealed class LoginDocumentsTests
{
    /// <summary>
    /// 0018 is the length of the whole request, 24 bytes. 01AF is 431, the sum of the bytes after
    /// it: 2+123+1+7+1+3+97+98+99.
    /// </summary>
    [Fact]
    public void The_pre_login_request_has_its_length_and_checksum() => Assert.Equal(
        "001801AF02007B00010007000000000000010000" + "03616263",
        Convert.ToHexString(PreloginTask.BuildRequest(123, 1, 7, 256, "abc")));

    [Fact]
    public void A_pre_login_answer_cut_short_changes_nothing()
    {
        using var app = new App();
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        // Port 0 lets the system choose, so the address is known only after Start.
        app.Core.gs.preloginAddress = server.LocalEndpoint.ToString()!;
        _ = Task.Run(async () =>
        {
            using var client = await server.AcceptTcpClientAsync();
            await client.GetStream().WriteAsync(new byte[] { 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 9 });
        });

        Assert.Equal(State.fail, app.Run(new PreloginTask()).state);
        Assert.Equal(EEnvironment.local, app.Core.environmentSettings.environment);
    }

    [Fact]
    public void Whatever_a_value_holds_the_document_stays_json()
    {
        var json = new LoginString();
        json.Start();
        json.AddAttribute("id", "a\"b\\c\nd");
        json.AddAttributeWithoutBaffles("reg", "true");
        using var read = JsonDocument.Parse(json.End());
        Assert.Equal("a\"b\\c\nd", read.RootElement.GetProperty("id").GetString());
        Assert.True(read.RootElement.GetProperty("reg").GetBoolean());
    }
}
