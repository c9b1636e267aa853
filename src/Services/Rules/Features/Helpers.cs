using Velmora.GameData;

namespace Velmora.Services;

/// <summary>The animals that help at the reels and with strikes while their potion lasts.</summary>
internal sealed class Helpers(Player player) : Feature<Helpers.State>(player, data => data.Helpers)
{
    public static AccountPart Part { get; } = new AccountPart<Helpers>(player => player.Helpers)
    {
        Properties =
        {
            ["helpers"] = helpers => helpers.Data.Status.Select((status, i) => new Dictionary<string, object> { ["id"] = i + 1, ["status"] = status }),
            ["helper_foods"] = helpers => helpers.Data.Foods,
            ["helper_end_time"] = helpers => helpers.Data.End,
            ["helpers_start_time"] = helpers => helpers.Data.Start,
            ["helper_current"] = helpers => helpers.Data.Current,
        },
        Requests =
        {
            { "setHelper", (Helpers helpers, int id) => helpers.Choose(id) },
            { "reqEatFood", (Helpers helpers, int kind) => helpers.Feed(kind) },
        },
    };

    public int Current => Data.Current;

    public List<int> Foods => Data.Foods;

    public bool IsHelping(HelperIDs helper) => Data.Current == (int)helper && Now < Data.End;

    public void OpenNew()
    {
        foreach (var row in Settings.helpers_list)
        {
            if (ShownLevel >= row.unlock_level && Data.Status[row.id - 1] == 0)
            {
                Data.Status[row.id - 1] = 1;
                if (row.id == (int)HelperIDs.QUORVIN)
                {
                    // The first of them brings what the player gives him to try.
                    Data.Foods[0]++;
                    Push("helper_foods");
                }

                Push("helpers");
                Call("changeHelperStatus", row.id);
                Player.Quests.Advance(QuestType.daily_quest_type_unlock_any_helper);
            }
        }
    }

    public override void MatchSettings()
    {
        while (Data.Status.Count < Settings.helpers_list.Count)
        {
            Data.Status.Add(0);
        }
    }

    public override void ForgetTheFuture()
    {
        if (Data.Start > Now)
        {
            // The helper keeps the charge he was given, not the years in between.
            (Data.Start, Data.End) = (Now, Now + Data.End - Data.Start);
        }
    }

    public void AddPotions(Reward reward, int[] potions)
    {
        for (var kind = 0; kind < potions.Length; kind++)
        {
            Data.Foods[kind] = Math.Min(Data.Foods[kind] + potions[kind], ushort.MaxValue);
            reward.Add(ERewardElementType.helpers_food, potions[kind], kind);
        }

        if (potions.Any(count => count > 0))
        {
            Push("helper_foods");
        }
    }

    private void Choose(int id)
    {
        if (id < 1 || id > Data.Status.Count || Data.Status[id - 1] != 1)
        {
            Push("helper_current");
            return;
        }

        // The old helper's charge is lost, and the slot screen reads the times as soon as the new one comes.
        if (id != Data.Current)
        {
            Data.End = 0;
            Data.Start = 0;
            Data.Current = id;
        }

        Push("helper_end_time");
        Push("helpers_start_time");
        Push("helper_current");
    }

    private void Feed(int kind)
    {
        if (kind < 0 || kind >= Data.Foods.Count || Data.Foods[kind] == 0 || Data.Current == 0)
        {
            Push("helper_foods");
            return;
        }

        // Before the new count: the client takes it from the one it still holds.
        Player.Analytics.Move(AnalyticsProductType.Potion, -1, AnalyticsTrigger.Helper, Data.Current, AnalyticsTriggerSource.Mainscene, kind);
        Data.Foods[kind]--;
        var charge = Settings.helper_time * (1 << kind) / 4;
        Data.End = Math.Max(Now, Data.End) + charge;
        Data.Start = Now;
        Push("helper_foods");

        // The end before the start: the screen measures the charge when the start arrives.
        Push("helper_end_time");
        Push("helpers_start_time");
        Player.Quests.Advance(QuestType.daily_quest_type_use_any_helpers_potion);
    }

    public sealed class State
    {
        public List<int> Status { get; set; } = [];
        public int Current { get; set; }
        public long Start { get; set; }
        public long End { get; set; }
        public List<int> Foods { get; set; } = [0, 0, 0];
    }
}
