namespace Velmora.Game;

/// <summary>Offers what the player is proud of to other programs.</summary>
public sealed class SharingManager : AppTaskBase
{
    /// <summary>Offers the player to tell the world: a text of the sheet "Sharing", about something, and a picture of the content host.</summary>
    public static void Tell(Account.ShareTrigger trigger, string text, string about, string picture)
    {
        GameManager.account!.analyticsShare(trigger);
        Messages.Send(
            MsgName.SOCIAL_SHARE,
            core.Stage.Texts.Format(text + ".Title", "Sharing", about),
            core.Stage.Texts.Format(text + ".Description", "Sharing", about),
            $"{core.environmentSettings.GetBundlesURL()}/fbpicture/{picture}.png");
    }

    public override void Close()
    {
    }

    protected override void Init() => Messages.Subscribe(MsgName.SOCIAL_SHARE, this, Share);

    /// <param name="body">Address of a picture.</param>
    private void Share(string title, string subject, string body)
    {
        // Pictures of services on this machine are out of anybody else's reach.
        var isReachable = Uri.TryCreate(body, UriKind.Absolute, out var picture) && !picture.IsLoopback;
        QSDK.RefferalsManager.GetInstance().SmartShare.Share(title, isReachable ? subject + '\n' + body : subject);
    }
}
