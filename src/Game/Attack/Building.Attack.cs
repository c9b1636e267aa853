using System.Numerics;

namespace Velmora.Game;

/// <summary>A building as the target of a strike.</summary>
public sealed partial class Building
{
    private UICoinText? coins;

    /// <summary>A tap may strike it.</summary>
    public bool IsTarget { get; set; }

    /// <summary>Its crosshair, while one shows.</summary>
    public AttackArrowInteract? attackArrow { get; set; }

    /// <summary>What it looks like just now.</summary>
    public Sprite? Look => picture.Sprite;

    private AttackView View => buildingBase!.gameManager.windowsManager!.attakView!;

    /// <summary>A tap would strike it now.</summary>
    public bool CanBeStruck => IsTarget && View.CanAttack;

    /// <summary>A tap on the building or on its crosshair.</summary>
    public void TryAttack()
    {
        if (IsTarget && View.TakeShot())
        {
            DownGradeBuilding();
        }
    }

    /// <summary>Sends a strike. After the first of two, the other buildings can still be chosen.</summary>
    public void DownGradeBuilding()
    {
        var id = buildingBase!.BuildingID;
        var target = GameManager.account!.lastSpinResult.enemy!.user_info.dbid;
        if (View is { IsHelped: true, AttackCount: 2 })
        {
            View.locationController!.SetBuildingToAttack(id);
        }
        else
        {
            View.locationController!.DeactivateAllBI(id);
        }

        GameManager.account.reqAttackEnemyFromDBID(target, id, GetTriggerForAttack(target));
    }

    /// <summary>What daily quests count the strike as: a friend's village, a revenge, or both.</summary>
    public static QuestType GetTriggerForAttack(ulong dbID)
    {
        var account = GameManager.account!;
        var isFriend = account.inGameFriends.Exists(friend => friend.user_dbID == dbID);
        var isRevenge = account.events.Exists(entry => entry.user_dbID == dbID && ChangeTargetPopup.IsHostile(entry));
        return QuestType.daily_quest_type_attack + (isFriend ? 1 : 0) + (isRevenge ? 2 : 0);
    }

    public void DoBangEffect()
    {
        AudioController.Instance?.PlayOneShot("explosion_sfx");
        View.Window.Flash();

        // The flash has its frame, the fire the next: together they would take longer than one lasts.
        StartRoutine(Explode());

        IEnumerator<Wait> Explode()
        {
            yield return Wait.NextFrame;
            PoolManager.Instance.Activate(EffectsEnum.Attack, EffectPos(buildingBase!.buildingLevel), 0);
        }
    }

    /// <summary>The ruins burn for a while.</summary>
    public void Burn()
    {
        if (Stage.Assets.Template("strikes/Fire")?.Instantiate(Object) is { } fire)
        {
            fire.LocalPosition = holder.LocalPosition;
            After(6, fire.Destroy);
        }
    }

    /// <summary>The moment of the blow: white and pressed to the ground.</summary>
    public void ShowBlow(bool isHit)
    {
        picture.Silhouette = isHit;
        holder.LocalScale = isHit ? new Vector2(1.16f, 0.78f) : Vector2.One;
    }

    /// <summary>What the strike brings rises from the ruins and flies to the middle of the window.</summary>
    public void SetRewardTextRoutine(Action onComplete)
    {
        var point = EffectPos(buildingBase!.buildingLevel);
        var amount = View.IsHelped ? View.CoinsForSecondAttack : View.TotalCoins;
        coins = buildingBase.gameManager.windowsManager!.uiCoinsTexts?.ShowCoins(
            point + new Vector2(-2, 2.5f), "+" + MultipliedText.Format(amount / MultipliedText.Bet));
        if (StolenRewardText.Create(View.Window, amount) is { } text)
        {
            text.Object.AnchoredPosition = buildingBase.gameManager.GetWorldCoordinates(point) + new Vector2(0, 350);
            StartRoutine(MoveRewardTextToCenter(text, onComplete));
        }
        else
        {
            onComplete();
        }
    }

    private void HideCoins()
    {
        if (coins is { IsDestroyed: false } bubble)
        {
            bubble.Hide();
        }

        // It is free for others now.
        coins = null;
    }

    private IEnumerator<Wait> MoveRewardTextToCenter(StolenRewardText text, Action onComplete)
    {
        using var show = Haste.Watch(this, isNews: false);
        yield return Wait.Seconds(1);
        HideCoins();
        StartRoutine(text.MoveToCenter(View.Window, onComplete));
    }
}
