/*
 * Handles letters, gifts, statues and invitations during a visit. MeetFriends runs twice in a
 * visit, once among the things that are due and once before the quests are settled. Letters reach
 * _letters from the "el" property and from the addEvent calls that Take handles. Shelve, also
 * called by Take, keeps the statue counts that decide what can be given away and queues full packs
 * for TakeWhatIsDue.
 */
using Velmora.GameData;

namespace Velmora.Bench;

/// <summary>He opens what friends have sent, thanks them all, and takes every friend he is offered.</summary>
internal sealed partial class DailyPlayer
{
    private readonly List<Dictionary<string, object>> _letters = [];

    /// <summary>How many there are of each statue, by pack.</summary>
    private readonly Dictionary<int, int[]> _statues = [];

    public int Friends => ((List<object>)_client.Properties["fl"]).Count;

    /// <summary>Letters of each kind so far.</summary>
    public Dictionary<EEventType, int> Letters { get; } = [];

    private async Task MeetFriends()
    {
        _letters.AddRange(((List<object>)_client.Properties["el"]).Cast<Dictionary<string, object>>());
        // Emptied so that the second meeting of the same visit does not take these letters again.
        _client.Properties["el"] = new List<object>();
        // An index instead of foreach, because the answer to reqUseEvent may add a letter to this
        // very list; the loop then reaches that one too.
        for (var i = 0; i < _letters.Count; i++)
        {
            var type = (EEventType)Convert.ToInt32(_letters[i]["event_type"]);
            if (Convert.ToInt32(_letters[i]["status"]) == 0)
            {
                Letters[type] = Letters.GetValueOrDefault(type) + 1;
                await Ask("reqUseEvent", (ulong)_letters[i]["event_id"], (byte)1);
            }
        }

        _letters.Clear();
        var friends = ((List<object>)_client.Properties["fl"]).Select(friend => ((Dictionary<string, object>)friend)["user_dbid"]).ToArray();
        await Ask("reqSendGifts", [friends.Length, .. friends]);
        foreach (var friend in friends.Take((int)Number("available_statues_count")))
        {
            var wishes = (List<object>)(await Ask("reqEmptyCollectionFromDBID", friend)).Find(call => call.Name == "onReqEmptyCollectionFromDBID").Arguments[2];
            // Only a statue he holds at least twice is given: counts [1, 3] let him give id 1 but
            // not id 0. An unknown pack yields null, which is not above 1. Each friend gets one
            // statue at most.
            foreach (var (pack, id) in wishes.Cast<Dictionary<string, object>>().Select(wish => (Convert.ToInt32(wish["pack_id"]), Convert.ToInt32(wish["id"])))
                .Where(wish => _statues.GetValueOrDefault(wish.Item1)?[wish.Item2] > 1).Take(1))
            {
                await Ask("reqSendGiftStatues", friend, 1, pack, id);
            }
        }

        if (_quests.Exists(quest => !quest.IsDone && TypeOf(quest) == QuestType.daily_quest_type_friend_invite))
        {
            var known = (List<object>)(await Ask("reqGetMyFacebookFriendsList", Array.Empty<byte>(), Array.Empty<byte>()))
                .Find(call => call.Name == "onReqGetMyFacebookFriendsList").Arguments[0];
            await Ask("reqSendInviteDBID", [known.Count, .. known]);
        }
    }

    private void Shelve(Dictionary<string, object> pack)
    {
        var id = Convert.ToInt32(pack["id"]);
        _statues[id] = [.. ((List<object>)pack["statues"]).Select(Convert.ToInt32)];
        if (IsFull(pack))
        {
            _fullPacks.Enqueue(id);
        }
    }
}
