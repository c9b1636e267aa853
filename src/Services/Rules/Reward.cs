/*
 * Gathers what one reward consists of through Add, then ToRecord turns it into nested dictionaries
 * with the enums as numbers.
 */
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>What was given, as the client shows it.</summary>
internal sealed record Reward(SettingRewardType Type, ERewardSubType Capsule, List<Reward.Element> Elements)
{
    public void Add(ERewardElementType type, long amount, int id1 = 0, int id2 = 0)
    {
        // Zero and negative amounts leave no element, so callers may pass a computed amount
        // unchecked.
        if (amount > 0)
        {
            Elements.Add(new Element(type, id1, id2, amount));
        }
    }

    /// <summary>
    /// The elements are read only when the result is enumerated, so a later Add still shows.
    /// </summary>
    public Dictionary<string, object> ToRecord() => new()
    {
        ["type"] = (int)Type,
        ["sub_type"] = (int)Capsule,
        ["elements"] = Elements.Select(element => new Dictionary<string, object>
        {
            ["type"] = (int)element.Type,
            ["id1"] = element.Id1,
            ["id2"] = element.Id2,
            ["amount"] = element.Amount,
        }),
    };

    internal sealed record Element(ERewardElementType Type, int Id1, int Id2, long Amount);
}
