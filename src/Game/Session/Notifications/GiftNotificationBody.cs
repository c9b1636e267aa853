/*
 * Takes taps once Show has run, and acts on the first alone. That tap sends the subclass's Click
 * value with the friends tab, then reports the type's name without "Body": CapsuleNotificationBody
 * is reported as CapsuleNotification.
 */
namespace Velmora.Game;

/// <summary>A friend has sent something; the first tap leads to it.</summary>
public abstract class GiftNotificationBody : PlayerNotificationBody
{
    private bool isClicked;

    protected abstract ClickOnNotification Click { get; }

    public override void Show()
    {
        base.Show();
        Group.TakesInput = true;
    }

    public override void OnClick()
    {
        if (!isClicked)
        {
            isClicked = true;
            Messages.Send(MsgName.NOTIFICATION_CLICKED, Click, BottomMenuController.BottomMenuButtonTypes.FRIENDS);
            Messages.Send(MsgName.ANALYTICS_SHOW_SCREEN, GetType().Name.Replace("Body", "", StringComparison.Ordinal), ScreenElement.Toast, ScreenAction.Clicked, OpenedBy.Game);
        }
    }
}
