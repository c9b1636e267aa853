namespace Velmora.Game;

/// <summary>Counts what an attack has brought, and leads back to the machine.</summary>
public abstract class AttackResultPopup : Popup
{
    private long amount;

    [FromTemplate] private Text descriptionText = null!;

    [FromTemplate] private RewardPopupStolenText _stolenText = null!;

    protected abstract string Description { get; }

    protected abstract string Sound { get; }

    protected abstract Account.ShareTrigger Trigger { get; }

    private static string TargetName => GameManager.account!.lastSpinResult.enemy?.user_info.name ?? "";

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        amount = (data as AttackRewardData)?.coins ?? 0;
    }

    public override void Open()
    {
        descriptionText.Value = Stage.Texts.Format(Description, "UI", TargetName);
        AudioController.Instance?.PlayOneShot(Sound);
        Open(ShowAmountText);
    }

    public override void Close()
    {
        _stolenText.HideParticleEffect();
        base.Close();
    }

    public void ButtonOnClose()
    {
        if (IsOpen)
        {
            Close();
            gameManager!.windowsManager!.LeaveStrike();
        }
    }

    public void Share()
    {
        GameManager.account!.analyticsShare(Trigger);
        Messages.Send(
            MsgName.SOCIAL_SHARE,
            Stage.Texts.Format("Share.2FBPostDetails.Title", "Sharing", MultipliedText.Format(amount)),
            Stage.Texts.Format("Share.2FBPostDetails.Description", "Sharing", TargetName, MultipliedText.Format(amount)),
            $"{Core.Instance.environmentSettings.GetBundlesURL()}/fbpicture/attack/attack_share.png");
    }

    private void ShowAmountText()
    {
        _stolenText.Object.SetActive(true);
        _stolenText.Show(amount);
    }
}
