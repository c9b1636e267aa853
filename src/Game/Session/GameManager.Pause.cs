using System.Globalization;

namespace Velmora.Game;

/// <summary>What is left behind when the player leaves: reminders, and a mark of the spins.</summary>
public sealed partial class GameManager
{
    private const string Sheet = "Notifications";

    /// <summary>A notice of a visit takes the place of the one before.</summary>
    private const int VisitNotice = 1000;

    /// <summary>Somebody has attacked or robbed a player whose game is out of his sight.</summary>
    public static void TellAbsentPlayer(EEventType type, Account.TUserInfo visitor, ulong coins)
    {
        if (!core.Stage.IsPaused || core.localStorage is not { isAttakNotificationOn: true })
        {
            return;
        }

        var texts = core.Stage.Texts;
        core.Stage.Device.Notifications.Push(VisitNotice, texts.Player(visitor.name), type switch
        {
            EEventType.attack => texts.Get("Toast.Attack", Sheet),
            EEventType.attack_failed => texts.Get("Toast.Attack.Repelled", Sheet),
            _ => texts.Format("Notifications.Raid", Sheet, coins.ToString("n0", CultureInfo.CurrentCulture)),
        });
    }

    public override void OnPause(bool paused)
    {
        if (!paused)
        {
            Messages.Send(MsgName.NOTIFICATION_SCHEDULE_CANCEL_ALL);
            return;
        }

        if (account is not { } player || gameSettings is not { } settings)
        {
            return;
        }

        var retention = "Notifications.General.Retention";
        Schedule(ScheduleNotificationType.DailyBonusReady, DateTimeUtils.GetSecondsToEndOfDay(player.getServerTime()), "Notifications.DailyBonus");
        Schedule(ScheduleNotificationType.Miss2Days, GameConstants.NOTIFICATION_MISS_2_DAYS, retention);
        Schedule(ScheduleNotificationType.Miss4Days, GameConstants.NOTIFICATION_MISS_4_DAYS, retention);
        Schedule(ScheduleNotificationType.Miss6Days, GameConstants.NOTIFICATION_MISS_6_DAYS, retention);

        // Without an amount the spins never refill, and there is nothing to tell.
        if (player.spins < settings.spins_max_amount && settings.spins_add_amount > 0)
        {
            var refills = (int)MathF.Ceiling((settings.spins_max_amount - (int)player.spins) / (float)settings.spins_add_amount);
            Schedule(ScheduleNotificationType.SpinsRestored, settings.spins_add_time * refills, "Notification.SpinsRestored");
        }

        SaveSpinsMark();
    }

    private static void Schedule(ScheduleNotificationType kind, int delay, string key)
    {
        if (delay >= 0)
        {
            var texts = core.Stage.Texts;
            var name = texts.Player(account!.name);
            Messages.SendImmidiatly(
                MsgName.NOTIFICATION_SCHEDULE_MASSEGE,
                delay,
                texts.Format(key + ".Title", Sheet, name),
                texts.Format(key, Sheet, name),
                (int)kind);
        }
    }

    /// <summary>Notes the spins, to tell at the next start how many the time has brought.</summary>
    private static void SaveSpinsMark()
    {
        if (account is { } player && gameSettings is { } settings && core.localStorage?.user is { } storage)
        {
            storage.lastSpinsValue = (int)Math.Min(player.spins, settings.spins_max_amount);
            storage.SaveAll();
        }
    }

    private static void ReportRestoredSpins(Account player, GameSettings settings)
    {
        var spins = (int)Math.Min(player.spins, settings.spins_max_amount);
        if (core.localStorage?.user?.lastSpinsValue is >= 0 and var last && last < spins)
        {
            player.analyticsStartSpinsTimer(spins - last);
        }
    }
}
