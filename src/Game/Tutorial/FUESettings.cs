namespace Velmora.Game;

/// <summary>What the running tutorial asks of the machine, the transitions and the raid; which tutorial is due stands in the other parts.</summary>
public sealed partial class FUESettings(FUEManager manager)
{
    /// <summary>The tutorial goes on at a checkpoint, which has yet to put the screen back.</summary>
    public bool IsStartedFromCheckpoint { get; set; }

    /// <summary>The next pause is left out: the checkpoint took its time already.</summary>
    public bool SkipPauseNodeAfterCheckpoint { get; set; }

    /// <summary>The next wait for a spin is left out: it was made before the player left.</summary>
    public bool SkipWaitForSpinAfterCheckpoint { get; set; }

    /// <summary>Queued tutorials wait although a window goes.</summary>
    public bool CantPlayNextTutorial { get; set; }

    /// <summary>The reels freeze while a step talks.</summary>
    public bool NeedToPauseSlot { get; set; }

    /// <summary>Which of the tutorial's spins it is; 0 when it does not count them.</summary>
    public int CurrentSpinNumber { get; set; }

    /// <summary>The extra-spin button was put away and is to come back.</summary>
    public bool NeedShowExtraSpinButton { get; set; }

    /// <summary>The way to an attack or a raid stands still while a step talks.</summary>
    public bool needToPauseTransitionAnimation { get; set; }

    /// <summary>The next spin ends with <see cref="specialTypeForSpin"/>.</summary>
    public bool needSpecialSpinType { get; set; }

    public ESlot specialTypeForSpin { get; set; }

    /// <summary>The next spin brings <see cref="specialCoinsValueForSpin"/> coins.</summary>
    public bool needSpecialCoinsValueForSpin { get; set; }

    public int specialCoinsValueForSpin { get; set; }

    /// <summary>Won in the tutorial's raid; a line tells of it.</summary>
    public long RaidRewardAmount { get; set; }

    /// <summary>Who has attacked the player in the tutorial; the change of target offers him.</summary>
    public Account.TUserInfo? revengeFUEUserInfo { get; set; }

    /// <summary>What the tutorial's raid target seems to have; 0 until it is needed.</summary>
    public int raidFUECoinsValue { get; set; }

    /// <summary>A tutorial has ended: the game is as always.</summary>
    public void Reset()
    {
        SkipPauseNodeAfterCheckpoint = SkipWaitForSpinAfterCheckpoint = NeedToPauseSlot = false;
        needToPauseTransitionAnimation = needSpecialSpinType = needSpecialCoinsValueForSpin = false;
        CurrentSpinNumber = 0;
    }

    public void SetSpecialSpin(ESlot type) => (needSpecialSpinType, specialTypeForSpin) = (true, type);

    public void SetSpecialSpin(int coinsValue) => (needSpecialCoinsValueForSpin, specialCoinsValueForSpin) = (true, coinsValue);

    /// <summary>How far the player has come, until the tutorial is over.</summary>
    public void SendFUEAnalytics(int stepID, string tutorialStep) => GameManager.account?.ReportTutorialStep(stepID, tutorialStep);
}
