namespace Velmora.Game;

/// <summary>The end of a raid: the loot lands before the player.</summary>
public abstract class RaidRewardPopup : StrikeResultPopup
{
    /// <summary>Quorvin, when he had a hand in it.</summary>
    [FromTemplate] private CanvasGroup helperGroup = null!;

    [FromTemplate] private Animator _bagAnimation = null!;

    [FromTemplate] private Text title = null!;

    [FromTemplate] private Picture loot = null!;

    /// <summary>The bag when nothing was in it.</summary>
    [FromTemplate] private Sprite noCoins = null!;

    /// <summary>The button that leads on.</summary>
    [FromTemplate] private SceneObject next = null!;

    /// <summary>There to celebrate coins.</summary>
    [FromTemplate] private List<SceneObject> festive = [];

    protected override string TargetName => gameManager!.windowsManager!.raidView!.enemy.user_info.name;

    protected override Account.ShareTrigger Trigger => Account.ShareTrigger.Raid;

    protected override (string Key, string Picture) Post => ("Share.1FBPostDetails", "raid/raid_share");

    protected override string Description => Amount > 0 ? Congratulations : "RaidRewardPopup.NothingFound";

    protected abstract string Congratulations { get; }

    /// <summary>What the bag does when it has landed, and after how many seconds.</summary>
    protected abstract (string Name, double After) Idle { get; }

    public override void Open()
    {
        helperGroup.Alpha = GameManager.account!.IsHelperActive(HelperIDs.QUORVIN) ? 1 : 0;
        After(Idle.After, () => _bagAnimation.Play(Idle.Name, blend: 0.2f));
        if (Amount == 0)
        {
            title.Key = "UI/RaidRewardPopup.Nothing";
            loot.Sprite = noCoins;
            festive.ForEach(part => part.Destroy());

            // Alone now, and there is nothing to collect.
            next.LocalPosition = next.LocalPosition with { X = 0 };
            next.GetInChildren<Text>()!.Key = "UI/CompletePopup.Next";
        }

        base.Open();
    }
}
