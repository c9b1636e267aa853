using System.Collections.Frozen;

namespace Velmora.GameData;

/// <summary>
/// The one description of the entity "Account": what the services push, what they call on the
/// client, and what the client asks of them. The services publish their entity definition from it
/// and the client dispatches by it. Spelling of names is part of the protocol.
/// </summary>
public static partial class AccountInterface
{
    public const string EntityName = "Account";

    public static WireProperty? FindProperty(string name) => Index.Properties.GetValueOrDefault(name);

    public static WireMethod? FindClientMethod(string name) => Index.ClientMethods.GetValueOrDefault(name);

    public static WireMethod? FindBaseMethod(string name) => Index.BaseMethods.GetValueOrDefault(name);

    // A class of its own, so that the tables in the other files are complete before they are indexed.
    private static class Index
    {
        public static readonly FrozenDictionary<string, WireProperty> Properties =
            AccountInterface.Properties.ToFrozenDictionary(property => property.Name);

        public static readonly FrozenDictionary<string, WireMethod> ClientMethods =
            AccountInterface.ClientMethods.ToFrozenDictionary(method => method.Name);

        public static readonly FrozenDictionary<string, WireMethod> BaseMethods =
            AccountInterface.BaseMethods.ToFrozenDictionary(method => method.Name);
    }
}
