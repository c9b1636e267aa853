namespace Velmora.Game;

/// <summary>
/// The machine: asks the server for a spin, runs the reels to what it answers, and hands the result to the screen when they
/// stand. <see cref="CheckSpinCompleted"/> is its heartbeat.
/// </summary>
public sealed partial class SlotMachine : Behaviour
{
    /// <summary>Ready frames between two spins that the machine makes by itself.</summary>
    private const int AutoSpinPause = 35;

    /// <summary>Answers that came while the reels ran to an earlier one.</summary>
    private readonly Queue<Account.TSpinResult> _waitingResults = [];

    private GameManager _gameManager = null!;
    private SlotsWindow _slotsWindow = null!;
    private int _framesCount = 60;

    /// <summary>The reels run to a result.</summary>
    public bool spinnersAreSpinning { get; set; }

    /// <summary>Spins made while a tutorial plays; the tutorial resets it.</summary>
    public int FUESpinsCounter { get; set; }

    /// <summary>A spin was asked for and is neither over nor refused.</summary>
    public bool isSpinClicked
    {
        get => _gameManager?.turns.IsHeld(Act.Spin, this) == true;
        set => _gameManager.turns.Set(Act.Spin, value, this);
    }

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

        if (account.spins == 0)
        {
            RefuseWithoutSpins(account);
            return;
        }

        if (isSpinClicked)
        {
            return;
        }

        isSpinClicked = true;
        if (!ReelsStand)
        {
            return;
        }

        _slotsWindow.SetBlockerToActive(isAutoSpin: _gameManager.isAutoSpin);
        spinButton?.HidePointer();
        if (!_gameManager.isAutoSpin)
        {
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
        _slotsWindow.isBlockerActive = false;
        if (!sres.success)
        {
            Refuse();
            return;
        }

        Show(sres);
    }

    /// <summary>The reels lead to an attack or a raid.</summary>
    public void OnSpinAttackResult(Account.TSpinResult sres)
    {
        if (_gameManager.windowsManager?.currentState == WindowsManager.States.Slot)
        {
            _slotsWindow.isBlockerActive = false;
            Show(sres);
        }
    }

    /// <summary>Once a frame: ends a spin whose reels stand, and makes the next one when the machine spins by itself.</summary>
    public void CheckSpinCompleted()
    {
        if (spinnersAreSpinning && ReelsStand)
        {
            SpinIsCompleted();
        }

        if (_gameManager.isAutoSpin && ReadyToSpin())
        {
            if (_framesCount > 0)
            {
                _framesCount--;
                return;
            }

            if (_gameManager.IsPrizeWaiting)
            {
                // It would wait for the last of the automatic spins.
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
        _gameManager.SetBlockInteract(false, _slotsWindow);
        isSpinClicked = false;
        _slotsWindow.isBlockerActive = false;
        try
        {
            _slotsWindow.SetReward();
        }
        finally
        {
            // Whatever the pay-out does, the machine is free again.
            spinnersAreSpinning = false;
            _slotsWindow.skinsController?.SetSkinToIdleAnimation();
        }

        if (FUEManager.Instance.IsPlaying())
        {
            FUESpinsCounter++;
        }

        if (_gameManager.windowsManager?.currentState == WindowsManager.States.Slot && _waitingResults.TryDequeue(out var next))
        {
            isSpinClicked = true;
            Show(next);
        }
    }

    public void ResetSpinning()
    {
        leftController?.ResetSpinning();
        rightController?.ResetSpinning();
        midController?.ResetSpinning();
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

        spinnersAreSpinning = true;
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
        isSpinClicked = false;
        _gameManager.SetBlockInteract(false, _slotsWindow);
        _slotsWindow.skinsController?.SetSkinToIdleAnimation();
        spinButton?.DisableAutospin();
        if (account.spins != 0 && account.spins >= account.comboButton)
        {
            Net.Dbg.ERROR_MSG($"TODO:  make some warning!!! spins: {account.spins} _acc.comboButton: {account.comboButton}");
            var isBetOver = _slotsWindow.comboBtn?.LeaveEndedBet() == true;
            _slotsWindow.rewardsController?.rewardNotification?.Tell(isBetOver ? "SlotMashineWindow.BetIsOver" : "SlotMashineWindow.Refused");
            return;
        }

        ShowOutOfCoinsPopup();
    }
}
