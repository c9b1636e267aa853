/*
 * Base of the popups that end a strike. SetData takes the coins, and Open writes the line about
 * the target, plays the sound and hands ShowAmountText to the base popup as a callback. SetData
 * has to come first, since the shown and the shared amount both read what it stored. Close only
 * closes; ButtonOnClose also leads the player back, through LeaveStrike.
 */
namespace Velmora.Game;

/// <summary>Counts what an attack or a raid has brought, and leads back to the machine.</summary>
public abstract class StrikeResultPopup : Popup
{
    [FromTemplate] private Text descriptionText = null!;

    [FromTemplate] private RewardPopupStolenText _stolenText = null!;

    /// <summary>All that was won.</summary>
    protected long Amount { get; private set; }

    protected abstract string TargetName { get; }

    /// <summary>Key of the line that names the target.</summary>
    protected abstract string Description { get; }

    protected abstract string Sound { get; }

    protected abstract Account.ShareTrigger Trigger { get; }

    /// <summary>Key of what is shared, and the picture that goes with it.</summary>
    protected abstract (string Key, string Picture) Post { get; }

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        // Data that is null or of another type counts as nothing won.
        Amount = (data as AttackRewardData)?.coins ?? 0;
    }

    public override void Open()
    {
        descriptionText.Value = Stage.Texts.Format(Description, "UI", Stage.Texts.Player(TargetName));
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
        // A press while the popup is not open does nothing, so it can't call LeaveStrike.
        if (IsOpen)
        {
            Close();
            gameManager!.windowsManager!.LeaveStrike();
        }
    }

    public void Share()
    {
        GameManager.account!.analyticsShare(Trigger);
        // One key serves two lines: its title takes the amount, its description the target's name
        // and then the amount.
        Messages.Send(
            MsgName.SOCIAL_SHARE,
            Stage.Texts.Format(Post.Key + ".Title", "Sharing", MultipliedText.Format(Amount)),
            Stage.Texts.Format(Post.Key + ".Description", "Sharing", Stage.Texts.Player(TargetName), MultipliedText.Format(Amount)),
            $"{Core.Instance.environmentSettings.GetBundlesURL()}/fbpicture/{Post.Picture}.png");
    }

    private void ShowAmountText()
    {
        _stolenText.Object.SetActive(true);
        _stolenText.Show(Amount);
        // Show has already run, so a zero is still written and heard; only the glow is taken away.
        if (Amount == 0)
        {
            _stolenText.HideParticleEffect();
        }
    }
}
