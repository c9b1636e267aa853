using System.Globalization;

namespace Velmora.Game;

/// <summary>The player's entity on the game server, seen from the client: its start and the server's clock.</summary>
public sealed partial class Account : Net.Entity
{
    private bool _isAppOpenSent;
    private bool _isClientEnabled;

    public ulong dbid { get; private set; }

    /// <summary>Server clock minus device clock, in seconds.</summary>
    public long difServerLocalTime { get; private set; }

    /// <summary>This login turned a guest into a registered identity account.</summary>
    public bool isTembricIDUpgrade { get; private set; }

    public override void __init__()
    {
        GameManager.account = this;
        _isAppOpenSent = false;
        _isClientEnabled = false;
        baseCall("reqOnClientEnabled");
    }

    /// <summary>The server's answer to the request above; the login ends with it.</summary>
    public void onReqOnClientEnabled(object isTembricIDUpgrade)
    {
        this.isTembricIDUpgrade = Convert.ToBoolean(isTembricIDUpgrade, CultureInfo.InvariantCulture);
        Net.Event.fireOut(Events.ENTITYNET_onLoginSuccessfully, Net.EntityNetApp.app!.entity_uuid, id, this, this.isTembricIDUpgrade);
        _isClientEnabled = true;
        SendAppOpen();
    }

    public void set_dbid(object? old)
    {
        dbid = Property<ulong>("dbid");
        SendAppOpen();
    }

    public void set_server_time(object? old)
    {
        difServerLocalTime = (long)Property<ulong>("server_time") - DateTimeUtils.GetCurrentTime();
        baseCall("reqSetServerDifTime", difServerLocalTime);
    }

    public void reqServerTime() => baseCall("reqServerTime");

    /// <summary>Now by the server's clock, in Unix seconds.</summary>
    public ulong getServerTime() => (ulong)(DateTimeUtils.GetCurrentTime() + difServerLocalTime);

    /// <summary>Number of the server's day; it changes at midnight UTC.</summary>
    public ulong getServerDay() => (getServerTime() / DateTimeUtils.SECONDS_IN_DAY) + 719163;

    public override void onDestroy()
    {
        base.onDestroy();
        Net.Event.deregisterIn(this);
    }

    private T Property<T>(string name)
        where T : struct => (T)Convert.ChangeType(getDefinedProperty(name)!, typeof(T), CultureInfo.InvariantCulture);

    /// <summary>Both the server's go-ahead and the player's id are needed, in whichever order they come.</summary>
    private void SendAppOpen()
    {
        if (_isClientEnabled && !_isAppOpenSent && dbid != 0)
        {
            _isAppOpenSent = true;
            Messages.Send(MsgName.APP_OPEN, dbid.ToString(CultureInfo.InvariantCulture), Core.Instance.prevToken, isTembricIDUpgrade);
        }
    }
}
