using System.Globalization;

namespace Velmora.Game;

/// <summary>
/// The player's entity on the game server, seen from the client. The server pushes properties (each has a setter named
/// "set_" and the property) and calls methods by name; features send requests and hear of changes through <see cref="Events"/>.
/// </summary>
public sealed partial class Account : Net.Entity
{
    private GameManager? _gameManager;
    private bool _isAppOpenSent;
    private bool _isClientEnabled;

    public ulong dbid { get; private set; }

    /// <summary>Server clock minus device clock, in seconds.</summary>
    public long difServerLocalTime { get; private set; }

    /// <summary>This login turned a guest into a registered identity account.</summary>
    public bool isTembricIDUpgrade { get; private set; }

    /// <summary>Server time when this session's login succeeded.</summary>
    public ulong start_session_time { get; set; }

    public ulong launch_counter { get; private set; }

    public override void __init__()
    {
        GameManager.account = this;
        comboButton = 1;
        _isAppOpenSent = false;
        _isClientEnabled = false;
        baseCall("reqOnClientEnabled");
    }

    /// <summary>The server's answer to the request above; the login ends with it.</summary>
    public void onReqOnClientEnabled(bool isTembricIDUpgrade)
    {
        this.isTembricIDUpgrade = isTembricIDUpgrade;
        Net.Event.fireOut(Events.ENTITYNET_onLoginSuccessfully, Net.EntityNetApp.app!.entity_uuid, id, this, isTembricIDUpgrade);
        _isClientEnabled = true;
        SendAppOpen();
    }

    public void SetManager(GameManager gm) => _gameManager = gm;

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

    public void set_launch_counter(object? old) => launch_counter = Property<ulong>("launch_counter");

    /// <summary>Now by the server's clock, in Unix seconds.</summary>
    public ulong getServerTime() => (ulong)(DateTimeUtils.GetCurrentTime() + difServerLocalTime);

    /// <summary>Number of the server's day; it changes at midnight UTC.</summary>
    public ulong getServerDay() => (getServerTime() / DateTimeUtils.SECONDS_IN_DAY) + 719163;

    public void reqServerTime() => baseCall("reqServerTime");

    /// <summary>The answer tells that the server has dealt with everything sent before.</summary>
    public void ping() => baseCall("ping");

    public void onPing() => Net.Event.fireOut(Events.SERVER_ACCOUNT_PING);

    /// <summary>Asks the server to close the session.</summary>
    public void reqGoodBye() => baseCall("reqGoodBye");

    public void reqIncrementLaunchCounter()
    {
        launch_counter++;
        baseCall("reqIncrementLaunchCounter");
    }

    public void sendFireBaseToken(string token) => baseCall("sendFireBaseToken", token);

    public void sendLanguage(string language) => baseCall("sendLanguage", language);

    public void sendOfflineNotificationStatus(bool isOn) => baseCall("sendOfflineNotificationStatus", isOn);

    private T Property<T>(string name)
        where T : IConvertible => WireRecords.To<T>(getDefinedProperty(name));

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
