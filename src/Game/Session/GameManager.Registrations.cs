namespace Velmora.Game;

/// <summary>What the session listens to, and its timed routines, which live on the application and must end with it.</summary>
public sealed partial class GameManager
{
    private static readonly (string Event, string Handler)[] ServerEvents =
    [
        (Events.SERVER_ACCOUNT_ISMEACHTUNG, nameof(IsMeAchtung)),
        (Events.SERVER_ACCOUNT_ACCEPTCODE, nameof(WarningForFriend)),
        (Events.SERVER_ACCOUNT_NEWUPDATEBUNDLES, nameof(NewUpdateAvaliable)),
        (Events.SERVER_ACCOUNT_TOURNAMENT_REWARD, nameof(TournamentReward)),
    ];

    private static readonly (string Event, string Handler)[] GiftEvents =
    [
        (Events.SERVER_ACCOUNT_SUPPORT_GIFTS, nameof(CheckSupportGift)),
        (Events.SERVER_ACCOUNT_PUSH_GIFTS, nameof(CheckPushGift)),
    ];

    private static readonly (MsgName Message, string Handler)[] Notices =
    [
        (MsgName.NOTIFICATION_CLICKED, nameof(NotificationClicked)),
        (MsgName.SPAWN_QUEST_NOTIFICATION, nameof(SpawnQuestNotification)),
        (MsgName.CHEAT_SET_COINS, nameof(CheatSetCoins)),
        (MsgName.CONNECT_TEMBRICID_POPUP_ACTION, nameof(ConnectTembricIdPopupAction)),
    ];

    private readonly List<Routine> _routines = [];

    public void CheatSetCoins(long coins)
    {
        if (account is { } player)
        {
            player.cheatsSetCoins((ulong)Math.Max(0, coins));
            AnalyticsMessages.Send(AnalyticsEvents.Cheater, true);
            hudManager?.coins?.SetDirectly(coins);
        }
    }

    /// <summary>Opens the account overlay; when it closes, both blocks are lifted.</summary>
    public void ConnectTembricIdPopupAction()
    {
        Messages.Send(MsgName.HUD_BLOCK_INPUT, true);
        Messages.Send(MsgName.INPUT_MANAGER_BLOCK, true);
        TembricId.OpenOverlay();
    }

    private void Register()
    {
        foreach (var (name, handler) in ServerEvents)
        {
            Net.Event.registerOut(name, this, handler);
        }

        foreach (var (message, handler) in Notices)
        {
            Messages.Subscribe(message, this, handler);
        }
    }

    private void RegisterGifts()
    {
        foreach (var (name, handler) in GiftEvents)
        {
            Net.Event.registerOut(name, this, handler);
        }

        Messages.Subscribe(MsgName.GM_REMOVE_NOTIFICATION_ELEMENT, this, nameof(RemoveNotificationElement));
    }

    private void Deregister()
    {
        _followFBInstaManager?.Unsubscribe();
        isFromNotification = false;
        clickType = ClickOnNotification.None;
        Net.Event.deregisterOut(this);
        Messages.deregister(this);
        windowsManager?.villageView?.Deregister();
        windowsManager?.attakView?.Deregister();
        windowsManager?.raidView?.Deregister();
    }

    private Routine Start(IEnumerator<Wait> steps)
    {
        _routines.RemoveAll(routine => !routine.IsRunning);
        var routine = core.StartRoutine(steps);
        _routines.Add(routine);
        return routine;
    }

    private void StopRoutines()
    {
        _routines.ForEach(routine => routine.Stop());
        _routines.Clear();
    }
}
