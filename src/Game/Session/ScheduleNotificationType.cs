/*
 * Numbers the scheduled notifications from 1, so a default zero names none.
 */
namespace Velmora.Game;

public enum ScheduleNotificationType
{
    DailyBonusReady = 1,
    Miss2Days = 2,
    Miss4Days = 3,
    Miss6Days = 4,
    SpinsRestored = 5,
}
