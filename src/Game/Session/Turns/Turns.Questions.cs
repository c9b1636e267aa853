using static Velmora.Game.WindowsManager;

namespace Velmora.Game;

/// <summary>What may happen now.</summary>
public sealed partial class Turns
{
    /// <summary>No window lies over the pages and no popup is open, or about to be.</summary>
    public bool IsUncovered => Windows?.activeWindow is null && session.uiManager?.IsPopupOpened() != true;

    /// <summary>Something is in the way of the player's taps.</summary>
    public bool IsBusy =>
        !IsUncovered
        || !May(Act.Touch)
        || Slots?.IsBlockInput() == true
        || Page is States.Attack or States.Raid;

    /// <summary>The player has a moment: nothing moves, and nothing is about to come.</summary>
    public bool IsQuiet =>
        !IsBusy
        && May(Act.Popup | Act.Strip)
        && session.mapWindow is null or { IsOpen: false }
        && session.notices?.IsPopupOpened() != true
        && session.uiManager?.IsAnswerDue != true;

    private WindowsManager? Windows => session.windowsManager;

    private SlotsWindow? Slots => Windows?.slotsWindow;

    private States? Page => Windows?.currentState;

    private static bool IsPrimaryTutorialOver => GameManager.account?.isFueCompleted(Account.GiftOutOfSpins) == true;

    /// <summary>A press of the button would start a spin.</summary>
    public bool MaySpin(IOwner? asker = null) =>
        Page == States.Slot
        && Slots?.slotMachine.isSpinClicked == false
        && session.uiManager?.IsPopupOpened() != true
        && session.mapWindow is null or { IsOpen: false }
        && May(Act.Spin, asker);

    /// <summary>Between two spins there is time for what they have brought beside their own pay-out.</summary>
    public bool MayReward(IOwner? asker = null) => MaySpin(asker) && May(Act.Popup, asker);

    /// <summary>The strip may move, to wherever it is sent.</summary>
    /// <param name="ignoreBusy">Even under a popup.</param>
    public bool MayMove(bool ignoreBusy = false) =>
        May(Act.Move | Act.Strip) && (ignoreBusy || !IsBusy);

    /// <summary>The player may go to another page of his own accord.</summary>
    public bool MayChoosePage => MayMove() && May(Act.Page) && !session.isAutoSpin && Windows!.store is null or { isCanSwap: true };

    public bool MaySwipe =>
        !session.isAutoSpin && !IsBusy && May(Act.Swipe | Act.Move) && Windows!.store is null or { isCanSwap: true };

    /// <summary>A step of a building.</summary>
    public bool MayUpgrade =>
        Windows is { currentState: States.Village, store: null or { isCanSwap: true }, villageView.Location: not null }
        && Slots?.IsBlockInput() != true
        && May(Act.Touch | Act.Build);

    /// <summary>A popup may open by itself: at the machine, or there or in the village. A machine that spins by itself is left to it.</summary>
    public bool MayOpenPopup(bool isSlot) =>
        IsQuiet && !session.isAutoSpin && IsPrimaryTutorialOver && (isSlot ? MaySpin() : Page is States.Slot or States.Village);
}
