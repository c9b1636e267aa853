/*
 * Drives a strip of helpers that slides one fixed step at a time, while the arrows, texts and
 * charge display follow the helper in view. Init comes first: it subscribes to server events,
 * copies potions, unlock states and the chosen id from the account, then places the strip. After
 * that the arrow clicks go through Turn, which moves the strip and hands the view to the neighbour
 * by id. The viewed helper, which the texts describe, and the current one, which the server has on
 * record, are separate and often differ.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Lets the player look through the helpers, choose the one that helps, and see how long its charge lasts.</summary>
public sealed partial class HelpersController : Behaviour
{
    /// <summary>From one helper to the next.</summary>
    private const float Step = 650;

    private const float StripY = -195;

    private GameManager _gameManager = null!;
    /// <summary>
    /// Counts from 1. An id that no helper in the list has means that none is chosen, and Init then
    /// shows the first.
    /// </summary>
    private int _currentHelperId;
    private Text? _nameText;
    private Text? _descriptionText;
    private Text? _instructionText;
    private Text? _unlockInfoText;
    private SceneObject? _namePanel;
    private SceneObject? _descriptionPanel;
    private SceneObject? _timePanel;
    private SceneObject? _instructionPanel;
    private SceneObject? _unlockInfoPanel;
    private SceneObject? _leftArrow;
    private SceneObject? _rightArrow;
    private SceneObject? _rays;
    private SceneObject? _chooseButton;
    private CanvasGroup? _changeHelperPanel;
    private Text? _changeText;
    private HelperSlider? _helperSlider;
    private HelpersBackButton? _helpersBackButton;
    private TutorialInteractingElement? _rightArrowTutorialElement;
    /// <summary>
    /// Kept from the opening of the popup until Yes or No; both answers clear it.
    /// </summary>
    private Action? _changeHelperAction;

    /// <summary>The helper with id i + 1 is at i.</summary>
    public List<Helper> HelpersList { get; set; } = [];

    /// <summary>The strip that carries them.</summary>
    [FromTemplate] public SceneObject HelpersGroup { get; set; } = null!;

    /// <summary>
    /// Null until UpdateHelperValues first runs, so the click handlers test for it.
    /// </summary>
    public Helper? currentViewedHelper { get; private set; }

    /// <summary>No helper was current when the window opened.</summary>
    public bool isInFirstHelper { get; private set; } = true;

    /// <summary>A potion is being dragged.</summary>
    public bool CantClickOnButtons { get; set; }

    /// <summary>The current helper as last told by the server.</summary>
    public int GetCurentHelperID() => _currentHelperId;

    private static Account Player => GameManager.account!;

    public void Init(GameManager gm)
    {
        _gameManager = gm;
        Listen();
        endTime = (long)Player.helpers_end_time;
        // Stops at the shorter list, so a surplus count or a surplus potion is left out.
        for (var i = 0; i < Player.helpers_food.Count && i < _potionsList.Count; i++)
        {
            _potionsList[i].Init(this, Player.helpers_food[i], i);
        }

        _currentHelperId = Player.currentHelperID;
        // Pairs by position, not by id; the helper takes its id from the record beside it.
        foreach (var (helper, record) in HelpersList.Zip(Player.helpers))
        {
            // All are hidden here because the moves below switch on only the one in view.
            helper.SetActive(false);
            helper.Init(record.id, this);
            helper.IsUnlock = record.status != 0;
        }

        EnableCurrentHelperRays(false);
        // What is left of the charge by the server's clock: an end at 1000 seen at 940 gives 60,
        // seen at 1060 gives 0 rather than -60. The upper bound keeps the cast within int.
        ChargeValue = (int)Math.Clamp(endTime - (long)Player.getServerTime(), 0, int.MaxValue);
        if (HelpersList.Find(helper => helper.ID == _currentHelperId) is { } current)
        {
            isInFirstHelper = false;
            current.IsCurrent = true;
            MoveToCurrentHelper();
        }
        else
        {
            isInFirstHelper = true;
            MoveToFirstHelper();
            UpdateHelperValues(HelpersList[0]);
        }

        if (ChargeValue > 0)
        {
            StartTimer();
        }
        else
        {
            ShowCharge(0);
        }

        adsPotionButton?.Init(SetADSPotionReward);
        TryStartBackButtonHint();
    }

    /// <summary>
    /// Switches the whole view to this helper. SetActiveUIElements shows the full set for an
    /// unlocked helper first, then ShowInstruction hides the button and slider where they do not
    /// apply; the other order would bring them back.
    /// </summary>
    public void UpdateHelperValues(Helper helper)
    {
        currentViewedHelper = helper;
        SetActiveUIElements(helper.IsUnlock);
        EnableCurrentHelperRays(helper is { IsUnlock: true, IsCurrent: true });
        if (helper.IsUnlock)
        {
            _nameText?.Value = helper.Name;
            _descriptionText?.Value = helper.Description;
            ShowInstruction();
        }
        else
        {
            // The text names the world to complete, one below the level that unlocks: level 5
            // gives 4.
            _unlockInfoText?.Value = Stage.Texts.Format(
                "HelpersWindow.UnlockWhenCompleteWorld", "UI", GameManager.gameSettings!.GetUnlockLevelHelperByID(helper.ID) - 1);
        }
    }

    /// <summary>Shows what belongs to an unlocked helper, or how to unlock it.</summary>
    public void SetActiveUIElements(bool isUnlocked)
    {
        foreach (var element in (ReadOnlySpan<SceneObject?>)[_namePanel, _descriptionPanel, _timePanel, _instructionPanel, _helperSlider?.Object])
        {
            element?.SetActive(isUnlocked);
        }

        _unlockInfoPanel?.SetActive(!isUnlocked);
        _chooseButton?.SetActive(isUnlocked);
    }

    public void EnableCurrentHelperRays(bool isShown) => _rays?.SetActive(isShown);

    /// <summary>
    /// Needs a current id from 1 to the list's count, since it indexes with id - 1; Init checks
    /// this with Find before calling.
    /// </summary>
    public void MoveToCurrentHelper()
    {
        var id = _currentHelperId;
        // Helper 1 stands at 0 and each further one a step to the left: id 3 gives 650 - 1950 =
        // -1300.
        PlaceStrip(Step - id * Step);
        ShowArrows(id > 1, id < HelpersList.Count);
        var current = HelpersList[id - 1];
        current.SetActive(true);
        current.SelectHelper();
        EnableCurrentHelperRays(true);
    }

    public void MoveToFirstHelper()
    {
        PlaceStrip(0);
        ShowArrows(false, HelpersList.Count > 1);
        HelpersList[0].SetActive(true);
        HelpersList[0].CheckUnlock();
    }

    public void ClickOnLeftButton()
    {
        if (!CantClickOnButtons && currentViewedHelper is { ID: > 1 })
        {
            Turn(isPositive: false);
        }
    }

    public void ClickOnRightButton()
    {
        if (CantClickOnButtons || currentViewedHelper is not { } viewed || viewed.ID >= HelpersList.Count)
        {
            return;
        }

        // Reached only when the click really turns the strip, so a blocked click does not advance
        // the tutorial.
        _rightArrowTutorialElement?.TapInTutorial();

        Turn(isPositive: true);
    }

    /// <summary>Asks for the viewed helper, as a tap on it does.</summary>
    public void ClickOnChooseButton() => currentViewedHelper?.ClickOnHelperButton();

    public void UpdateSelectedHelper(bool isPositive)
    {
        // With nothing viewed the sum is null and equals no id, so the block runs only when there
        // is a viewed helper and a neighbour on that side.
        if (HelpersList.Find(helper => helper.ID == currentViewedHelper?.ID + (isPositive ? 1 : -1)) is { } next)
        {
            currentViewedHelper!.SetActive(false);
            next.SetActive(true);
            next.SelectHelper();
            next.ComeIn(fromRight: isPositive);
        }
    }

    public void ShowChangeHelperPopup(Action changeHelperAction)
    {
        _changeHelperAction = changeHelperAction;
        _changeText?.Key = ChargeValue > 0 ? "UI/HelpersWindow.ChangeText" : "UI/HelpersWindow.OnlyOneText";
        ShowChangePanel(true);
    }

    public void ClickOnYesButtonChangeHelperPopup()
    {
        // Taken out of the field before it runs, so a second Yes finds nothing to repeat.
        var change = _changeHelperAction;
        _changeHelperAction = null;
        change?.Invoke();
        StopTimer();
        ShowCharge(0);
        // Comes after the change and the emptied charge, because it reads which helper is current
        // and refreshes the time.
        ShowInstruction();
        ShowChangePanel(false);
    }

    public void ClickOnNoButtonChangeHelperPopup()
    {
        _changeHelperAction = null;
        ShowChangePanel(false);
    }

    /// <summary>
    /// The event's argument is not read; the id comes from the account.
    /// </summary>
    public void UpdateHelperEvent(Account.THelper? helper) => UpdateCurrentHelperID(Player.currentHelperID);

    public void UpdateCurrentHelperID(int id) => _currentHelperId = id;

    public void TryStartBackButtonHint() => _helpersBackButton?.TryStartWaitForHint();

    public void StopBackButtonHint() => _helpersBackButton?.StopWaitForHint();

    private void Listen()
    {
        Net.Event.registerOut(Events.SERVER_ACCOUNT_HELPERS_CURRENT, this, UpdateHelperEvent);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_UPDATEPOTIONS, this, UpdatePotions);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_HELPERS_FOOD, this, CheckFedPotions);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_HELPERS_STARTTIME, this, TakeStartTime);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_HELPERS_ENDTIME, this, TakeEndTime);
    }

    private void Turn(bool isPositive)
    {
        // Going right pulls the strip left, hence the minus sign.
        var x = HelpersGroup.LocalPosition.X + (isPositive ? -Step : Step);
        PlaceStrip(x);
        // With four helpers the ends are 0 and 650 - 2600 = -1950. The exact comparison works
        // because the strip moves by whole steps, which a float holds without rounding; a position
        // between steps would leave both arrows on.
        ShowArrows(x != 0, x != Step - HelpersList.Count * Step);
        UpdateSelectedHelper(isPositive);
        StopBackButtonHint();
        TryStartBackButtonHint();
    }

    private void PlaceStrip(float x) => HelpersGroup.LocalPosition = new Vector2(x, StripY);

    private void ShowArrows(bool left, bool right)
    {
        _leftArrow?.SetActive(left);
        _rightArrow?.SetActive(right);
    }

    private void ShowInstruction()
    {
        if (currentViewedHelper is { } viewed)
        {
            _chooseButton?.SetActive(viewed is { IsUnlock: true, IsCurrent: false });

            // Before one is chosen there is nothing to charge.
            _helperSlider?.Object.SetActive(viewed.IsUnlock && HelpersList.Exists(helper => helper.IsCurrent));
            ShowTime();
            _instructionText?.Value = Stage.Texts.Get(viewed.IsCurrent ? "HelpersWindow.Feed" : "HelpersWindow.Choose");
        }
    }

    private void ShowChangePanel(bool isShown)
    {
        if (_changeHelperPanel is not { } panel)
        {
            return;
        }

        // Input follows at once, so a closing panel takes no more taps while it animates. Alpha is
        // raised only on opening; closing is left to the animator.
        panel.TakesInput = isShown;
        if (isShown)
        {
            AudioController.Instance?.PlayOneShot("open_UI_sfx");
            panel.Alpha = 1;
        }

        panel.Object.Get<Animator>()?.SetTrigger(isShown ? "open_trigger" : "close_trigger");
    }
}
