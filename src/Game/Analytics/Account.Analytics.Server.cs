/*
 * Turns calls about deposits, collections, daily bonuses, groups and the tutorial into analytics
 * messages. Reports on the player's standing go through Report, which has them note the account's
 * state first; deposits, the group and tutorial steps go straight to AnalyticsMessages without it.
 * Building upgrades feed the tutorial, which closes itself once its last step is sent.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Reports that the server asks for: it knows when, the client where the player stands.</summary>
public sealed partial class Account
{
    private const int LastTutorialStep = 5000;

    /// <summary>The last step has been told.</summary>
    public const int TutorialFinish = (int)fue_complete_masks.TUTORIAL_FINISH;

    public void analiticsFirstDepositor() => AnalyticsMessages.Send(AnalyticsEvents.FirstDeposit);

    public void analiticsSeconDepositor() => AnalyticsMessages.Send(AnalyticsEvents.SecondDeposit);

    public void analiticsThreeDaysDepositor() => AnalyticsMessages.Send(AnalyticsEvents.ThreeDaysDepositor);

    public void analyticsCollection(int CollectionID, int WorldID, uint Stars) =>
        Report(AnalyticsEvents.Collection, new(CollectionID, WorldID, Stars));

    public void analyticsPuzzles(int WorldID, int Progress) => Report(AnalyticsEvents.Puzzles, new(WorldID, Progress));

    public void analyticsDailyBonus(
        int CardID, int DailyBonusType, int WorldID, int NewDepositor, int FreeAttempts, int PaidAttempts, int FreeAttemptsAll, int PaidAttemptsAll)
    {
        // Type 0 looks the card up among the free bonuses, any other type among the paid ones.
        var (kind, amount) = GetDailyBonusRewardData(CardID, isFree: DailyBonusType == 0);
        Report(AnalyticsEvents.DailyBonus, new(
            kind, amount, CardID, DailyBonusType, WorldID, NewDepositor, FreeAttempts, PaidAttempts, FreeAttemptsAll, PaidAttemptsAll));
    }

    public void analyticsABGroup(byte group) =>
        AnalyticsMessages.Send(AnalyticsEvents.SetABGroup, new SetABGroupParam(string.Create(CultureInfo.InvariantCulture, $"{group}_V0")));

    /// <summary>The player's first buildings are steps of the tutorial.</summary>
    public void analyticsBuildingUpgrade(ushort upIndex)
    {
        if (upIndex >= 2)
        {
            // Upgrade 2 becomes step 1600 and upgrade 3 step 1700, so the numbers rise with the
            // index.
            ReportTutorialStep((upIndex * 100) + 1400, string.Create(CultureInfo.InvariantCulture, $"building_upgrade_{upIndex}"));
        }
    }

    /// <summary>The last step is told once, and nothing after it.</summary>
    public void ReportTutorialStep(int stepID, string tutorialStep)
    {
        // The finish flag silences later steps, those from building upgrades included.
        if (isFueCompleted(TutorialFinish))
        {
            return;
        }

        AnalyticsMessages.Send(AnalyticsEvents.Tutorial, new TutorialParam(stepID, tutorialStep));
        if (stepID == LastTutorialStep)
        {
            AnalyticsMessages.Send(AnalyticsEvents.CompleteTutorial);
            // The flag is set after both messages, since this step had to pass the check at the
            // top; later calls stop there.
            fueComplete(TutorialFinish);
        }
    }

    /// <summary>The last kind of things a card brings, and how many: 0 coins, 1 spins, 2 potions, 3 statues.</summary>
    private static (int Kind, int Amount) GetDailyBonusRewardData(int card, bool isFree)
    {
        var settings = GameManager.gameSettings!;
        var reward = (isFree ? settings.regular_daily_bonus : settings.payed_daily_bonus).Find(row => row.id == card)?.ureward;
        // The first matching arm wins, so a card with 5 spins and 1000 coins gives (1, 5) and its
        // coins go untold. An unknown card leaves the reward null and gives (0, 0).
        return reward switch
        {
            { statue_amount: > 0 } => (3, reward.statue_amount),
            { potion_amount: > 0 } => (2, reward.potion_amount),
            { spins: > 0 } => (1, reward.spins),
            { coins: not 0 } => (0, (int)reward.CoinsAmount),
            _ => (0, 0),
        };
    }
}
