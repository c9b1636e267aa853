/*
 * Turns names of the account's properties and client methods into places in the AccountInterface
 * lists, and places into ids for the wire. A place counts from 0 and an id from 1, so IdAt adds
 * one and BaseMethod takes it off again. The order of those lists decides the ids: moving an entry
 * renumbers those it passes.
 */
using System.Collections.Frozen;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Numbers under which the account's properties and methods travel: their places, from 1.</summary>
internal static class AccountIds
{
    private static readonly FrozenDictionary<string, int> PropertyPlaces =
        AccountInterface.Properties.Index().ToFrozenDictionary(entry => entry.Item.Name, entry => entry.Index);

    private static readonly FrozenDictionary<string, int> ClientMethodPlaces =
        AccountInterface.ClientMethods.Index().ToFrozenDictionary(entry => entry.Item.Name, entry => entry.Index);

    public static ushort IdAt(int place) => (ushort)(place + 1);

    public static int PlaceOfProperty(string name) =>
        PropertyPlaces.TryGetValue(name, out var place)
            ? place
            : throw new ArgumentException($"the account has no property \"{name}\"", nameof(name));

    public static int PlaceOfClientMethod(string name) =>
        ClientMethodPlaces.TryGetValue(name, out var place)
            ? place
            : throw new ArgumentException($"the client has no method \"{name}\"", nameof(name));

    /// <summary>
    /// Id 0 and ids past the end of the list give null, so the caller needs no range check of its
    /// own.
    /// </summary>
    public static WireMethod? BaseMethod(ushort id) =>
        id >= 1 && id <= AccountInterface.BaseMethods.Count ? AccountInterface.BaseMethods[id - 1] : null;
}
