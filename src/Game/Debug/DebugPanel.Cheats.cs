/*
 * Turns the cheat panel's fields, choices, lists and buttons into cheat requests and connection
 * overrides. ListenToCheats ties the controls to their handlers, which mostly go to
 * GameManager.account directly or send a message for others to act on. FillLists runs when the
 * cheats are shown, and again from OnUpdate when Listable no longer equals _listed. It refills the
 * reel choice and builds the buttons for places, events and popups, each described by a Chip that
 * Fill turns into an object. A press on one of these leads to Travel, an event start or ShowPopup.
 */
using System.Globalization;
using SkiaSharp;
using Velmora.GameData;

namespace Velmora.Game;

/// <summary>What the panel's buttons do: mostly requests to the services, whose answers come as to anybody.</summary>
public sealed partial class DebugPanel
{
    private const ushort KickedCode = 11;
    private const double SuicideDelay = 0.2;
    /// <summary>
    /// Balance stores the chosen index under this key and ChooseReels reads it back, so another
    /// name would lose the stored choice.
    /// </summary>
    private const string ReelsKey = "DebugReels";

    /// <summary>
    /// Marks the place where the player is as well as the events that are running.
    /// </summary>
    private static readonly SKColor Running = new(0x2F, 0xA8, 0x4F);

    [FromTemplate] private TextField if_coins = null!;
    [FromTemplate] private TextField if_spins = null!;
    [FromTemplate] private TextField if_dbid = null!;
    [FromTemplate] private TextField if_attack_dbid = null!;
    [FromTemplate] private TextField if_dbid_to_connect = null!;
    [FromTemplate] private Choice dd_balace = null!;
    [FromTemplate] private Choice _traffic = null!;
    [FromTemplate] private Toggle tg_attack_dbid = null!;
    [FromTemplate] private Slider timeScaleSlider = null!;
    [FromTemplate] private TextField _popupFilter = null!;
    [FromTemplate] private SceneObject _popupList = null!;
    [FromTemplate] private SceneObject _eventList = null!;
    [FromTemplate] private List<SceneObject> _worldLists = [];
    [FromTemplate] private Template _chip = null!;

    /// <summary>What the lists show: the settings with their places and events, and where the player is.</summary>
    private (GameSettings? Settings, int? World, int? Location) _listed;

    private static Account? Account => GameManager.account;

    private static GameManager? Game => Core.Instance.Tasks.OfType<GameManager>().FirstOrDefault();

    /// <summary>
    /// OnUpdate compares this with _listed, so a change in one of the three parts rebuilds the
    /// lists. Whatever a list comes to depend on besides these must be added here, or the list goes
    /// stale.
    /// </summary>
    private static (GameSettings? Settings, int? World, int? Location) Listable => (GameManager.gameSettings, Account?.currentWorldId, Account?.currentLocationId);

    /// <summary>
    /// The methods that test this go on to use Account without a null check, so the test has to
    /// come first.
    /// </summary>
    private static bool IsLoggedIn => Core.Instance.IsLogedInToGameServer();

    public void SetCoins() => Messages.Send(MsgName.CHEAT_SET_COINS, Number(if_coins));

    /// <summary>
    /// Clamped before the cast, which could otherwise wrap: 3000000000 becomes 2147483647 and -5
    /// becomes 0.
    /// </summary>
    public void SetSpins() => Cheat(account => account.cheatsSetSpins((int)Math.Clamp(Number(if_spins), 0, int.MaxValue)));

    public void SetTimeLord() => Cheat(account => account.getTimeLordFromDBID((ulong)Number(if_dbid)));

    public void Balance(int index)
    {
        // Stored even when there is no account yet; ChooseReels sends it once the lists are
        // filled.
        Stage.Device.Preferences.Set(ReelsKey, index);
        Account?.cheatsSetBalance(index);
    }

    public void bldN(int n) => Account?.cheatBoomBuilding(n);

    public void ClusterInfo() => Account?.reqClusterInfo();

    public void ResetFuelBar() => Account?.cheatsResetFuelBar();

    public void AddShield() => Account?.cheatAddShield();

    public void ResetDailyBonus() => Account?.cheatResetDailyBonus();

    public void bt_all_dq_complete() => Account?.cheatsAllDQComplete();

    public void AddSupportGift() => Account?.cheatAddSupportGift();

    public void NewDailyQuests()
    {
        Messages.Send(MsgName.DESTROY_GAME_POPUP, GameUIEnum.DailyQuestPopup);
        Account?.cheatNewDailyQuests();
    }

    public void NewRewardCalendarDay() => Account?.cheatNewRewardCalendarDay();

    public void OldRewardCalendarDay() => Account?.cheatsRewardCalendarOldDay();

    public void OnCompleteWorld()
    {
        // Does nothing, without a word, until the GiftOutOfSpins step is complete.
        if (IsLoggedIn && Account!.isFueCompleted(Velmora.Game.Account.GiftOutOfSpins))
        {
            Account.cheatsWorldComlete();
            Messages.Send(MsgName.CHEAT_WORLD_COMPLETE_END);
        }
    }

    /// <summary>
    /// Both count from 0, while the buttons made by ShowPlaces show the location from 1.
    /// </summary>
    public void Travel(int world, int location)
    {
        if (IsLoggedIn)
        {
            Account!.cheatTravel(world, location);
            Messages.Send(MsgName.CHEAT_WORLD_COMPLETE_END);
        }
    }

    /// <summary>The player counts as taught, and begins a session without the tutorial that plays.</summary>
    public void SkipTutorials()
    {
        if (IsLoggedIn)
        {
            Account!.fueComplete(Velmora.Game.Account.PlayedTutorials);
            Messages.Send(MsgName.CHEAT_WORLD_COMPLETE_END);
        }
    }

    public void NewAccount()
    {
        if (IsLoggedIn)
        {
            Account!.cheatSuicide();
            StartRoutine(LeaveSoon());
        }

        static IEnumerator<Wait> LeaveSoon()
        {
            // The request is already out by now; the message follows 0.2 seconds later instead of
            // in the same call.
            yield return Wait.RealSeconds(SuicideDelay);
            Messages.Send(MsgName.CHEAT_SUICIDE_END);
        }
    }

    public void bt_suicide()
    {
        if (IsLoggedIn)
        {
            Account!.cheatSuicide();
            Stage.RequestClose();
        }
    }

    /// <param name="entry">0 as the servers say, 1 cheap, 2 dear.</param>
    public void TrafficType(int entry)
    {
        // Entry 1 sets isRichTraffic to false and 2 sets it to true. Entry 0 writes nothing, so a
        // value set before stays.
        if (entry != 0 && Core.Instance.localStorage?.user is { } user)
        {
            user.isRichTraffic = entry != 1;
            if (Core.Instance.ADSController.canShowAdsElements)
            {
                Core.Instance.ADSController.UpdateADSData();
            }
        }
    }

    /// <summary>
    /// Runs on a change of the toggle and of the field alike, so flag and id are stored together.
    /// An id that can't be read is stored as 0.
    /// </summary>
    public void AttackToDBID(bool isOn) => (Core.Instance.isAttackToDBID, Core.Instance.attackToDBID) = (isOn, Number(if_attack_dbid));

    /// <summary>The session ends, and the next one is that player's.</summary>
    public void ConnectByID()
    {
        // Number gives 0 for an empty or unreadable field, so 0 is refused and the session goes
        // on.
        if (Number(if_dbid_to_connect) is not 0 and var dbid)
        {
            // Has to be stored before the event ends the session, as the next one is to find it.
            Core.Instance.dbidToConnect = dbid;
            Net.Event.fireOut(Events.ENTITYNET_onKicked, KickedCode);
        }
    }

    public void OldGuestConnect() => Messages.Send(MsgName.CHEAT_CONNECT_TYPE, AuthorizeType.di);

    public void OldFBConnect() => Messages.Send(MsgName.CHEAT_CONNECT_TYPE, AuthorizeType.fb);

    public void TembricIdShow() => Messages.Send(MsgName.CONNECT_TEMBRICID_POPUP_ACTION);

    /// <summary>From standing still to twice as fast.</summary>
    public void SetTimeScale(float value) => Clock.TimeScale = value * 2;

    /// <summary>
    /// SetTimeScale doubles the slider's value, so the middle is normal speed: 0.5 * 2 = 1. This
    /// moves the slider only and leaves the clock to SetTimeScale.
    /// </summary>
    public void ResetTimeScale() => timeScaleSlider.Value = 0.5f;

    public void OnLinkResult(string text) => Log.Error(text);

    /// <summary>
    /// Takes digits with an optional leading sign. Blanks, separators, decimals and values too big
    /// for a long all give 0, which callers can't tell from a typed 0.
    /// </summary>
    private static long Number(TextField field) =>
        long.TryParse(field.Value, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>
    /// Reports the Cheater event only when there was an account to ask. SetSpins and SetTimeLord
    /// come through here; the other cheats in this class call the account or send a message
    /// themselves.
    /// </summary>
    private static void Cheat(Action<Account> request)
    {
        if (Account is { } account)
        {
            request(account);
            AnalyticsMessages.Send(AnalyticsEvents.Cheater, true);
        }
    }

    /// <summary>
    /// Called once, from OnCreated. A second call would attach each handler again and send the
    /// requests twice.
    /// </summary>
    private void ListenToCheats()
    {
        if_coins.Submitted += _ => SetCoins();
        if_spins.Submitted += _ => SetSpins();
        if_dbid.Submitted += _ => SetTimeLord();
        if_dbid_to_connect.Submitted += _ => ConnectByID();
        dd_balace.Changed += Balance;
        _traffic.Changed += TrafficType;
        tg_attack_dbid.Changed += AttackToDBID;
        // Passes the toggle's present state along, so an id edited while the toggle is on counts
        // at once.
        if_attack_dbid.Changed += _ => AttackToDBID(tg_attack_dbid.IsOn);
        timeScaleSlider.Changed += SetTimeScale;
        _popupFilter.Changed += _ => ShowPopups();
    }

    /// <summary>What there is to choose from, as the settings of now have it.</summary>
    private void FillLists()
    {
        // Noted even when there are no settings yet, so OnUpdate doesn't come back each frame but
        // waits until something differs.
        _listed = Listable;
        if (_listed.Settings is { } settings)
        {
            // Choice and Balance work with the position in this sorted list, not with the group's
            // number: groups 5, 2, 5 give "Reels 2" and "Reels 5", and the latter is index 1.
            dd_balace.Fill([.. settings.slots_balances_array.Select(outcome => outcome.group).Distinct().Order().Select(group => $"Reels {group}")]);
            // Comes after Fill, which puts the choice back to its first entry.
            ChooseReels();
            // The template decides how many lists there are; the settings must hold at least as
            // many worlds.
            for (var world = 0; world < _worldLists.Count; world++)
            {
                ShowPlaces(world, settings.worlds[world].location.Count);
            }

            ShowEvents();
            ShowPopups();
        }
    }

    /// <summary>What was chosen holds for whoever plays here.</summary>
    private void ChooseReels()
    {
        // A stored 0 needs nothing, since Fill already shows the first entry.
        if (Stage.Device.Preferences.GetInt(ReelsKey) is > 0 and var chosen)
        {
            dd_balace.Choose(chosen);
            // Choose raises no Changed, so the account is told here. The index is read back
            // because Choose may have lowered it: a stored 4 with three entries becomes 2.
            Account?.cheatsSetBalance(dd_balace.Index);
        }
    }

    private void ShowPlaces(int world, int count) => Fill(_worldLists[world], Enumerable.Range(0, count).Select(location => new Chip(
        $"{location + 1}",
        () => Travel(world, location),
        Account is { } account && (account.currentWorldId, account.currentLocationId) == (world, location))));

    private void ShowEvents()
    {
        var events = GameManager.gameSettings!.events;
        // Read once, so that all keys are judged by the same moment.
        var now = GameSettings.ServerNow;
        // Several entries may share a key. They make one button, which counts as running if any of
        // them covers now, the start included and the end not.
        Fill(_eventList, events.Select(entry => entry.event_key).Distinct().Order().Select(key => new Chip(
            key, () => Account?.cheatStartEvent(key), events.Exists(entry => entry.event_key == key && entry.start_time <= now && now < entry.end_time))));
    }

    /// <summary>
    /// The filter is held against the full name, so typing "popup" still matches although the
    /// captions leave that word out.
    /// </summary>
    private void ShowPopups() => Fill(_popupList, SamplePopups.All(Stage)
        .Where(popup => popup.ToString().Contains(_popupFilter.Value, StringComparison.OrdinalIgnoreCase))
        .OrderBy(popup => popup.ToString(), StringComparer.Ordinal)
        .Select(popup => new Chip(popup.ToString().Replace("Popup", "", StringComparison.Ordinal), () => ShowPopup(popup), false)));

    /// <summary>At once, whatever is open.</summary>
    private static void ShowPopup(GameUIEnum popup)
    {
        if (Game is { uiManager: { } manager, windowsManager: { } windows } game)
        {
            // Must be found out before the popups are destroyed, because it depends on a strike
            // result that is still up and not leaving.
            var isStrikeOver = windows.currentState is WindowsManager.States.Attack or WindowsManager.States.Raid
                && manager.GetRoot().GetAllInChildren<StrikeResultPopup>().Exists(result => !result.IsLeaving);
            manager.DestroyAllPopups();
            if (isStrikeOver)
            {
                // Only its result would have led home.
                windows.LeaveStrike();
            }

            SamplePopups.Open(game, popup);
        }
    }

    private void Fill(SceneObject list, IEnumerable<Chip> chips)
    {
        // Goes through a copy, as destroying a child may change the list being walked.
        foreach (var old in list.Children.ToArray())
        {
            old.Destroy();
        }

        foreach (var chip in chips)
        {
            var made = _chip.Instantiate(list);
            // The list needs a Grid, and the chip template a Text, a Button and a "Face" with a
            // Box; a missing one fails here.
            made.Size = list.Get<Grid>()!.Cell;
            made.Name = chip.Caption;
            made.GetInChildren<Text>()!.Value = chip.Caption;
            made.Get<Button>()!.AddListener(chip.Pressed);
            if (chip.IsRunning)
            {
                var face = made.Find("Face")!.Get<Box>()!;
                face.Color = Running;
                face.ColorBelow = Running;
            }
        }
    }

    private sealed record Chip(string Caption, Action Pressed, bool IsRunning);
}
