/*
 * Runs the slot page: it connects the machine, the spin counter and the buttons around them to the
 * game manager and keeps them current. The manager and the account must be there before Init,
 * which sets up the machine, subscribes to events and loads the location's skin. OpenWindow sets
 * the page's elements up again from the account as it stands at that moment, and OnUpdate then
 * polls the machine for a finished spin. CloseWindow ends the machine's waiting and puts away glow
 * and hints. Reels that stop call back through Jolt.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// The slot machine's page: the machine with its buttons and counters, and around it the buttons of other features.
/// </summary>
public sealed partial class SlotsWindow : Window
{
    private bool _isFirstOpen;

    [FromTemplate] public SlotMachine slotMachine { get; set; } = null!;

    [FromTemplate] public UISpinsController uiSpinsController { get; set; } = null!;

    /// <summary>
    /// Reads through the counter, so it is null as long as uiSpinsController is not filled in;
    /// callers have to allow for that.
    /// </summary>
    public SpinButton? spinButton => uiSpinsController?.spinButton;

    public TimeLordBar? timeLordBar { get; set; }

    public ComboButton? comboBtn { get; set; }

    public HelperButton? helperButton { get; set; }

    public SlotRewardsController? rewardsController { get; set; }

    public SlotWindowIndicators? slotWindowIndicators { get; set; }

    public SlotSkinsController? skinsController { get; set; }

    public FuelBar? fuelBar { get; set; }

    /// <summary>The machine's panel.</summary>
    public SceneObject? SlotPanelRoot { get; set; }

    /// <summary>The last spin's result.</summary>
    public Account.TSpinResult result { get; set; }

    /// <summary>The next spin asks for an attack: the fuel bar's tutorial has just ended.</summary>
    public bool isNextSpinAfterFuelbarFUE { get; set; }

    protected override bool IsReported => false;

    /// <summary>The reels are turning.</summary>
    public bool IsBlockInput() => slotMachine.spinnersAreSpinning;

    public override void Init()
    {
        // Nothing here checks the manager or the account. The machine is initialized first because
        // the icons and rails below are put on it.
        slotMachine.Init(gameManager!, this);
        rewardsController?.Init(gameManager!, this);
        Register();
        var (world, location) = GameManager.account!.ShownLocation;
        skinsController?.LoadSlotSkin(world, location);
        slotMachine.SetSlotIcons();
        slotMachine.SetRails();
        specialOfferIcons.ForEach(icon => icon.Init(gameManager!));
        base.Init();
    }

    public override void SetManager(GameManager? gm)
    {
        base.SetManager(gm);
        // With null only the base is told; the two buttons keep the manager they got before.
        if (gm is not null)
        {
            questButton?.Init(gm);
            dailyBonusButton?.SetManager(gm, gm.windowsManager);
        }
    }

    public override void OpenWindow()
    {
        InitSlotElements();
        // Hidden before CheckShowSlotElements runs, so that no icon from the last visit lingers.
        specialOfferIcons.ForEach(icon => icon.Hide());
        CheckShowSlotElements(isGiftPopupOpened: false);
        rewardsController?.rewardNotification?.SetDefaultText();
        spinButton?.UpdateSpinClickEffect();
        base.OpenWindow();
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        slotMachine.StopWaiting();
        gameManager?.windowsManager?.gameHintsManager.CheckCloseSlots();
        comboBtn?.ShowGlow(false);
        helperButton?.HideCurrentHelperPotionCloud();
    }

    /// <summary>The machine is heavy: what starts or stops in it is felt in all of it.</summary>
    public void Jolt(float units)
    {
        // SlotPanelRoot may be null; OfType drops it and the counter is jolted alone. A stopping
        // reel passes 5, which gives a punch of (0, -5) lasting 0.22 seconds.
        foreach (var part in new[] { SlotPanelRoot, uiSpinsController.Object }.OfType<SceneObject>())
        {
            // From its place, not from where the last jolt has got to.
            Tween.Complete(part, nameof(Jolt));
            Tween.PunchPosition(part, new Vector2(0, -units), 0.22f, 9, 0.4f).Id(nameof(Jolt));
        }
    }

    protected override void OnUpdate()
    {
        // Frames can arrive before there is a manager or an account, and the polling waits for
        // both.
        if (gameManager is null || GameManager.account is null)
        {
            return;
        }

        slotMachine.CheckSpinCompleted();
        dailyBonusButton?.CheckButtonState();
    }

    private void Register()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_UPDATEOFFRE, this, ChangeOffer);
        Messages.Subscribe(MsgName.LIVE_EVENTS_CHANGED, this, ChangeOffer);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_BUYCOUNTER, this, ChangeOffer);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_TOURNAMENT_START, this, SetToTournament);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_TOURNAMENT_END, this, SetToTournament);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_TIMELORD, this, SetTimeLord);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_TIMELORD_COINS, this, SetTimeZorquil);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_LEVEL, this, UpdateDailyBonusButton);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_LEVEL, this, TryEnebleDQButton);
        Messages.Subscribe(MsgName.SHOW_DAILY_QUEST_BUTTON, this, CheckShowQuestButton);
        Core.Instance.ADSController.SubscribePlacementToUpdate(this);
    }

    private void InitSlotElements()
    {
        var account = GameManager.account!;
        // A reel's SetSlotSprites indexes the pictures that its Init has collected, so the reels
        // are set up here, well before UpdateSlotSprites at the end.
        slotMachine.InitSpinnerControllers();
        uiSpinsController.Init(this, gameManager!);
        // The level is compared one up: with a setting of 5, level 3 hides the bar (4 < 5), while
        // level 4 sets it up (5 < 5 is false).
        if (account.level + 1 < GameManager.gameSettings!.level_main_fuel_bar)
        {
            fuelBar?.Hide();
        }
        else
        {
            fuelBar?.Init(gameManager!, gameManager!.windowsManager, gameManager.hudManager);
        }

        islandBonusButton?.ShowIfRunning();
        comboBtn?.Init(gameManager!, this);
        // Without a time lord on the account the bar is left as it is, not cleared.
        if (account.timeLord is { } target)
        {
            timeLordBar?.SetTimeLord(target);
        }

        gameManager!.hudManager?.ShowTop(true);
        slotMachine.UpdateSlotSprites();
    }
}
