namespace Velmora.Game;

/// <summary>What the session listens to, and its timed routines, which live on the application and must end with it.</summary>
public sealed partial class GameManager
{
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

    /// <summary>Opens the account overlay, below which the game stands still. All is held in the name of the task that hears of its end.</summary>
    public void ConnectTembricIdPopupAction()
    {
        SetBlockInteract(true, core.BackOfficeTembricIDTask);
        Messages.Send(MsgName.HUD_BLOCK_INPUT, true, core.BackOfficeTembricIDTask);
        Messages.Send(MsgName.INPUT_MANAGER_BLOCK, true, core.BackOfficeTembricIDTask);
        TembricId.OpenOverlay();
    }

    public void OnTembricInOverlayClosed() => SetBlockInteract(false, core.BackOfficeTembricIDTask);

    private void Register()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ISMEACHTUNG, this, IsMeAchtung);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_ACCEPTCODE, this, WarningForFriend);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_NEWUPDATEBUNDLES, this, NewUpdateAvaliable);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_TOURNAMENT_REWARD, this, TournamentReward);
        Net.Event.registerOut(Events.ENTITYNET_onReloginBaseappSuccessfully, this, ForgetUpgradeRequests);
        Net.Event.registerOut(Events.SERVER_LOGIN_SUCCESS, this, ForgetUpgradeRequests);
        Messages.Subscribe(MsgName.NOTIFICATION_CLICKED, this, NotificationClicked);
        Messages.Subscribe(MsgName.SPAWN_QUEST_NOTIFICATION, this, SpawnQuestNotification);
        Messages.Subscribe(MsgName.CHEAT_SET_COINS, this, CheatSetCoins);
        Messages.Subscribe(MsgName.CONNECT_TEMBRICID_POPUP_ACTION, this, ConnectTembricIdPopupAction);
        Messages.Subscribe(MsgName.TEMBRIC_ID_ON_OVERLAY_CLOSED, this, OnTembricInOverlayClosed);
    }

    private void RegisterGifts()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SUPPORT_GIFTS, this, CheckSupportGift);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_PUSH_GIFTS, this, CheckPushGift);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_NEW_EVENT, this, _ => ShowFriendRequests());
        Messages.Subscribe(MsgName.GM_REMOVE_NOTIFICATION_ELEMENT, this, RemoveNotificationElement);
    }

    /// <summary>The session is over, even if it is still on the screen.</summary>
    private void Deregister()
    {
        isFromNotification = false;
        clickType = ClickOnNotification.None;
        Lifetime.Dispose();
    }

    /// <summary>Runs until the session closes, whatever happens to the screens.</summary>
    public Routine Start(IEnumerator<Wait> steps)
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
