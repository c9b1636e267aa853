using System.Globalization;

namespace Velmora.Game;

/// <summary>What this device remembers of one player. It stays that player's file, whoever signs in later.</summary>
public sealed class CurrentUserStorage : CurrentUserStorageData
{
    private readonly string _path;

    public CurrentUserStorage(long id)
    {
        var name = id.ToString(CultureInfo.InvariantCulture) + ".json";
        _path = Path.Combine(LocalFiles.EnvironmentFolder, name);

        // Earlier builds kept one file for all environments.
        var old = Path.Combine(LocalFiles.Root, name);
        var from = File.Exists(old) ? old : _path;
        var read = (File.Exists(from) ? LocalFiles.Read<CurrentUserStorageData>(from) : null) ?? new CurrentUserStorageData();
        foreach (var property in typeof(CurrentUserStorageData).GetProperties())
        {
            property.SetValue(this, property.GetValue(read));
        }

        ID = id;

        // A file that was edited may hold gaps.
        placements.RemoveAll(placement => placement is null);
        SaveAll();
        if (from == old)
        {
            LocalFiles.Delete(old);
        }
    }

    /// <summary>
    /// The clock may have been ahead when these were noted. They count as noted just now, or the player would wait for the wrong
    /// time to come.
    /// </summary>
    public void ForgetTheFuture(int now, ulong day)
    {
        coupon.lastSeenDate = Math.Min(coupon.lastSeenDate, now);
        islandEvent.lastSeenDate = Math.Min(islandEvent.lastSeenDate, now);
        lastTimeFBFollowShow = Math.Min(lastTimeFBFollowShow, now);
        lastTimeInstaFollowShow = Math.Min(lastTimeInstaFollowShow, now);
        lastVisitUsShow = Math.Min(lastVisitUsShow, now);
        lastAdvertisingDay = Math.Min(lastAdvertisingDay, day);
        lastQuestGiftDay = Math.Min(lastQuestGiftDay, day);
        foreach (var placement in placements.Where(placement => placement.nextShowTime > now + DateTimeUtils.SECONDS_IN_DAY))
        {
            placement.nextShowTime = 0;
        }
    }

    public void SaveAll() => LocalFiles.Write<CurrentUserStorageData>(_path, this);
}
