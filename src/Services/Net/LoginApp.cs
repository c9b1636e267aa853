using System.Net;

namespace Velmora.Services;

/// <summary>Finds the player by the client's proof and sends the client on to the base app with a ticket.</summary>
internal sealed class LoginApp(PlayerFinder finder, Tickets tickets, Func<int> basePort, TimeProvider clock, Action<string> log)
    : MessageService("login app", Publication.ToLoginApp, clock, log)
{
    private const int ComponentType = 2;

    protected override TimeSpan Patience(Connection connection) => TimeSpan.FromMinutes(2);

    protected override ValueTask Receive(Connection connection, ushort messageId, ReadOnlyMemory<byte> body)
    {
        connection.Send(messageId switch
        {
            MessageId.LoginappHello => Replies.Hello(body, ComponentType),
            MessageId.LoginappImportClientMessages =>
                Replies.Raw(MessageId.ClientImportClientMessages, Publication.LoginAppMessages),
            MessageId.LoginappImportServerErrors =>
                Replies.Raw(MessageId.ClientImportServerErrorsDescr, Publication.ErrorTexts),
            MessageId.LoginappClientActiveTick => Replies.Heartbeat,
            _ => Login(connection, body.Span),
        });
        return ValueTask.CompletedTask;
    }

    private byte[] Login(Connection connection, ReadOnlySpan<byte> body)
    {
        var reader = new WireReader(body);
        reader.ReadInt8();
        var clientData = reader.ReadBlob().ToArray();
        reader.ReadString(); // The same for every client.
        var password = reader.ReadString();
        reader.ExpectEnd();

        try
        {
            var found = finder.Find(clientData);
            var ticket = tickets.Issue(found, password);
            return Replies.Variable(MessageId.ClientLoginSuccessfully, writer =>
            {
                writer.WriteString(ticket);
                writer.WriteString(IPAddress.Loopback.ToString());
                writer.WriteUInt16((ushort)basePort());
                writer.WriteBlob([]);
            });
        }
        catch (LoginRefusedException refusal)
        {
            Log($"{connection.Name}: a login was refused ({refusal.Code}: {refusal.Message})");
            return Replies.Variable(MessageId.ClientLoginFailed, writer =>
            {
                writer.WriteUInt16((ushort)refusal.Code);
                writer.WriteBlob([]);
            });
        }
    }
}
