/*
 * Joins the features' tables into two frozen dictionaries by name, one of property getters and one
 * of request rules. The constructor groups the entries by name, compares the groups with
 * AccountInterface and throws if they differ; only then does it build the dictionaries that Value
 * and Find read.
 */
using System.Collections.Frozen;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// The tables of all features as one. Making it checks them against the account's interface: each request has one
/// rule that takes its arguments, and each property comes from one place.
/// </summary>
internal sealed class AccountRules
{
    private readonly FrozenDictionary<string, Func<Player, object>> _values;
    private readonly FrozenDictionary<string, AccountPart.Request> _requests;

    public AccountRules(params IReadOnlyList<AccountPart> parts)
    {
        // A lookup accepts a repeated name as a group of two, where a dictionary would throw at
        // once and hide the other faults.
        var values = parts.SelectMany(part => part.Values).ToLookup(entry => entry.Key, entry => entry.Value);
        var requests = parts.SelectMany(part => part.Rules).ToLookup(request => request.Name);
        var methods = AccountInterface.BaseMethods.ToDictionary(method => method.Name, method => method.Arguments.Select(argument => WireValues.TypeOf(argument.Type)));
        // All mismatches are gathered before anything is thrown, so one message names them
        // together. Argument types are compared in order and number: a rule taking (byte, byte)
        // where byte and int are expected is reported with "Byte, Int32 are sent".
        string[] faults =
        [
            .. AccountInterface.Properties.Where(property => !values.Contains(property.Name)).Select(property => $"nothing gives {property.Name}"),
            .. values.Where(rules => rules.Count() > 1).Select(rules => $"{rules.Key} comes from {rules.Count()} places"),
            .. values.Where(rules => AccountInterface.FindProperty(rules.Key) is null).Select(rules => $"the account has no property {rules.Key}"),
            .. methods.Keys.Where(name => !requests.Contains(name)).Select(name => $"nothing answers {name}"),
            .. requests.Where(rules => rules.Count() > 1).Select(rules => $"{rules.Count()} rules answer {rules.Key}"),
            .. requests.Where(rules => !methods.ContainsKey(rules.Key)).Select(rules => $"the account has no request {rules.Key}"),
            .. requests.Where(rules => methods.TryGetValue(rules.Key, out var types) && !types.SequenceEqual(rules.First().Arguments))
                .Select(rules => $"the rule of {rules.Key} takes other arguments: {string.Join(", ", methods[rules.Key].Select(type => type.Name))} are sent"),
        ];
        if (faults.Length > 0)
        {
            throw new InvalidOperationException($"The rules don't fit the account's interface: {string.Join("; ", faults)}.");
        }

        // Single can't throw here, since a name with two sources has already ended the constructor
        // above.
        _values = values.ToFrozenDictionary(rules => rules.Key, rules => rules.Single());
        _requests = requests.ToFrozenDictionary(rules => rules.Key, rules => rules.Single());
    }

    public object Value(Player player, string property) => _values[property](player);

    /// <summary>
    /// An unknown name throws KeyNotFoundException, as it does in Value.
    /// </summary>
    public AccountPart.Request Find(string request) => _requests[request];
}
