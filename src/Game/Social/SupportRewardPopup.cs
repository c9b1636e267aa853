namespace Velmora.Game;

/// <summary>A capsule that the game's team has sent: lost goods come back in it. What it holds is shown when it is claimed.</summary>
public sealed class SupportRewardPopup : Popup
{
    [FromTemplate] private Text _capsuleTypeText = null!;
    [FromTemplate] private Picture lid = null!;
    [FromTemplate] private Picture cup = null!;

    /// <summary>By the capsule's kind, as are the cups.</summary>
    [FromTemplate] private List<Sprite> lids = null!;
    [FromTemplate] private List<Sprite> cups = null!;

    private bool isClicked;

    public override void Open()
    {
        if (GameManager.account?.supportGifts is not [var gift, ..])
        {
            Messages.Send(MsgName.DESTROY_GAME_POPUP, GameUIEnum.SupportRewardPopup);
            return;
        }

        isClicked = false;
        var kind = gift.reward.subType;
        lid.Sprite = lids.ElementAtOrDefault((int)kind) ?? lid.Sprite;
        cup.Sprite = cups.ElementAtOrDefault((int)kind) ?? cup.Sprite;
        _capsuleTypeText.Key = $"UI/SupportRewardPopup.{kind}Capsule";
        base.Open();
    }

    public void Claim()
    {
        if (isClicked || !IsSeen)
        {
            return;
        }

        isClicked = true;
        GameManager.account?.useSupportGifts();
        gameManager?.hudManager?.notificationController?.RemoveNotification(NotificationType.Friends);
        Close();
    }

    /// <summary>The gift waits for another time.</summary>
    public void CloseByButton() => Close();
}
