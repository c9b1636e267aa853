namespace Velmora.Game;

/// <summary>Which tutorial follows: one left unfinished, or one that had to wait.</summary>
public sealed partial class FUEManager
{
    /// <summary>With so many spins the attack can be played to its end.</summary>
    private const int SpinsForAttack = 18;
    private const int SpinsForRaid = 16;

    private readonly Queue<FUETypes> _tutorialsQueue = [];

    /// <summary>Takes up the tutorial in which the player has left the game.</summary>
    private void CheckUnfinishedFUE()
    {
        var type = (FUETypes)Account.fue_current_id;
        if (Load(type) is not { } asset || CheckFUEComplete(asset))
        {
            return;
        }

        switch (type)
        {
            case FUETypes.Shields:
                SetFUEToComplete(type);
                FUESettings.SendFUEAnalytics(4200, "shield_FUE_finish");
                FUESettings.GoOn();
                return;
            case FUETypes.DailyBonus or FUETypes.Fuelbar or FUETypes.FriendsWithoutFB or FUETypes.FriendsWithFB when !FUESettings.GiftPopupIsShowed():
                SetFUEToComplete(type);
                return;
            case FUETypes.DailyBonus when !gm.CheckFreeDailyBonus():
                // The free card was taken: only those for money are left on the table.
                SetFUEToComplete(type);
                return;
            case FUETypes.FriendsWithoutFB when TembricId.CurrentAccount is { IsRegistered: true }:
                SetFUEToComplete(type);
                SetFUEToComplete(FUETypes.FriendsWithFB);
                return;
            case FUETypes.OnlyInviteFB:
                SetFUEToComplete(type);
                return;
            case FUETypes.ChangeTarget:
                return;
            case FUETypes.Attack:
                TopUp(SpinsForAttack);
                break;
            case FUETypes.Raid:
                TopUp(SpinsForRaid);
                break;
        }

        StartFUE(type);
    }

    private static void TopUp(int needed)
    {
        if (Account.fue_last_check_point_stage <= 1 && Account.spins < needed)
        {
            Account.add_fue_spin(1);
        }
    }

    private void CheckTutorialsQueue()
    {
        if (_tutorialsQueue.Count == 0)
        {
            return;
        }

        if (wm.activeWindow is null)
        {
            PlayQueueTutorial();
        }
        else
        {
            wm.RemoveActiveWindowAction -= PlayQueueTutorial;
            wm.RemoveActiveWindowAction += PlayQueueTutorial;
        }
    }

    /// <summary>The first that is still worth playing.</summary>
    private void PlayQueueTutorial()
    {
        while (!IsPlaying() && _tutorialsQueue.TryDequeue(out var next))
        {
            StartFUE(next);
        }
    }
}
