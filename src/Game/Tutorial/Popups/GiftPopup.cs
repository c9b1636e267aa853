using System.Globalization;

namespace Velmora.Game;

/// <summary>All is taught, or the first spins are used up: a gift of new ones ends the primary tutorial, and the whole game opens.</summary>
public sealed class GiftPopup : Popup
{
    private const float FlightSeconds = 0.75f;

    [FromTemplate] private Text rewardAmount = null!;

    private WindowsManager _windowsManager = null!;
    private int _rewardAmountValue;
    private uint _spinsBefore;

    private static Account Account => GameManager.account!;

    public override void Init()
    {
        base.Init();
        _windowsManager = gameManager!.windowsManager!;
    }

    public override void Open()
    {
        _rewardAmountValue = GameManager.gameSettings!.reward_end_of_spins.ureward.spins;
        rewardAmount.Value = _rewardAmountValue.ToString("+0", CultureInfo.InvariantCulture);
        _spinsBefore = Account.spins;
        Account.reqEndOfSpinsReward();
        FUEManager.Instance.FUESettings.SendFUEAnalytics(4300, "way_to_go");
        _windowsManager.bottomMenu?.canShowActiveAllButtons = true;
        _windowsManager.slotsWindow?.spinButton?.DisableAutospin();
        _windowsManager.slotsWindow?.spinButton?.HidePointer();
        _windowsManager.slotsWindow?.CheckShowSlotElements(isGiftPopupOpened: true);
        gameManager!.hudManager?.menu?.ShowFromWayToGoPopup();
        base.Open();
    }

    /// <summary>A tap anywhere takes the gift, as soon as it can be seen.</summary>
    public void ClickOnBlackBackground()
    {
        if (IsSeen)
        {
            Claim();
        }
    }

    private void Claim()
    {
        if (Account.spins < _spinsBefore + _rewardAmountValue)
        {
            // The request was lost with the connection. Whoever has been paid is not paid again.
            Account.reqEndOfSpinsReward();
        }

        Account.fueComplete(Account.GiftOutOfSpins);
        gameManager!.uiManager?.LetNewcomerPlay();
        if (_windowsManager.slotsWindow is { slotWindowIndicators: { } labels } slots)
        {
            var hold = gameManager!.turns.Hold(Act.Play, _windowsManager);
            slots.spinButton?.FlyingSpin(Core.Instance.resourceManager.PrefabsData?.spinReward, gameManager.GetRootForPopups()!, _rewardAmountValue, isFromSlot: false);
            labels.ShowSpinButtonIndicator(_rewardAmountValue, slots, FlightSeconds, () => GoOn(slots, hold));
        }

        Close();
    }

    /// <summary>The spins have arrived. This popup has gone by now.</summary>
    private void GoOn(SlotsWindow slots, IDisposable hold)
    {
        SlotsWindow.ShowSpins();
        if (GameManager.gameSettings?.CurrentTournament is not null && Account.current_tournament_id is not 0 and var running && running == Account.tournament_id)
        {
            slots.SetToTournament(true);
        }

        _windowsManager.StartRoutine(ShowWay());

        IEnumerator<Wait> ShowWay()
        {
            yield return Wait.Seconds(1.2);
            hold.Dispose();
            yield return Wait.Until(() => gameManager!.uiManager?.IsPopupOpened() != true);
            _windowsManager.gameHintsManager.ShowIslandButtonPointerHint();
        }
    }
}
