using Velmora.Game.QSDK;

namespace Velmora.Game;

/// <summary>Asks people who do not play yet to come, with a link that leads back to the player.</summary>
public static class Invitation
{
    public static void Share()
    {
        var core = Core.Instance;
        var share = RefferalsManager.GetInstance().SmartShare;
        var (title, body) = (Text("Title"), Text("Body"));
        share.ShareShortLink(body, $"{core.environmentSettings.GetBundlesURL()}/art/invate_zq.png", title, Text("Info"), isShared =>
        {
            if (!isShared)
            {
                share.Share(title, body);
            }
        });

        string Text(string part) => core.Stage.Texts.Get($"DeepLinks.{part}", "Sharing");
    }
}
