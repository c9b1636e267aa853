namespace Velmora.Game;

/// <summary>Who the player is, and what is known of other players.</summary>
public sealed partial class Account
{
    public string name { get; private set; } = "";

    /// <summary>A built-in avatar ("%faq%" and its number) or a picture's address.</summary>
    public string icon { get; private set; } = "";

    public ulong time_of_registration { get; private set; }

    /// <summary>The highest player id on the server.</summary>
    public ulong max_accounts_dbid { get; private set; }

    public int ab_group { get; private set; }

    /// <summary>The reward for linking the identity account waits while this is 1.</summary>
    public byte qx_reward { get; private set; }

    /// <summary>Other players seen in this session.</summary>
    public List<TUserInfo> users { get; } = [];

    public static string IntToStr(long x) => FriendCode.IntToStr(x);

    /// <summary>The player behind a friend code; negative when it is no code.</summary>
    public static long StrToInt(string code_str) => FriendCode.StrToInt(code_str);

    public void set_name(object? old) => name = Property<string>("name");

    public void set_icon(object? old)
    {
        icon = Property<string>("icon");
        Net.Event.fireOut(Events.SERVER_ACCOUNT_ICON, icon, dbid);
    }

    public void set_time_of_registration(object? old) => time_of_registration = Property<ulong>("time_of_registration");

    public void set_sc_max_accounts_dbid(object? old) => max_accounts_dbid = Property<ulong>("sc_max_accounts_dbid");

    public void set_ab_group(object? old) => ab_group = Property<int>("ab_group");

    public void set_qx_reward(object? old) => qx_reward = Property<byte>("qx_reward");

    public void reqChangeName(string newName) => baseCall("reqChangeName", newName);

    public void reqChangeIcon(string newIcon) => baseCall("reqChangeIcon", newIcon);

    public void reqQxConnect() => baseCall("reqQxConnect");

    public void reqUsersInfo(IReadOnlyList<ulong> dbID) => baseCall("reqUsersInfo", dbID);

    /// <summary>
    /// Announces each player under <see cref="Events.SERVER_ACCOUNT_USERINFO"/> and the id: at once when known, else when the server
    /// has answered.
    /// </summary>
    public void GetUserInfo(IReadOnlyList<ulong> dbID)
    {
        List<ulong> unknown = [];
        foreach (var dbid in dbID)
        {
            if (users.Find(user => user.dbid == dbid) is { } known)
            {
                FireUserInfo(known);
            }
            else
            {
                unknown.Add(dbid);
            }
        }

        if (unknown.Count > 0)
        {
            reqUsersInfo(unknown);
        }
    }

    public void updateUsersInfo(IReadOnlyList<object?> list)
    {
        foreach (var record in list.Records())
        {
            var user = new TUserInfo(record);
            users.RemoveAll(known => known.dbid == user.dbid);
            users.Add(user);
            FireUserInfo(user);
        }
    }

    private static void FireUserInfo(TUserInfo user) =>
        Net.Event.fireOut(Events.SERVER_ACCOUNT_USERINFO(user.dbid), user);

    public sealed class TUserInfo
    {
        public TUserInfo()
        {
        }

        internal TUserInfo(IDictionary<string, object?> record)
        {
            dbid = record.Get<ulong>("dbid");
            name = record.Get<string>("name");
            icon = record.Get<string>("icon");
            level = record.Get<uint>("level");
            coins = record.Get<ulong>("coins");
        }

        public ulong dbid { get; init; }

        public string name { get; init; } = "";

        public string icon { get; init; } = "";

        public uint level { get; init; }

        public ulong coins { get; set; }

        public override string ToString() => $"dbid: {dbid}, coins: {coins}";
    }
}
