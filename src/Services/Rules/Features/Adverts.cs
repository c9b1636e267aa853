using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Films watched for a reward, each place with its own pace.</summary>
internal sealed class Adverts(Player player) : Feature<Adverts.State>(player, data => data.Adverts)
{
    public static AccountPart Part { get; } = new AccountPart<Adverts>(player => player.Adverts)
    {
        Requests =
        {
            { "reqVideoViewCompleted", (Adverts adverts, byte row, byte status) => adverts.Reward(row, status) },
            { "reqSpinsVideoViewCompleted", (Adverts adverts, byte _, byte _) => adverts.Call("onReqSpinsVideoViewCompleted") },
        },
    };

    private void Reward(int rowId, int status)
    {
        if (status != 1)
        {
            return;
        }

        if (Settings.ad_placement.Find(row => row.id == rowId) is not { } row)
        {
            Player.Rewards.Refuse(SettingRewardType.video_ads);
            return;
        }

        // The client's own count runs on a clock that may be a little ahead.
        const int tolerance = 30;
        var day = Math.Max(Game.Today, Data.Seen.GetValueOrDefault(rowId)?.Day ?? 0);
        var count = Data.Seen.GetValueOrDefault(rowId) is { } seen && seen.Day == day ? seen.Count : 0;

        // A place has a row for each kind of player: who names another kind's has no more films for it.
        var watched = Settings.ad_placement.Where(other => other.placement == row.placement && other.network == row.network)
            .Sum(other => Data.Seen.GetValueOrDefault(other.id) is { } film && film.Day >= day ? film.Count : 0);
        var nextTime = Settings.ad_placement.Where(other => other.placement == row.placement)
            .Max(other => Data.Seen.GetValueOrDefault(other.id)?.NextTime ?? 0);
        if (watched >= row.ads_per_day || Now + tolerance < nextTime)
        {
            Game.Log($"Player {Player.DbId}: advert {rowId} came too early or too often and is not rewarded.");
            Player.Rewards.Refuse(SettingRewardType.video_ads);
            return;
        }

        Data.Seen[rowId] = new Advert(day, count + 1, Now + row.cooldown);
        if (row.placement != PlacementType.travel_back_placement)
        {
            Player.Rewards.Draw(Player.Rewards.Collect(SettingRewardType.video_ads, row.ureward, EFrom.ads));
        }

        Player.Quests.Advance(QuestType.daily_quest_type_watch_ad);
    }

    public override void ForgetTheFuture()
    {
        foreach (var (place, advert) in Data.Seen.ToArray())
        {
            var wait = Settings.ad_placement.Find(row => row.id == place)?.cooldown ?? 0;
            Data.Seen[place] = advert with { Day = NotFarAhead(advert.Day), NextTime = Math.Min(advert.NextTime, Now + wait) };
        }
    }

    public sealed class State
    {
        /// <summary>By the row of the settings that was watched.</summary>
        public Dictionary<int, Advert> Seen { get; set; } = [];
    }

    public sealed record Advert(long Day, int Count, long NextTime);
}
