namespace Velmora.Game;

/// <summary>A new attack on the player's village.</summary>
public class InboxAttackElement : InboxEventElement
{
    /// <summary>One of these tells how it went.</summary>
    [FromTemplate] private SceneObject destroyed = null!;

    [FromTemplate] private SceneObject repelled = null!;

    public override void Init(Account.TEvent eventItem)
    {
        base.Init(eventItem);
        var isRepelled = eventItem.event_type == EEventType.attack_failed;
        destroyed.SetActive(!isRepelled);
        repelled.SetActive(isRepelled);
    }
}
