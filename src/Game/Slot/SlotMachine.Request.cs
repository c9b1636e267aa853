namespace Velmora.Game;

/// <summary>What the machine asks the server for.</summary>
public sealed partial class SlotMachine
{
    /// <summary>The tutorial names the outcome of its spin.</summary>
    private const byte Outcome = 2;

    /// <summary>The tutorial names the coins of its spin.</summary>
    private const byte CoinAmount = 3;

    public void SendSpinRequest()
    {
        var account = GameManager.account!;
        var tutorial = FUEManager.Instance.FUESettings;
        var bet = account.comboButton;
        if (FUEManager.Instance.IsPlaying() && tutorial.needSpecialSpinType)
        {
            account.reqSpinButtonFUE(Outcome, (ulong)(long)tutorial.specialTypeForSpin, bet);
            tutorial.needSpecialSpinType = false;
        }
        else if (FUEManager.Instance.IsPlaying() && tutorial.needSpecialCoinsValueForSpin)
        {
            account.reqSpinButtonFUE(CoinAmount, (ulong)(long)tutorial.specialCoinsValueForSpin, bet);
            tutorial.needSpecialCoinsValueForSpin = false;
        }
        else if (!account.isFueCompleted(Account.GiftOutOfSpins))
        {
            account.reqSpinButtonFUE(Outcome, (ulong)ESlot.coin, bet);
        }
        else if (_slotsWindow.isNextSpinAfterFuelbarFUE)
        {
            _slotsWindow.isNextSpinAfterFuelbarFUE = false;
            account.reqSpinButtonFUE(Outcome, (ulong)ESlot.attack, bet);
        }
        else
        {
            account.reqSpinButton(bet, GetAttackDBID(), GetTimeLord(), CurrentTLInFriendsList(), GetMultipliyer(), GetFuelBarID());
        }
    }

    /// <summary>The friend to attack, or 0: the server decides.</summary>
    public ulong GetAttackDBID() => GameManager.gameSettings?.GetAttackEnemy() ?? 0;

    /// <summary>The friend to raid next, or 0.</summary>
    public ulong GetTimeLord() => GameManager.gameSettings?.GetTimeLord() ?? 0;

    /// <summary>The current raid target when it is a friend, else 0.</summary>
    public ulong CurrentTLInFriendsList()
    {
        var account = GameManager.account;
        return account?.timeLord?.user_info.dbid is { } target && account.inGameFriends.Exists(friend => friend.user_dbID == target) ? target : 0;
    }

    /// <summary>The running event's table of outcomes for the player's level; -1 for the ordinary one.</summary>
    public int GetMultipliyer()
    {
        if (GameManager.gameSettings is not { } settings
            || settings.GetActiveEventsByType(GameEventType.BalanceMultipliyer) is not [var running, ..])
        {
            return -1;
        }

        var level = GameManager.account!.level + 1;
        return settings.sm_balance_multiplier.Find(row => row.event_key == running.event_key && row.level_min <= level && level <= row.level_max)?.id ?? -1;
    }

    /// <summary>The event whose fuel bar shows, 0 for the regular bar, -1 for none. Tells everybody whether an event's bar does.</summary>
    public int GetFuelBarID()
    {
        switch (_slotsWindow.fuelBar?.currState)
        {
            case FuelBarStates.NAN:
                Messages.Send(MsgName.FUELBAR_EVENT_READY, false);
                return -1;
            case FuelBarStates.Regular or FuelBarStates.LastRegSection:
                return 0;
            case FuelBarStates.Event when GameManager.gameSettings?.GetActiveEventsByType(GameEventType.FuelBar) is [var running, ..]:
                Messages.Send(MsgName.FUELBAR_EVENT_READY, true);
                return running.id;
            default:
                return -1;
        }
    }
}
