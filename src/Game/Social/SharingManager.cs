namespace Velmora.Game;

/// <summary>Offers what the player is proud of to other programs.</summary>
public sealed class SharingManager : AppTaskBase
{
    public override void Close()
    {
    }

    protected override void Init() => Messages.Subscribe(MsgName.SOCIAL_SHARE, this, Share);

    /// <param name="body">Address of a picture.</param>
    private void Share(string title, string subject, string body)
    {
        // Pictures of services on this machine are out of anybody else's reach.
        var isReachable = Uri.TryCreate(body, UriKind.Absolute, out var picture) && !picture.IsLoopback;
        core.Stage.Device.Share(title, isReachable ? subject + '\n' + body : subject);
    }
}
