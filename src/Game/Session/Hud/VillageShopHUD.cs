namespace Velmora.Game;

/// <summary>The village shop's button, with the badge of upgrades the player can pay.</summary>
public sealed class VillageShopHUD : HUDElement
{
    public CanvasGroup? notification { get; set; }

    public Text? nitificationCount { get; set; }

    private TutorialInteractingElement? _tutorialElement { get; set; }

    public void OpenVillageShopPopup()
    {
        if (_gm is { IsUpgradeAnimation: false })
        {
            _tutorialElement?.TapInTutorial();

            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.VillageShopPopup, false);
        }
    }
}
