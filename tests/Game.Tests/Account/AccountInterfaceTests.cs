/*
 * Compares the Account class with the published AccountInterface in both directions. For calls
 * from the server and for properties, Handler.Find must give a method of Account whose parameters
 * fit. For requests to the server, a real game is started and logged in, the BaseMethods that are
 * not in NotCalled are sent through the Account method of the same or the Renamed name, and the
 * logs of both sides are then searched for errors.
 */
using Velmora.Game.Net;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>The client's account and the interface both sides publish must not drift apart.</summary>
public sealed class AccountInterfaceTests
{
    /// <summary>Requests whose operation has another name.</summary>
    private static readonly Dictionary<string, string> Renamed = new()
    {
        ["buySpecialOffer"] = "buyStoreOffer",
        ["reqAddFUESpin"] = "add_fue_spin",
        ["cheatsRewardCalendarNewDay"] = "cheatNewRewardCalendarDay",
        ["reqOnClientEnabled"] = "__init__",
        ["reqSetServerDifTime"] = "set_server_time",
    };

    /// <summary>Requests that end the session, or that only start with something to buy.</summary>
    private static readonly HashSet<string> NotCalled =
        ["reqOnClientEnabled", "reqSetServerDifTime", "reqGoodBye", "cheatSuicide", "cheatsWorldComlete", "buyStoreOffer", "buySpecialOffer"];

    public static TheoryData<string> ClientMethods => [.. AccountInterface.ClientMethods.Select(method => method.Name)];

    public static TheoryData<string> Properties => [.. AccountInterface.Properties.Select(property => property.Name)];

    [Theory]
    [MemberData(nameof(ClientMethods))]
    public void Every_call_of_the_server_has_a_handler_that_takes_its_arguments(string name)
    {
        var expected = AccountInterface.FindClientMethod(name)!.Arguments.Select(argument => argument.Type).ToList();
        var handler = Handler.Find(typeof(Account), name);
        Assert.NotNull(handler);
        // The counts are compared first because Zip stops at the shorter list and would hide a
        // missing or surplus parameter.
        Assert.Equal(expected.Count, handler.Parameters.Count);
        Assert.All(expected.Zip(handler.Parameters), pair => Assert.True(Takes(pair.Second, pair.First), $"{name}: {pair.Second} for {pair.First}"));
    }

    /// <summary>
    /// A setter takes one object, the old value. A missing setter yields an empty list, which fails
    /// against the single expected type.
    /// </summary>
    [Theory]
    [MemberData(nameof(Properties))]
    public void Every_property_has_its_setter(string name) =>
        Assert.Equal([typeof(object)], Handler.Find(typeof(Account), "set_" + name)?.Parameters ?? []);

    [Fact]
    public void Every_request_reaches_the_services_in_the_form_they_expect()
    {
        using var game = GameDriver.Start(new() { Services = options => options with { DebugMask = 0x401 } });
        game.WaitUntil(() => GameManager.account is { } player && player.dbid != 0 && game.Core.IsLogedInToGameServer(), "logged in").Seconds(1);
        var account = GameManager.account!;
        // Errors from start and login are skipped later, so that those the requests cause are what
        // counts.
        var before = game.Errors.Count;

        foreach (var request in AccountInterface.BaseMethods.Where(request => !NotCalled.Contains(request.Name)))
        {
            var operation = typeof(Account).GetMethod(Renamed.GetValueOrDefault(request.Name, request.Name));
            Assert.True(operation is not null, $"Nothing sends {request.Name}.");
            operation.Invoke(account, [.. operation.GetParameters().Select(parameter => Sample(parameter.ParameterType))]);
        }

        // Gives both sides time to handle the requests before their logs are read.
        game.Seconds(1);
        Assert.DoesNotContain(game.Errors.Skip(before), error => error.Contains("baseCall", StringComparison.Ordinal));
        // Without its first letter the word is found in either spelling, Exception or exception.
        Assert.DoesNotContain(game.ServicesLog, line => line.Contains("xception", StringComparison.Ordinal));
        // A changed or missing account would mean that a request ended the session.
        Assert.Same(account, GameManager.account);
    }

    /// <summary>
    /// An enum may stand for a byte, but the other numbers need their exact type. Kinds not named
    /// here must arrive as a read-only list of objects.
    /// </summary>
    private static bool Takes(Type parameter, WireType type) => type.Kind switch
    {
        WireKind.UInt8 => parameter == typeof(byte) || parameter.IsEnum,
        WireKind.UInt16 => parameter == typeof(ushort),
        WireKind.UInt32 => parameter == typeof(uint),
        WireKind.UInt64 => parameter == typeof(ulong),
        WireKind.Int8 => parameter == typeof(sbyte),
        WireKind.Int16 => parameter == typeof(short),
        WireKind.Int32 => parameter == typeof(int),
        WireKind.Int64 => parameter == typeof(long),
        WireKind.Float => parameter == typeof(float),
        WireKind.Double => parameter == typeof(double),
        WireKind.Bool => parameter == typeof(bool),
        WireKind.Unicode => parameter == typeof(string),
        WireKind.FixedDict => parameter == typeof(IDictionary<string, object?>),
        _ => parameter == typeof(IReadOnlyList<object?>),
    };

    /// <summary>
    /// Strings and interfaces have no parameterless constructor, so they get their value here. The
    /// rest are made by Activator, which gives zero for numbers and enums; a new parameter type it
    /// cannot create needs its own arm.
    /// </summary>
    private static object Sample(Type type) => type switch
    {
        _ when type == typeof(string) => "Ada",
        _ when type == typeof(IReadOnlyList<ulong>) => new List<ulong> { 8, 9 },
        _ when type == typeof(IEnumerable<Account.TCardToSend>) => new[] { new Account.TCardToSend(1, 2) },
        _ => Activator.CreateInstance(type)!,
    };
}
