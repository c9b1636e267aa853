using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Where the game is played: takes players in by their tickets and passes their requests to the rules.</summary>
internal sealed class BaseApp(GameWorld world, Tickets tickets, TimeProvider clock, Action<string> log)
    : MessageService("base app", Publication.ToBaseApp, clock, log)
{
    private const int ComponentType = 6;

    // A client whose window is paused sends nothing and still expects its session.
    private static readonly TimeSpan PlayerPatience = TimeSpan.FromHours(1);
    private static readonly TimeSpan StrangerPatience = TimeSpan.FromMinutes(2);

    protected override TimeSpan Patience(Connection connection) =>
        connection.Owner is Session ? PlayerPatience : StrangerPatience;

    protected override async ValueTask Receive(Connection connection, ushort messageId, ReadOnlyMemory<byte> body)
    {
        switch (messageId)
        {
            case MessageId.BaseappHello:
                connection.Send(Replies.Hello(body, ComponentType));
                break;
            case MessageId.BaseappImportClientMessages:
                connection.Send(Replies.Raw(MessageId.ClientImportClientMessages, Publication.BaseAppMessages));
                break;
            case MessageId.BaseappImportEntityDef:
                connection.Send(Replies.Raw(MessageId.ClientImportClientEntityDef, Publication.EntityDefinition));
                break;
            case MessageId.BaseappClientActiveTick:
                connection.Send(Replies.Heartbeat);
                break;
            case MessageId.BaseappLogin:
                await Login(connection, body).ConfigureAwait(false);
                break;
            case MessageId.BaseappRelogin:
                await Relogin(connection, body).ConfigureAwait(false);
                break;
            case MessageId.EntityRemoteMethodCall:
                var session = connection.Owner as Session ?? throw new WireFaultException("a request before the login");
                var (method, arguments) = ReadCall(session, body.Span);
                await world.Handle(connection, session, method, arguments).ConfigureAwait(false);
                break;
        }
    }

    protected override ValueTask Left(Connection connection) =>
        connection.Owner is Session session ? new(world.Lost(connection, session)) : ValueTask.CompletedTask;

    private static (WireMethod Method, object[] Arguments) ReadCall(Session session, ReadOnlySpan<byte> body)
    {
        var reader = new WireReader(body);
        var entityId = reader.ReadInt32();
        var methodId = reader.ReadUInt16();
        if (entityId != session.EntityId || AccountIds.BaseMethod(methodId) is not { } method)
        {
            throw new WireFaultException($"a request {methodId} to entity {entityId}");
        }

        var arguments = new object[method.Arguments.Count];
        for (var i = 0; i < arguments.Length; i++)
        {
            arguments[i] = WireValues.Read(ref reader, method.Arguments[i].Type);
        }

        reader.ExpectEnd();
        return (method, arguments);
    }

    private async Task Login(Connection connection, ReadOnlyMemory<byte> body)
    {
        var (name, password) = ReadNames(body.Span);
        if (connection.Owner is not null)
        {
            throw new WireFaultException("a second login");
        }

        if (tickets.Use(name, password) is { } ticket)
        {
            await world.Enter(connection, name, ticket.DbId, ticket.IsRegistered).ConfigureAwait(false);
        }
        else
        {
            connection.Send(Replies.Failure(MessageId.ClientLoginBaseappFailed, FailureCode.TicketNotValid));
        }

        static (string, string) ReadNames(ReadOnlySpan<byte> body)
        {
            var reader = new WireReader(body);
            var names = (reader.ReadString(), reader.ReadString());
            reader.ExpectEnd();
            return names;
        }
    }

    private async Task Relogin(Connection connection, ReadOnlyMemory<byte> body)
    {
        var (name, uuid, entityId) = Read(body.Span);
        if (connection.Owner is not null)
        {
            throw new WireFaultException("a second login");
        }

        if (!await world.Return(connection, name, uuid, entityId).ConfigureAwait(false))
        {
            connection.Send(Replies.Failure(MessageId.ClientReloginBaseappFailed, FailureCode.SessionNotFound));
        }

        static (string, ulong, int) Read(ReadOnlySpan<byte> body)
        {
            var reader = new WireReader(body);
            var name = reader.ReadString();
            reader.ReadString(); // The password proved the login; the ticket and the uuid prove the return.
            var session = (name, reader.ReadUInt64(), reader.ReadInt32());
            reader.ExpectEnd();
            return session;
        }
    }
}
