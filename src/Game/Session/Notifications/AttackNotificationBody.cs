namespace Velmora.Game;

/// <summary>Somebody has attacked the player's village, or tried to.</summary>
public sealed class AttackNotificationBody : PlayerNotificationBody
{
    [FromTemplate] public Text outcome { get; set; } = null!;

    [FromTemplate] public Picture emblem { get; set; } = null!;

    [FromTemplate] public Sprite repelledEmblem { get; set; } = null!;

    /// <summary>Nothing has happened yet: somebody only means to.</summary>
    public void SetPlan(Account.TUserInfo user)
    {
        SetData(user);
        outcome.Value = Stage.Texts.Get("Toast.Attack.Planned", "Notifications");
    }

    public void SetData(Account.TUserInfo user, bool isRepelled)
    {
        SetData(user);
        if (isRepelled)
        {
            outcome.Value = Stage.Texts.Get("Toast.Attack.Repelled", "Notifications");
            emblem.Sprite = repelledEmblem;
        }
    }
}
