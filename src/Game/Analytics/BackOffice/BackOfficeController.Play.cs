/*
 * Bus events about play, live events and social life are translated here into named parameters for
 * the back office. Each Forward call pairs an event with a function that copies the report's
 * fields into a CustomParams, so adding a field to a report has no effect until it is added here
 * too. Most values come from the report, but the Facebook handlers read the current account when
 * the event is delivered. A second argument to an Add call gives the parameter's name as text, and
 * spellings such as WorldID and WorldId differ between events, so they should not be unified
 * without the receiving side.
 */
namespace Velmora.Game;

/// <summary>What happens in play, in live events and between players.</summary>
public sealed partial class BackOfficeController
{
    /// <summary>
    /// The functions are static lambdas and capture nothing, so what they send can come only from
    /// the report or from static state.
    /// </summary>
    private void ForwardPlay()
    {
        Forward(AnalyticsEvents.Tutorial, static (to, e) => to.AddLong(e.TutorialStepID).AddStr(e.TutorialStep));
        Forward(
            AnalyticsEvents.EventsProductMovement,
            static (to, e) => to.AddStr(e.ProductType).AddLong(e.ProductAmount).AddLong(e.ProductBalance).AddStr(e.Action).AddStr(e.TriggerID)
                .AddStr(e.TriggerSourceID).AddLong(e.UserCost).AddLong(e.LevelID).AddLong(e.SecondaryLevelID).AddLong(e.BundleVer).AddLong(e.IsDepositorClient));
        // Stars go out one higher than reported: 0 is sent as 1, and 2 as 3. The other events here
        // send their stars unchanged, so the two are not directly comparable.
        Forward(
            AnalyticsEvents.Location,
            static (to, e) => to.AddLong(e.World, "WorldID").AddLong(e.Location, "LocationID").AddLong(e.Stars + 1, "Stars").AddLong(e.Repair)
                .AddLong(e.BuildingID).AddLong(e.BuildingLevel).AddLong(e.Complete).AddLong(e.PuzzleComplete).AddLong(e.IsDepositorClient));
        // The total in AllStars goes out under the name "Stars", and World as "WorldID".
        Forward(
            AnalyticsEvents.Collection,
            static (to, e) => to.AddUInt32(e.CollectionID).AddUInt32(e.World, "WorldID").AddUInt32(e.LocationId).AddUInt32(e.AllStars, "Stars")
                .AddLong(e.IsDepositorClient));
        // World is renamed to "WorldID" here, while Helpers and UIButtonStatus below pass a member
        // called WorldId without a text of its own.
        Forward(
            AnalyticsEvents.Puzzles,
            static (to, e) => to.AddUInt32(e.World, "WorldID").AddUInt32(e.LocationId).AddUInt32(e.Stars).AddUInt32(e.Progress).AddLong(e.IsDepositorClient));
        // PoitionId is the one value here that goes through AddLong; the others use AddUInt32.
        // Keep the pairing when moving fields.
        Forward(
            AnalyticsEvents.Helpers,
            static (to, e) => to.AddUInt32(e.HelperName).AddUInt32(e.Amount).AddUInt32(e.ActionId).AddUInt32(e.IsActive).AddUInt32(e.ChargeBar)
                .AddLong(e.PoitionId).AddUInt32(e.LocationId).AddUInt32(e.WorldId).AddUInt32(e.IsDepositorClient));
        Forward(
            AnalyticsEvents.UIButtonStatus,
            static (to, e) => to.AddStr(e.ButtonName).AddStr(e.ButtonStatus).AddStr(e.ButtonGroup).AddUInt32(e.WorldId).AddUInt32(e.LocationId));
        Forward(AnalyticsEvents.SetABGroup, static (to, e) => to.AddStr(e.AB_Group));
    }

    /// <summary>
    /// World, location and stars are taken from the reports and not from the account, so an event
    /// that waited on the bus is not given the player's later place.
    /// </summary>
    private void ForwardLiveEvents()
    {
        // Free and paid attempts go out next to their totals, the two members ending in All; only
        // World gets another name.
        Forward(
            AnalyticsEvents.DailyBonus,
            static (to, e) => to.AddUInt32(e.RewardType).AddUInt32(e.RewardAmount).AddUInt32(e.ID1).AddUInt32(e.DailyBonusType)
                .AddUInt32(e.World, "WorldID").AddUInt32(e.LocationId).AddUInt32(e.Stars).AddUInt32(e.NewDepositor).AddUInt32(e.FreeAttempts)
                .AddUInt32(e.PaidAttempts).AddUInt32(e.FreeAttemptsAll).AddUInt32(e.PaidAttemptsAll).AddLong(e.IsDepositorClient));
        // Place and tournament are sent as numbers, and the popup alone as text.
        Forward(
            AnalyticsEvents.TournamentShowUp,
            static (to, e) => to.AddLong(e.IsAuto).AddLong(e.Timetoend).AddLong(e.WorldID).AddLong(e.LocationID).AddLong(e.Stars)
                .AddLong(e.IsDepositorClient).AddLong(e.TournamentID).AddLong(e.TournamentType).AddStr(e.PopupID));
        Forward(
            AnalyticsEvents.TournamentEnd,
            static (to, e) => to.AddLong(e.WorldID).AddLong(e.LocationID).AddLong(e.Stars).AddLong(e.FinalScore).AddLong(e.Place)
                .AddLong(e.TournamentType).AddLong(e.TournamentID).AddLong(e.IsDepositorClient));
        // Carries the amount beside the score, with the source as text, where TournamentEnd has
        // the final score and the place.
        Forward(
            AnalyticsEvents.TournamentProgress,
            static (to, e) => to.AddStr(e.Source).AddLong(e.Amount).AddLong(e.Score).AddLong(e.Reward).AddLong(e.WorldID).AddLong(e.LocationID)
                .AddLong(e.Stars).AddLong(e.IsDepositorClient).AddLong(e.TournamentType).AddLong(e.TournamentID));
        Forward(
            AnalyticsEvents.DailyTask,
            static (to, e) => to.AddStr(e.TaskName).AddStr(e.Action).AddUInt32(e.DailyProgress).AddUInt32(e.TaskBarProgress).AddUInt32(e.TaskBarReward)
                .AddUInt32(e.LocationId).AddUInt32(e.WorldId).AddUInt32(e.Stars).AddUInt32(e.IsDepositorClient));
        Forward(
            AnalyticsEvents.RewardCalendar,
            static (to, e) => to.AddStr(e.RewardType).AddUInt32(e.RewardAmount).AddUInt32(e.Day).AddUInt32(e.Checkpoint)
                .AddUInt32(e.LocationID).AddUInt32(e.WorldID).AddUInt32(e.Stars).AddUInt32(e.IsDepositorClient));
        // The symbol's type is text, while the bar's own type is a number.
        Forward(
            AnalyticsEvents.FuelBar,
            static (to, e) => to.AddUInt32(e.FuelBarType).AddUInt32(e.FuelBarCheckpointID).AddStr(e.SymbolCollectType).AddUInt32(e.SymbolAmount)
                .AddUInt32(e.LocationID).AddUInt32(e.WorldID).AddUInt32(e.IsDepositorClient));
        Forward(
            AnalyticsEvents.IslandBonusStatus,
            static (to, e) => to.AddUInt32(e.IslandBonusStatus).AddUInt32(e.TimeToEnd).AddUInt32(e.LocationID).AddUInt32(e.WorldID)
                .AddUInt32(e.IsDepositorClient));
    }

    /// <summary>
    /// Registers the Facebook logins too, so the caller needs no separate call for them.
    /// </summary>
    private void ForwardSocial()
    {
        ForwardFacebook();
        Forward(
            AnalyticsEvents.FBInvite,
            static (to, e) => to.AddLong(e.Friends).AddLong(e.InviteSent).AddLong(e.WorldId).AddLong(e.LocationId).AddLong(e.Stars).AddLong(e.IsDepositorClient));
        Forward(
            AnalyticsEvents.ClanCreate,
            static (to, e) => to.AddLong(e.WorldID).AddLong(e.ClanID).AddLong(e.SpentCreate).AddLong(e.NeededWorld).AddLong(e.ClanType).AddLong(e.IsDepositorClient));
        // The joining and its trigger are text; the clan, its rating and its leader are numbers.
        Forward(
            AnalyticsEvents.JoinClan,
            static (to, e) => to.AddLong(e.WorldID).AddStr(e.JoinAction).AddStr(e.TriggeredBy).AddLong(e.ClanType).AddLong(e.ClanID).AddLong(e.ClanRating)
                .AddLong(e.LeaderUserID).AddLong(e.Members).AddLong(e.IsDepositorClient));
        // The only clan event here that sends the clan's name along with its id.
        Forward(
            AnalyticsEvents.LeaveClan,
            static (to, e) => to.AddLong(e.ClanID).AddStr(e.ClanName).AddLong(e.Quit).AddLong(e.WorldID).AddLong(e.ClanType).AddLong(e.ClanRating)
                .AddLong(e.Members).AddLong(e.IsDepositorClient));
        Forward(
            AnalyticsEvents.Share,
            static (to, e) => to.AddLong(e.TriggerID).AddLong(e.WorldID).AddLong(e.LocationId).AddLong(e.Stars).AddLong(e.IsDepositorClient));
        Forward(
            AnalyticsEvents.Friends,
            static (to, e) => to.AddLong(e.ActionID).AddLong(e.WorldID).AddLong(e.LocationId).AddLong(e.Stars).AddLong(e.Friends).AddLong(e.IsDepositorClient));
        Forward(
            AnalyticsEvents.Gifts,
            static (to, e) => to.AddStr(e.GiftType).AddUInt32(e.PackId).AddUInt32(e.StatueId).AddUInt32(e.SendBack).AddUInt32(e.Request)
                .AddUInt32(e.LocationId).AddUInt32(e.WorldId).AddUInt32(e.Stars).AddUInt32(e.IsDepositiorClient));
        // Two places travel in one event: the opponent's location and world, then the player's
        // own. Mixing them up would still compile, as both go through AddUInt32.
        Forward(
            AnalyticsEvents.PlayersInteract,
            static (to, e) => to.AddStr(e.Action).AddUInt32(e.OpponentUserId).AddUInt32(e.CoinsCollect).AddUInt32(e.Friend).AddUInt32(e.AttackResult)
                .AddUInt32(e.OpponentLocation).AddUInt32(e.OpponentWorld).AddUInt32(e.LocationId).AddUInt32(e.WorldId).AddUInt32(e.Stars)
                .AddUInt32(e.IsDepositorClient));
    }

    /// <summary>Logins at Facebook come before the game's own: then the place is 0.</summary>
    private void ForwardFacebook()
    {
        // Needs a player at delivery: the account is read with no fallback, unlike in the three
        // handlers below. World, location and stars are those of that moment, not of the sending.
        Forward(AnalyticsEvents.FBConnect, static (to, trigger) =>
        {
            var player = GameManager.account!;
            to.AddLong(player.currentWorldId, "WorldID").AddLong(player.currentLocationId, "LocationId").AddLong(player.stars, "Stars")
                .AddStr(trigger, "TriggerID").AddLong(player.isDepositorClient(), "IsDepositorClient");
        });
        // The payload is a bare trigger with no member name to go by, so the name is written out.
        // AddWorld then appends the world, or 0 without a player.
        Forward(AnalyticsEvents.FacebookLoginStart, static (to, trigger) => AddWorld(to.AddStr(trigger, "TriggerId")));
        // AddWorld sits in the middle of the chain, so the order is trigger, world, error,
        // canceled.
        Forward(AnalyticsEvents.FacebookLoginFail, static (to, e) => AddWorld(to.AddStr(e.TriggerId)).AddStr(e.Error).AddLong(e.Canceled));
        // This event has no payload, so there is no report to copy from: the handler starts an
        // empty CustomParams and sends it itself. The event is named twice, once to listen and
        // once to send, and both must stay the same.
        registerEvent(AnalyticsEvents.FacebookAutoConnect, static () => Send(
            AnalyticsEvents.FacebookAutoConnect,
            AddWorld(new CustomParams()).AddLong(GameManager.account?.currentLocationId ?? 0, "LocationId")));
    }

    /// <summary>
    /// Returns the parameters so that a chain can go on after it. A player in world 4 gives 4, and
    /// no player gives 0. The bus normally delivers after the login, so an early event carries the
    /// world known by then; the delivery at quit does not check the login and may find no player.
    /// </summary>
    private static CustomParams AddWorld(CustomParams to) => to.AddLong(GameManager.account?.currentWorldId ?? 0, "WorldId");
}
