/*
 * Answers the debug panel by changing the player's stored data directly, past the costs and checks
 * of ordinary play, and then telling the client. AnswerDebug turns everything away unless the game
 * allows cheats, then chooses by the method's name; a case whose guard fails ends in the default
 * and is logged as unknown. The level and world requests build on FinishVillage, and Reset copies
 * a fresh account's values over the stored ones.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>The debug panel's requests, served only where the panel is.</summary>
    private void AnswerDebug(string method, object[] args)
    {
        if (!_game.AllowsCheats)
        {
            _game.Log($"Player {DbId}: request {method} is unknown or not allowed here; ignored.");
            return;
        }

        switch (method)
        {
            case "getTimeLordFromDBID" when Look(Id(args[0])) is { } target:
                _data.Raided = target;
                PushRaidTarget();
                break;

            // Without a notice of a change: no screen would ever show its cause and take it.
            case "cheatsSetSpins": _data.Spins = (uint)Math.Max(0, Int(args[0])); Push("spins"); break;
            // Coins are cast to long elsewhere, as in the reckoning of a raid's loot, so a larger
            // balance would turn negative there.
            case "cheatsSetCoins": _data.Coins = Math.Min(Id(args[0]), long.MaxValue); Push("coins"); break;
            case "cheatAddShield": _data.Shields = Math.Min(_data.Shields + 1, MaxShields); Push("shields"); break;
            case "cheatResetDailyBonus": _data.DailyBonusDay = 0; Push("last_day_daily_bonus"); break;
            case "cheatsResetFuelBar": _data.RegularBar = new(); _data.EventBars.Clear(); _data.LastBarEvent = 0; WatchBar(); PushBar(isRedrawn: true); break;
            case "cheatNewDailyQuests": _data.Quests.Clear(); DrawQuests(); break;
            case "cheatsAllDQComplete":
                _data.Quests.ForEach(quest => quest.Status |= StatusMask.Completed);
                PushAllQuests();
                break;
            // With yesterday stored, DueDay returns today and a claim is due. The next case stores
            // today, for which DueDay returns 0, except in the last 60 seconds before midnight.
            case "cheatsRewardCalendarNewDay": _data.CalendarDay = _game.Today - 1; Push("rewards_calendar_last_day"); break;
            case "cheatsRewardCalendarOldDay": _data.CalendarDay = _game.Today; Push("rewards_calendar_last_day"); break;
            case "cheatAddSupportGift":
                _data.SupportGifts.Add(new PlayerData.SupportGiftData(_data.NextEventId++, new UReward { coins = 30, spins = 25 }));
                PushSupportGifts();
                break;
            // The guard keeps the index within the word of buildings. The strike goes straight to
            // the word, so no shield is spent.
            case "cheatBoomBuilding" when Int(args[0]) is >= 0 and < BuildingsWord.Count:
                _data.Buildings = BuildingsWord.Strike(_data.Buildings, Int(args[0]));
                Push("buildings");
                break;
            case "cheatsLevelUp":
                FinishVillage();
                _data.IsLocationDone = true; // What was not built earns nothing.
                LevelUp();
                break;
            case "cheatsWorldComlete": FinishWorld(); break;
            case "cheatsResetProgress" or "cheatSuicide": Reset(); break;
            default: _game.Log($"Player {DbId}: request {method} is unknown; ignored."); break;
        }
    }

    private void FinishVillage()
    {
        for (var id = 0; id < BuildingsWord.Count; id++)
        {
            _data.Buildings = BuildingsWord.With(_data.Buildings, id, TopLevel, isBroken: false);
        }

        Push("buildings");
    }

    /// <summary>
    /// Each village is finished and marked as done before the move to the next location. The last
    /// one has nowhere to move to within the world, so it is finished after the loop and handed to
    /// FinishLocation.
    /// </summary>
    private void FinishWorld()
    {
        while (!IsLastLocation)
        {
            FinishVillage();
            _data.IsLocationDone = true;
            MoveTo(_data.World, _data.Location + 1);
        }

        FinishVillage();
        FinishLocation();
    }

    /// <summary>Back to the first day. The client logs in again after it.</summary>
    private void Reset()
    {
        // Chance, name and icon are carried into the fresh data before the copy; whatever else
        // should outlive a reset must be set here too. The loop writes through reflection, so a
        // public property of PlayerData without a setter would make SetValue throw.
        var fresh = CreateData(_game, DbId, _data.Chance);
        fresh.Name = _data.Name;
        fresh.Icon = _data.Icon;
        foreach (var property in typeof(PlayerData).GetProperties())
        {
            property.SetValue(_data, property.GetValue(fresh));
        }

        MatchSettings();
        PushProperties();
    }
}
