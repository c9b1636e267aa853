namespace Velmora.Game;

/// <summary>Settings, content and the schedule of events, as the server announces them.</summary>
public sealed partial class Account
{
    public List<TGameEvent> game_events { get; } = [];

    public void reqSettings() => baseCall("reqSettings");

    public void reqClusterInfo() => baseCall("reqClusterInfo");

    public void setGeneralSettingsIndex(ushort index, bool isNeedReload)
    {
        Core.Instance.environmentSettings.gameSettingsJSONVersion = index;
        Messages.Send(MsgName.NEW_GAME_SETTINGS_AVALIABLE, isNeedReload);
    }

    public void setClientBundleVersion(uint version) => Net.Event.fireOut(Events.SERVER_ACCOUNT_NEWUPDATEBUNDLES, version);

    public void onReqSettings(string settings) => Net.Event.fireOut(Events.SERVER_ACCOUNT_SETTINGS, settings);

    /// <summary>The load of the server's processes: only engineers ask for it.</summary>
    public void onReqClusterInfo(IReadOnlyList<object?> info)
    {
        foreach (var process in info.Records())
        {
            mmx.print($"entities: {process.Get<int>("entitys")}, clients: {process.Get<int>("clients")}");
        }
    }

    public void clearGameEvents()
    {
        Log.Error("clearGameEvents");
        game_events.Clear();
    }

    public void addGameEventsItem(uint event_id, short param, ulong start_time, ulong stage_time, ulong end_time)
    {
        var item = new TGameEvent(event_id, param, (long)start_time, (long)stage_time, (long)end_time);
        Log.Error($"addGameEventsItem: {item}");
        game_events.Add(item);
    }

    public void initializeGameEvents() => Log.Error("initializeGameEvents");

    /// <summary>The event runs at that time; its end is a length counted from the start.</summary>
    public bool CheckGameEvent(uint eventID, long time) =>
        game_events.Exists(e => e.event_id == eventID && e.start_time <= time && time <= e.start_time + e.end_time);
}
