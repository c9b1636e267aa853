namespace Velmora.Game;

/// <summary>Asks people who do not play yet to come.</summary>
public static class Invitation
{
    public static void Share()
    {
        var core = Core.Instance;
        Messages.Send(
            MsgName.SOCIAL_SHARE,
            core.Stage.Texts.Get("DeepLinks.Title", "Sharing"),
            core.Stage.Texts.Get("DeepLinks.Body", "Sharing"),
            $"{core.environmentSettings.GetBundlesURL()}/art/invate_zq.png");
    }
}
