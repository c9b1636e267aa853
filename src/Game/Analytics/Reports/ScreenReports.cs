namespace Velmora.Game;

public sealed record ButtonStatusParam(Account.ButtonPressedType ButtonName, string ButtonStatus, Account.ButtonPressedGroup ButtonGroup) : PlayerReport;

/// <param name="HelperName">The helper's number.</param>
/// <param name="Amount">Helpers the player has.</param>
/// <param name="ChargeBar">Seconds for which the helper is awake.</param>
public sealed record HelpersParam(int HelperName, int Amount, Account.HelperAction ActionId, bool IsActive, int ChargeBar, int PoitionId) : PlayerReport;

public sealed record TutorialParam(int TutorialStepID, string TutorialStep);

/// <summary>The player belongs to a group of an experiment.</summary>
public sealed record SetABGroupParam(string AB_Group);

public enum ScreenElement
{
    Window = 0,
    Popup = 1,
    Button = 2,
    Toast = 3,
}

public enum ScreenAction
{
    Opened = 0,
    Closed = 1,
    Clicked = 2,
}

public enum OpenedBy
{
    /// <summary>Buttons are there already.</summary>
    Nobody = 0,
    Player = 1,
    Game = 2,
}

/// <summary>Something on the screen opened, closed or was clicked. Before the login the place is 999.</summary>
public sealed record ShowScreenParam(
    string ElementID, ScreenElement ElementType, ScreenAction Action, OpenedBy AutoOpen, int Level, int WorldID, int LocationID);

/// <summary>A task of the start changed its state.</summary>
/// <param name="TaskActionTime">Milliseconds it took.</param>
/// <param name="GameUserIDLoc">-1 before the login.</param>
public sealed record GameStartParam(string TaskName, string AppPhase, State TaskStatus, long TaskActionTime, long GameUserIDLoc);

/// <summary>Something came to the player or was spent.</summary>
/// <param name="TriggerID">What caused it, and where.</param>
/// <param name="UserCost">The player's coins after it.</param>
/// <param name="SecondaryLevelID">The player's spins.</param>
/// <param name="BundleVer">Version of the content in use.</param>
public sealed record EventsProductMovementParam(
    string ProductType,
    ulong ProductAmount,
    ulong ProductBalance,
    string Action,
    string TriggerID,
    string TriggerSourceID,
    ulong UserCost,
    uint SecondaryLevelID,
    uint BundleVer) : PlayerReport;
