using Velmora.Game;

namespace Velmora.Tests;

/// <summary>Statues in the account, told as the services would tell them.</summary>
public static class Shelves
{
    /// <param name="amounts">Copies of each statue, by pack.</param>
    /// <param name="unlocked">How many packs are open.</param>
    public static void Fill(Account account, Func<int, int, int> amounts, int unlocked)
    {
        account.clearCollections();
        for (var pack = 0; pack < account.collections.Count; pack++)
        {
            account.addColletionItem(new Dictionary<string, object?>
            {
                ["id"] = (short)pack,
                ["is_unlock"] = pack < unlocked,
                ["is_reward_for_collection"] = false,
                ["statues"] = Enumerable.Range(0, 12).Select(statue => (object?)(short)amounts(pack, statue)).ToArray(),
            });
        }

        account.initializeColletion();
    }
}
