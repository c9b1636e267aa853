/*
 * Shows one piece of news and removes itself afterwards. A SetData overload or SetFUEAttackData
 * picks the matching body among the children, fills it and makes it visible; Show then starts the
 * routine that slides the toast in, waits, slides it out and destroys it. The data must be set
 * before Show, because the place among the toasts decides where the slide stops.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>A toast: slides down over the screen, stays a moment and leaves. It has one body for each kind of news.</summary>
public sealed class NotificationElement : Behaviour
{
    private const float Left = -180;
    /// <summary>
    /// Height above the screen to which the toast leaves; larger Y is higher, as the resting place
    /// is at most startPos.
    /// </summary>
    private const float Outside = 1400;
    private const float SlideSeconds = 0.55f;
    /// <summary>
    /// Counted from the start of the slide in, so the toast rests for about 3.5 - 0.55 = 2.95
    /// seconds.
    /// </summary>
    private const float Stay = 3.5f;

    private List<NotificationBody>? _notificationTypes;

    /// <summary>Where a toast without others above it stops.</summary>
    public float startPos { get; set; } = 486;

    /// <summary>
    /// Distance by which each further toast stops lower.
    /// </summary>
    public float offset { get; set; } = 171;

    /// <summary>Place among the toasts on screen.</summary>
    public int elementsCount { get; private set; }

    /// <summary>
    /// Stays null until a body has been found, and taps then do nothing.
    /// </summary>
    public NotificationBody? currentBody { get; private set; }

    private List<NotificationBody> notificationTypes => _notificationTypes ??= Object.GetAllInChildren<NotificationBody>();

    public void SetData(EEventType eType, Account.TUserInfo userInfo, ulong stolenCoins, int count)
    {
        elementsCount = count;
        // Other kinds of event choose no body and leave currentBody as it was.
        switch (eType)
        {
            case EEventType.loot:
                Use<RaidNotificationBody>(body => body.SetData(stolenCoins, userInfo));
                break;
            case EEventType.gift:
                Use<CapsuleNotificationBody>(body => body.SetData(userInfo));
                break;
            case EEventType.gift_statues:
                Use<StatueNotificationBody>(body => body.SetData(userInfo));
                break;
            case EEventType.attack or EEventType.attack_failed:
                Use<AttackNotificationBody>(body => body.SetData(userInfo, isRepelled: eType == EEventType.attack_failed));
                break;
        }
    }

    public void SetData(int questID, int count)
    {
        elementsCount = count;
        Use<QuestNotificationBody>(body => body.SetData(questID));
    }

    /// <summary>A gift of the support team.</summary>
    public void SetData() => Use<SupportGiftNotificationBody>();

    public void SetFUEAttackData(Account.TUserInfo userInfo) => Use<AttackNotificationBody>(body => body.SetPlan(userInfo));

    /// <summary>
    /// Compares the exact type, so a body of a derived class is not taken for its base.
    /// </summary>
    public T? GetNotificationBody<T>()
        where T : NotificationBody => (T?)notificationTypes.Find(body => body.GetType() == typeof(T));

    public void OnClick() => currentBody?.OnClick();

    public void Show()
    {
        Object.GetOrAdd<CanvasGroup>().Alpha = 1;
        Report(ScreenAction.Opened);
        StartRoutine(SlideInAndOut());
    }

    protected override void OnCreated() => Object.GetInChildren<Button>()?.AddListener(OnClick);

    private static void Report(ScreenAction action) =>
        Messages.Send(MsgName.ANALYTICS_SHOW_SCREEN, "InGameNotification", ScreenElement.Toast, action, OpenedBy.Game);

    private void Use<T>(Action<T>? fill = null)
        where T : NotificationBody
    {
        // Fills the body before showing it. If the template lacks this body, nothing changes.
        if (GetNotificationBody<T>() is { } body)
        {
            fill?.Invoke(body);
            currentBody = body;
            body.Show();
        }
    }

    private IEnumerator<Wait> SlideInAndOut()
    {
        // With the default values the third toast, elementsCount 2, stops at 486 - 171 * 2 = 144.
        Tween.MoveLocal(Object, new Vector2(Left, startPos - (offset * elementsCount)), SlideSeconds)
            .Ease(Ease.OutBack)
            .OnComplete(() => AudioController.Instance?.PlayOneShot("notification_sfx"));
        yield return Wait.Seconds(Stay);
        Tween.MoveLocal(Object, new Vector2(Left, Outside), SlideSeconds).Ease(Ease.InBack);
        // Waits for the slide out to finish, as destroying the object earlier would cut it off.
        yield return Wait.Seconds(SlideSeconds);
        // Sent while the toast still exists, so that receivers can let go of it before it is
        // destroyed.
        Messages.Send(MsgName.GM_REMOVE_NOTIFICATION_ELEMENT, this);
        Report(ScreenAction.Closed);
        Object.Destroy();
    }
}
