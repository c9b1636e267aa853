namespace Velmora.Game;

/// <summary>Another player's face, name and village. It fills in when the server has told about him.</summary>
public sealed class PlayerCard : Behaviour
{
    private ulong _dbid;

    [FromTemplate] private Picture avatar = null!;
    [FromTemplate] private Text playerName = null!;

    /// <summary>The island that he is building.</summary>
    public Text? island { get; set; }

    private NetEvent<Account.TUserInfo> Told => Events.SERVER_ACCOUNT_USERINFO(_dbid);

    /// <summary>Asks about those players that nobody has told about yet.</summary>
    public static void Ask(IEnumerable<ulong> players)
    {
        var account = GameManager.account!;
        ulong[] unknown = [.. players.Where(id => id != 0 && !account.users.Exists(user => user.dbid == id))];
        if (unknown.Length > 0)
        {
            account.GetUserInfo(unknown);
        }
    }

    /// <summary>The name as this player reads it; empty until it is known.</summary>
    public static string NameOf(ulong player) =>
        GameManager.account?.users.Find(user => user.dbid == player) is { } known ? Stage.Current.Texts.Player(known.name) : "";

    public void Show(ulong player)
    {
        Net.Event.deregisterOut(Told, Fill);
        _dbid = player;
        Net.Event.registerOut(Told, this, Fill);
        if (GameManager.account!.users.Find(user => user.dbid == player) is { } known)
        {
            Fill(known);
            return;
        }

        playerName.Value = "";
        island?.Value = "";
        AvatarPicture.ShowAnew(avatar, null, player);
    }

    private void Fill(Account.TUserInfo user)
    {
        playerName.Value = Stage.Texts.Player(user.name);
        island?.SetKey("Friends/Island", user.level + 1);
        AvatarPicture.ShowAnew(avatar, user.icon, user.dbid);
    }
}
