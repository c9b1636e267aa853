using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    private bool IsHelping(HelperIDs helper) => _data.Helper == (int)helper && Now < _data.HelperEnd;

    private void OpenHelpers()
    {
        foreach (var row in Settings.helpers_list)
        {
            if (ShownLevel >= row.unlock_level && _data.HelperStatus[row.id - 1] == 0)
            {
                _data.HelperStatus[row.id - 1] = 1;
                Push("helpers");
                Call("changeHelperStatus", row.id);
                Advance(QuestType.daily_quest_type_unlock_any_helper);
            }
        }
    }

    private void ChooseHelper(int id)
    {
        if (id < 1 || id > _data.HelperStatus.Count || _data.HelperStatus[id - 1] != 1)
        {
            Push("helper_current");
            return;
        }

        // The old helper's charge is lost, and the slot screen reads the times as soon as the new one comes.
        if (id != _data.Helper)
        {
            _data.HelperEnd = 0;
            _data.HelperStart = 0;
            _data.Helper = id;
        }

        Push("helper_end_time");
        Push("helpers_start_time");
        Push("helper_current");
    }

    private void FeedHelper(int kind)
    {
        if (kind < 0 || kind >= _data.Foods.Count || _data.Foods[kind] == 0 || _data.Helper == 0)
        {
            Push("helper_foods");
            return;
        }

        _data.Foods[kind]--;
        var charge = Settings.helper_time * (1 << kind) / 4;
        _data.HelperEnd = Math.Max(Now, _data.HelperEnd) + charge;
        _data.HelperStart = Now;
        Push("helper_foods");

        // The end before the start: the screen measures the charge when the start arrives.
        Push("helper_end_time");
        Push("helpers_start_time");
        Advance(QuestType.daily_quest_type_use_any_helpers_potion);
    }
}
