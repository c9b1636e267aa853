namespace Velmora.Game;

/// <summary>
/// The machine: asks the server for a spin, runs the reels to what it answers, and hands the result to the screen when they
/// stand. <see cref="CheckSpinCompleted"/> is its heartbeat.
/// </summary>
public sealed partial class SlotMachine : Behaviour
{
    /// <summary>Ready frames between two spins that the machine makes by itself.</summary>
    private const int AutoSpinPause = 35;

    /// <summary>The server answers within this time, or the machine goes on without it.</summary>
    private const double LongestWait = 2;

    /// <summary>Answers that came while the reels ran to an earlier one.</summary>
    private readonly Queue<Account.TSpinResult> _waitingResults = [];

    private GameManager _gameManager = null!;
    private SlotsWindow _slotsWindow = null!;
    private Phase _phase;
    private double _askedAt;
    private bool _asksByItself;
    private int _framesCount = 60;

    /// <summary>The machine has used up the spins by itself, and says so as soon as it is free.</summary>
    private bool _isUsedUp;

    private enum Phase
    {
        Rest,
        Asked,
        Turning,
    }

    /// <summary>The reels run to a result.</summary>
    public bool spinnersAreSpinning => _phase == Phase.Turning;

    /// <summary>A spin was asked for and is neither over nor refused.</summary>
    public bool isSpinClicked => _phase != Phase.Rest;

    /// <summary>Spins made while tutorials play: a step that waits for some counts from where it began.</summary>
    public int FUESpinsCounter { get; private set; }

    /// <summary>The spins that are left do not cover the bet.</summary>
    private static bool CannotPay => GameManager.account is { } account && account.spins < account.comboButton;

    private SpinButton? spinButton => _slotsWindow.spinButton;

    private bool ReelsStand => leftController!.ReadyToSpin && midController!.ReadyToSpin && rightController!.ReadyToSpin;

    public void Init(GameManager gameManager, SlotsWindow slotsWindow)
    {
        (_gameManager, _slotsWindow) = (gameManager, slotsWindow);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SPINRESULT, this, onSpinResult);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SPINATTACKRESULT, this, OnSpinAttackResult);
    }

    /// <summary>A press of the button would start a spin.</summary>
    public bool ReadyToSpin() => _gameManager?.turns.MaySpin() == true;

    /// <summary>The reels stand still.</summary>
    public bool IsNotSpinning() => !spinnersAreSpinning;

    /// <summary>The reels stand still and nothing forbids the next spin.</summary>
    public bool IsNotSpiningNow() => ReadyToSpin();

    /// <summary>The tutorial holds the machine, or lets it spin again.</summary>
    public void SetSpinInFUE(bool isHeld) => _gameManager?.turns.Set(Act.Spin, isHeld, FUEManager.Instance);

    public void Spin()
    {
        if (_gameManager.isBlockInteract || GameManager.account is not { } account)
        {
            return;
        }

        _isUsedUp = false;
        if (account.spins == 0)
        {
            RefuseWithoutSpins(account);
            return;
        }

        if (isSpinClicked || !ReelsStand)
        {
            return;
        }

        (_phase, _askedAt, _asksByItself) = (Phase.Asked, Clock.Now, _gameManager.isAutoSpin);
        spinButton?.HidePointer();
        if (!_asksByItself)
        {
            _gameManager.SetBlockInteract(true, this);
            spinButton?.ShowSpinClickEffect();
            _slotsWindow.rewardsController?.MakeWay();
            _slotsWindow.Jolt(8);
        }

        _slotsWindow.skinsController?.SetSkinToSpinAnimation();
        _slotsWindow.rewardsController?.rewardNotification?.HideText();
        SendSpinRequest();
        IncreaseSpinsCount();
    }

    public void onSpinResult(Account.TSpinResult sres)
    {
        if (sres.success)
        {
            Show(sres);
        }
        else
        {
            Refuse();
        }
    }

    /// <summary>The reels lead to an attack or a raid. Whoever has gone elsewhere meanwhile, or opened something, is paid without it.</summary>
    public void OnSpinAttackResult(Account.TSpinResult sres)
    {
        if (_gameManager.windowsManager is { currentState: WindowsManager.States.Slot, activeWindow: null } && (isSpinClicked || _gameManager.turns.IsUncovered))
        {
            Show(sres);
        }
    }

    /// <summary>Once a frame: ends a spin whose reels stand or whose answer stays out, and makes the next one when the machine spins by itself.</summary>
    public void CheckSpinCompleted()
    {
        if (spinnersAreSpinning && ReelsStand)
        {
            SpinIsCompleted();
        }

        if (Clock.Now > _askedAt + LongestWait)
        {
            StopWaiting();
        }

        // The player may have gone elsewhere, have new ones, or have been offered some.
        _isUsedUp &= CannotPay && _gameManager.windowsManager is
        {
            currentState: WindowsManager.States.Slot or WindowsManager.States.Attack or WindowsManager.States.Raid,
            gameHintsManager.currentHint: not HintTypes.LOW_ON_SPINS,
        };
        if ((_gameManager.isAutoSpin || _isUsedUp) && ReadyToSpin())
        {
            if (_framesCount > 0)
            {
                _framesCount--;
                return;
            }

            if (_gameManager.IsPrizeWaiting)
            {
                // It would wait for the last of the automatic spins.
                _isUsedUp = false;
                spinButton?.DisableAutospin();
                _gameManager.TournamentReward();
                return;
            }

            Spin();
        }

        _framesCount = AutoSpinPause;
    }

    public void SpinIsCompleted()
    {
        _gameManager.SetBlockInteract(false, this);
        try
        {
            _slotsWindow.SetReward();
        }
        finally
        {
            // Whatever the pay-out does, the machine is free again.
            Rest();
        }

        if (_gameManager.isAutoSpin && CannotPay)
        {
            // What the last spin has brought may still take a while.
            spinButton?.DisableAutospin();
            _isUsedUp = true;
        }

        if (FUEManager.Instance.IsPlaying())
        {
            FUESpinsCounter++;
        }

        if (_gameManager.windowsManager?.currentState == WindowsManager.States.Slot && _waitingResults.TryDequeue(out var next))
        {
            Show(next);
        }
    }

    /// <summary>The machine is free without an answer. One that still comes is shown and paid all the same.</summary>
    public void StopWaiting()
    {
        if (_phase != Phase.Asked)
        {
            return;
        }

        Rest();
        foreach (var reel in Reels)
        {
            reel.ResetSpinning();
        }

        if (_asksByItself)
        {
            spinButton?.DisableAutospin();
        }
    }

    public void IncreaseSpinsCount()
    {
        if (!FUEManager.Instance.IsPlaying() && GameManager.account?.isFueCompleted(Account.GiftOutOfSpins) == true)
        {
            _gameManager.SpinsCount++;
            _gameManager.windowsManager?.gameHintsManager.IncreaseSlotSpinsCount();
        }
    }

    /// <summary>Offers spins, by the store's first pack of them. A popup that is just opening is answer enough to a quick press.</summary>
    public void ShowOutOfCoinsPopup()
    {
        if (_gameManager.uiManager?.IsPopupOpened() != true)
        {
            Messages.Send(
                MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS,
                GameUIEnum.OutOfCoinsPopup,
                new OutOfCoinsData(_gameManager.windowsManager?.store?.FirstSpinsOffer, isCoins: false, FromWhwre.Slots),
                true);
        }
    }

    private void Rest()
    {
        _phase = Phase.Rest;
        _gameManager.SetBlockInteract(false, this);
        _slotsWindow.skinsController?.SetSkinToIdleAnimation();
    }

    /// <summary>A late answer may still be running when that to the next spin comes: one after the other.</summary>
    private void Show(Account.TSpinResult sres)
    {
        if (spinnersAreSpinning)
        {
            _waitingResults.Enqueue(sres);
            return;
        }

        if (sres.reward_type is ESlot.spin or ESlot.shield_energy && GameManager.account is { } account)
        {
            // The counter gets the win when it has flown there.
            var before = account.spins - (uint)Math.Min(sres.reward_count, account.spins);
            Net.Event.fireOut(Events.SERVER_ACCOUNT_SPINS, before, before);
        }

        _phase = Phase.Turning;
        SetResultForSpinerSlotControllers(sres);
    }

    private void RefuseWithoutSpins(Account account)
    {
        _slotsWindow.uiSpinsController?.OnSpinsUpdate(0, 0);
        spinButton?.DisableAutospin();
        if (account.isFueCompleted(Account.GiftOutOfSpins))
        {
            ShowOutOfCoinsPopup();
        }
        else
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.GiftPopup, true);
        }
    }

    /// <summary>The server has not spun.</summary>
    private void Refuse()
    {
        var account = GameManager.account!;
        _slotsWindow.uiSpinsController?.OnSpinsUpdate(0, account.spins);
        if (!spinnersAreSpinning)
        {
            Rest();
        }

        spinButton?.DisableAutospin();
        if (account.spins != 0 && account.spins >= account.comboButton)
        {
            Net.Dbg.ERROR_MSG($"TODO:  make some warning!!! spins: {account.spins} _acc.comboButton: {account.comboButton}");
            var isBetOver = _slotsWindow.comboBtn?.LeaveEndedBet() == true;
            _slotsWindow.rewardsController?.rewardNotification?.Tell(isBetOver ? "SlotMashineWindow.BetIsOver" : "SlotMashineWindow.Refused");
            return;
        }

        // An earlier answer may still lead to a strike, or have led there: this would lie over it.
        _isUsedUp = spinnersAreSpinning || _gameManager.windowsManager?.currentState != WindowsManager.States.Slot;
        if (!_isUsedUp)
        {
            ShowOutOfCoinsPopup();
        }
    }
}
