namespace Velmora.Game;

/// <summary>A friend has sent statues.</summary>
public sealed class StatueNotificationBody : GiftNotificationBody
{
    protected override ClickOnNotification Click => ClickOnNotification.Statues;
}
