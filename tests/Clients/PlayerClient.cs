/*
 * Plays one account against the login app and the base app. Login is the only way to get an
 * instance: it takes a ticket and a port from the login app, fetches the definition, enters the
 * base app and checks the order of the first messages. Afterwards Request sends calls, while Ask
 * and ExpectCall read through NextCall, which takes property updates into Properties on the way.
 * Nothing is read in the background, so Properties is only as fresh as the last read. Relogin
 * replaces the connection and keeps the rest.
 */
using System.Text;
using Velmora.Services;

namespace Velmora.Tests;

/// <summary>A client that goes the whole way from the login app to its account.</summary>
public sealed class PlayerClient : IDisposable
{
    private PlayerClient(WireClient connection, string ticket, Definition definition) =>
        (Connection, Ticket, Definition) = (connection, ticket, definition);

    public WireClient Connection { get; private set; }

    public string Ticket { get; }

    public Definition Definition { get; }

    /// <summary>
    /// Relogin sends this value and, on success, stores the one that comes back for the next time.
    /// </summary>
    public ulong Uuid { get; private set; }

    public int EntityId { get; private set; }

    /// <summary>The latest value of every property received.</summary>
    public Dictionary<string, object> Properties { get; } = [];

    /// <summary>
    /// The id goes into the JSON as it is, so it must hold nothing that JSON would need escaped.
    /// </summary>
    public static string Device(string id) =>
        $$"""{"command":"login","client_type":"0","new_type":"di","new":{"id":"{{id}}"},"old_type":"","old":{},"device_id":"x"}""";

    /// <summary>Asks the login app; the reply, whichever it is.</summary>
    public static async Task<(string Name, BinaryReader Body)> AskLogin(ServiceAddresses addresses, string clientData)
    {
        // The connection closes on return, but the body can still be read, because it lies in
        // memory.
        using var login = await WireClient.Connect(addresses.LoginPort);
        await login.Greet("Loginapp");
        await login.Send("Loginapp_login", (sbyte)7, Encoding.UTF8.GetBytes(clientData), "Velmora", "secret");
        // Next gives null for a closed connection, and Value then throws.
        return (await login.Next())!.Value;
    }

    public static async Task<PlayerClient> Login(ServiceAddresses addresses, string clientData)
    {
        var (reply, body) = await AskLogin(addresses, clientData);
        Assert.Equal("Client_onLoginSuccessfully", reply);
        var (ticket, host, port) = (WireClient.Text(body), WireClient.Text(body), body.ReadUInt16());
        Assert.Equal(("127.0.0.1", addresses.BasePort), (host, port));

        var connection = await WireClient.Connect(port);
        await connection.Greet("Baseapp");
        await connection.Send("Baseapp_importClientEntityDef");
        // Must come before the first update, whose property ids can't be read without it.
        var definition = new Definition(await connection.Expect("Client_onImportClientEntityDef"));
        var player = new PlayerClient(connection, ticket, definition);
        await connection.Send("Baseapp_loginBaseapp", ticket, "secret");

        // All properties come before the entity, in the one update a client keeps for it.
        player.TakeUpdate(await connection.Expect("Client_onUpdatePropertys"));
        // Compared as sequences: the first update must hold every property, in the order of the
        // definition.
        Assert.Equal(definition.PropertyNames, player.Properties.Keys);
        var created = await connection.Expect("Client_onCreatedProxies");
        (player.Uuid, var entityId) = (created.ReadUInt64(), created.ReadInt32());
        Assert.Equal("Account", WireClient.Text(created));
        // TakeUpdate has set EntityId from the update; the entity created must be the same one.
        Assert.Equal(player.EntityId, entityId);
        Assert.NotEqual(0ul, player.Uuid);
        return player;
    }

    /// <summary>
    /// The run-time type of each argument decides its bytes: a plain 5 goes out as four bytes,
    /// (byte)5 as one. The caller must match the types of the method.
    /// </summary>
    public Task Request(string method, params object[] arguments) =>
        Connection.Send("Entity_onRemoteMethodCall", [EntityId, Definition.BaseMethod(method), .. arguments]);

    /// <summary>Asks, and reads every call up to the answer of a ping that is sent after it.</summary>
    public async Task<List<(string Name, object[] Arguments)>> Ask(string method, params object[] arguments)
    {
        await Request(method, arguments);
        // The ping marks the end, which holds as long as answers come in the order of the
        // requests. If A, B and onPing arrive, the result is A and B.
        await Request("ping");
        List<(string, object[])> calls = [];
        while (await NextCall() is { Name: not "onPing" } call)
        {
            calls.Add(call);
        }

        return calls;
    }

    /// <summary>Reads until the client method is called, taking in the properties on the way.</summary>
    public async Task<object[]> ExpectCall(string method)
    {
        while (true)
        {
            // Calls of other methods are dropped, so wait for them in the order they come.
            var call = await NextCall();
            if (call.Name == method)
            {
                return call.Arguments;
            }
        }
    }

    /// <summary>Loses the connection and comes back by a new one; the reply.</summary>
    public async Task<(string Name, BinaryReader Body)> Relogin(ServiceAddresses addresses)
    {
        Connection.Dispose();
        // Works on the disposed client, since ConnectAgain takes only its message tables.
        Connection = await Connection.ConnectAgain(addresses.BasePort);
        await Connection.Send("Baseapp_reloginBaseapp", Ticket, "secret", Uuid, EntityId);
        var reply = (await Connection.Next())!.Value;
        if (reply.Name == "Client_onReloginBaseappSuccessfully")
        {
            // The reader is now past these eight bytes, also for the caller who gets the reply.
            Uuid = reply.Body.ReadUInt64();
        }

        return reply;
    }

    public void Dispose() => Connection.Dispose();

    private async Task<(string Name, object[] Arguments)> NextCall()
    {
        while (true)
        {
            var (name, body) = (await Connection.Next())!.Value;
            if (name == "Client_onUpdatePropertys")
            {
                TakeUpdate(body);
                continue;
            }

            // Only updates and calls to this entity are accepted; another message fails the test
            // instead of being passed over.
            Assert.Equal("Client_onRemoteMethodCall", name);
            Assert.Equal(EntityId, body.ReadInt32());
            return Definition.ReadCall(body);
        }
    }

    private void TakeUpdate(BinaryReader body)
    {
        EntityId = body.ReadInt32();
        foreach (var (name, value) in Definition.ReadUpdate(body))
        {
            Properties[name] = value;
        }
    }
}
