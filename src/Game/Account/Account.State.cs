namespace Velmora.Game;

/// <summary>The player's state as the server last sent it.</summary>
public sealed partial class Account
{
    public string icon { get; private set; } = "";

    /// <summary>When the first-time offer was first shown; 0 before that.</summary>
    public ulong so_first_time_last_time { get; private set; }

    public int currentWorldId { get; private set; }

    public int currentLocationId { get; private set; }

    /// <summary>Negative unless the player visits an old location.</summary>
    public int viewWorldId { get; private set; } = -1;

    public int viewLocationId { get; private set; } = -1;

    /// <summary>The player is at the location being built.</summary>
    public bool isCurrentLocation() => viewWorldId < 0 || viewLocationId < 0;

    public void set_icon(object? old)
    {
        icon = (string)getDefinedProperty("icon")!;
        Net.Event.fireOut(Events.SERVER_ACCOUNT_ICON, icon, dbid);
    }

    public void set_so_first_time_last_time(object? old)
    {
        so_first_time_last_time = Property<ulong>("so_first_time_last_time");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_UPDATEOFFRE);
    }

    public void set_current_world_id(object? old) => currentWorldId = Property<short>("current_world_id");

    public void set_current_location_id(object? old) => currentLocationId = Property<short>("current_location_id");

    public void set_view_world_id(object? old) => viewWorldId = Property<short>("view_world_id");

    public void set_view_location_id(object? old) => viewLocationId = Property<short>("view_location_id");
}
