namespace Velmora.Game;

/// <summary>Counts the loot of a raid, and leads back to the machine.</summary>
public abstract class RaidRewardPopup : Popup
{
    private long amount;

    [FromTemplate] private Text description = null!;

    /// <summary>Quorvin, when he had a hand in it.</summary>
    [FromTemplate] private CanvasGroup helperGroup = null!;

    [FromTemplate] private RewardPopupStolenText _stolenText = null!;

    [FromTemplate] private Animator _bagAnimation = null!;

    protected abstract string Description { get; }

    protected abstract string Sound { get; }

    /// <summary>What the bag does when it has landed, and after how many seconds.</summary>
    protected abstract (string Name, double After) Idle { get; }

    private string TargetName => gameManager!.windowsManager!.raidView!.enemy?.user_info.name ?? "";

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        amount = (data as AttackRewardData)?.coins ?? 0;
    }

    public override void Open()
    {
        description.Value = Stage.Texts.Format(Description, "UI", TargetName);
        helperGroup.Alpha = GameManager.account!.IsHelperActive(HelperIDs.QUORVIN) ? 1 : 0;
        AudioController.Instance?.PlayOneShot(Sound);
        After(Idle.After, () => _bagAnimation.Play(Idle.Name, blend: 0.2f));
        Open(ShowAmountText);
    }

    public override void Close()
    {
        _stolenText.HideParticleEffect();
        base.Close();
    }

    public void OnCloseButton()
    {
        if (IsOpen)
        {
            Close();
            gameManager!.windowsManager!.LeaveStrike();
        }
    }

    public void Share()
    {
        GameManager.account!.analyticsShare(Account.ShareTrigger.Raid);
        Messages.Send(
            MsgName.SOCIAL_SHARE,
            Stage.Texts.Format("Share.1FBPostDetails.Title", "Sharing"),
            Stage.Texts.Format("Share.1FBPostDetails.Description", "Sharing", TargetName, MultipliedText.Format(amount)),
            $"{Core.Instance.environmentSettings.GetBundlesURL()}/fbpicture/raid/raid_share.png");
    }

    private void ShowAmountText()
    {
        _stolenText.Object.SetActive(true);
        _stolenText.Show(amount);
    }
}
