namespace Velmora.Game;

/// <summary>A friend has sent a gift.</summary>
public sealed class CapsuleNotificationBody : GiftNotificationBody
{
    protected override ClickOnNotification Click => ClickOnNotification.Gift;
}
