/*
 * Builds the three reels from the template that SetRails chooses, gives them the location's
 * symbols and sends each its part of a spin result. currentRailType records the choice and later
 * selects the matching frictions. slotIcons is the list all three reels are dressed from, refilled
 * by UpdateSlotSprites once a new location's bundle is cached. The spin phase and the queue of
 * waiting results are shared with the rest of the class.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>The three reels: which stand in the machine, how they run, and their symbols.</summary>
public sealed partial class SlotMachine
{
    /// <summary>
    /// The final digit names the reel from the left. Spin times grow with it, 1, then 1.4, then at
    /// least 1.8 reel seconds. Regular and tournament variants differ only in shiftPosition.
    /// </summary>
    public SlotFriction frictionMedium1 = new(7000, 1, 7, 4000, 220);
    public SlotFriction frictionTournamentMedium1 = new(7000, 1, 7, 4000, -100);
    public SlotFriction frictionMedium2 = new(7000, 1.4f, 7, 5000, 290);
    public SlotFriction frictionTournamentMedium2 = new(7000, 1.4f, 7, 5000, 389);
    /// <summary>
    /// The High and Medium frictions of the third reel have a funcCoef of 0.3, so it crawls to its
    /// stop; the Low one, at 7, stops hard like the other two reels.
    /// </summary>
    public SlotFriction frictionHigh3 = new(7000, 3.5f, 0.3f, 2000, -575);
    public SlotFriction frictionLow3 = new(7000, 1.8f, 7, 4000, 360);
    public SlotFriction frictionMedium3 = new(7000, 2.5f, 0.3f, 1000, -220);
    public SlotFriction frictionTournamentHigh3 = new(7000, 3.5f, 0.3f, 2000, 365);
    public SlotFriction frictionTournamentLow3 = new(7000, 1.8f, 7, 4000, -590);
    public SlotFriction frictionTournamentMedium3 = new(7000, 2.5f, 0.3f, 1000, 510);

    /// <summary>
    /// The wait still pending, kept so that a newer UpdateSlotSprites can stop it.
    /// </summary>
    private Routine? _waitForBundle;

    /// <summary>
    /// Starts as None, which matches neither kind, so the first SetRails builds reels whichever
    /// branch it takes.
    /// </summary>
    public RailType currentRailType { get; private set; }

    /// <summary>The regular reel and the tournament's.</summary>
    public List<Template> railTemplates { get; set; } = [];

    /// <summary>Where the left, middle and right reel stand.</summary>
    public List<Vector2> railPositions { get; set; } = [];

    [FromTemplate] public SceneObject rootForRails { get; set; } = null!;

    public SpinerSlotsController? leftController { get; private set; }

    public SpinerSlotsController? midController { get; private set; }

    public SpinerSlotsController? rightController { get; private set; }

    /// <summary>The location's symbols: attack, coin pack, loot. What it does not have is null.</summary>
    public List<Sprite?> slotIcons { get; } = [];

    /// <summary>The last reel takes its time, because something big may come.</summary>
    public bool isNearMiss { get; private set; }

    /// <summary>In the order in which wins light up.</summary>
    public IEnumerable<SpinerSlotsController> Reels => new[] { midController, leftController, rightController }.OfType<SpinerSlotsController>();

    /// <summary>Names of the shown location's symbols. They count worlds and locations from 1, bundles from 0.</summary>
    public static (string Bundle, string Attack, string CoinPack, string Loot, string Path) LocationIcons()
    {
        var account = GameManager.account!;
        var (world, location) = account.ShownLocation;
        // World 0 and location 2 give "W1_L3", hence "Attack_W1_L3", while the bundle lookup gets
        // the raw 0 and 2.
        var place = $"W{world + 1}_L{location + 1}";
        return (
            Core.Instance.resourceManager.GetLocationBundleName(world, location),
            "Attack_" + place,
            "Coin_Package_" + place,
            "Loot_" + place,
            $"SlotIconsAndBacks/W{world + 1}");
    }

    /// <summary>
    /// Needs all three reels to exist. The left and middle frictions depend on the reel type alone;
    /// the right one also on the combination of the three symbols.
    /// </summary>
    public void SetResultForSpinerSlotControllers(Account.TSpinResult sres)
    {
        var isEvent = currentRailType == RailType.Event;
        isNearMiss = false;
        _slotsWindow.result = sres;
        leftController!.SetResult(sres.slot1, isEvent ? frictionTournamentMedium1 : frictionMedium1);
        midController!.SetResult(sres.slot2, isEvent ? frictionTournamentMedium2 : frictionMedium2);
        var friction = isEvent ? frictionTournamentLow3 : frictionLow3;
        // No row for this combination, or a failed draw, keeps the Low friction. The draw runs
        // from 0 to 99, so a chance of 99 or more always passes.
        if (GameManager.gameSettings?.GetFriction(sres.slot1, sres.slot2, sres.slot3) is { } row && row.chance >= Random.Shared.Next(100))
        {
            isNearMiss = true;
            switch (row.speed)
            {
                case FrictionType.High:
                    friction = isEvent ? frictionTournamentHigh3 : frictionHigh3;
                    break;
                case FrictionType.Medium:
                    friction = isEvent ? frictionTournamentMedium3 : frictionMedium3;
                    break;
                default:
                    isNearMiss = false;
                    return;
            }
        }

        rightController!.SetResult(sres.slot3, friction);
    }

    /// <summary>Puts in the reels that belong there: the tournament's while one runs.</summary>
    public void SetRails()
    {
        // A tournament alone is not enough: until the GiftOutOfSpins tutorial is completed, the
        // regular reels stand. Otherwise reels are replaced only when their type differs from the
        // one wanted.
        var account = GameManager.account!;
        if (account.current_tournament_id == 0)
        {
            if (currentRailType != RailType.Regular)
            {
                SetRailsToRegular();
            }
        }
        else if (!account.isFueCompleted(Account.GiftOutOfSpins))
        {
            SetRailsToRegular();
        }
        else if (currentRailType != RailType.Event)
        {
            SetRailsToEvent();
        }
    }

    public void SetRailsToEvent()
    {
        spinButton?.DisableAutospin();
        // Has to agree with the template number passed below, because
        // SetResultForSpinerSlotControllers picks its frictions by this type.
        currentRailType = RailType.Event;
        _slotsWindow.CheckTournamentButton();
        InstantiateSpinnerControllers(1);
    }

    public void SetRailsToRegular()
    {
        _slotsWindow.DestroyTournamentButton();
        currentRailType = RailType.Regular;
        spinButton?.DisableAutospin();
        InstantiateSpinnerControllers(0);
    }

    /// <summary>
    /// The number indexes railTemplates: 0 is the regular reel, 1 the tournament's. slotIcons
    /// should be filled beforehand, as new reels are dressed from it at once.
    /// </summary>
    public void InstantiateSpinnerControllers(int railTemplatesNumber)
    {
        leftController = Replace(leftController, ScrollerPosition.LEFT);
        midController = Replace(midController, ScrollerPosition.CENTER);
        rightController = Replace(rightController, ScrollerPosition.RIGHT);

        SpinerSlotsController Replace(SpinerSlotsController? old, ScrollerPosition position)
        {
            var reel = railTemplates[railTemplatesNumber].Instantiate<SpinerSlotsController>(rootForRails);
            reel.Object.LocalPosition = railPositions[(int)position];
            reel.Init(position, _slotsWindow, _gameManager);
            reel.SetSlotSprites(slotIcons);
            if (old is not null)
            {
                // The new reel is placed, initialised and dressed first, then takes over from the
                // old one, which must still exist at that point and is destroyed only afterwards.
                reel.TakeOver(old);
                old.Object.Destroy();
            }

            return reel;
        }
    }

    /// <summary>The screen opens: the reels that stand there start afresh.</summary>
    public void InitSpinnerControllers()
    {
        // Answers queued before the screen opened would otherwise be shown after the next
        // completed spin. Rest then frees the machine and lifts its block on input.
        _waitingResults.Clear();
        Rest();
        leftController?.Init(ScrollerPosition.LEFT, _slotsWindow, _gameManager);
        midController?.Init(ScrollerPosition.CENTER, _slotsWindow, _gameManager);
        rightController?.Init(ScrollerPosition.RIGHT, _slotsWindow, _gameManager);
    }

    /// <summary>Adds the shown location's symbols to <see cref="slotIcons"/>.</summary>
    public void SetSlotIcons()
    {
        var icons = LocationIcons();
        SetSlotIcons(icons.Bundle, icons.Attack, icons.CoinPack, icons.Loot, icons.Path);
    }

    /// <summary>Dresses the reels anew when the shown location has changed, as soon as its bundle is there.</summary>
    public void UpdateSlotSprites()
    {
        var icons = LocationIcons();
        // Only the latest request may finish; an older wait ending later would dress the reels for
        // a location already left. The callback uses the names read at this call, not at the
        // moment the bundle arrives.
        _waitForBundle?.Stop();
        _waitForBundle = StartRoutine(WaitForBundle(icons.Bundle, () =>
        {
            // The attack symbol stands for the whole set: if its name already ends with this
            // location's, nothing is reloaded. An empty list or a null first symbol fails the
            // pattern and leads to a reload.
            if (slotIcons is [{ } first, ..] && first.Name.EndsWith(icons.Attack, StringComparison.Ordinal))
            {
                return;
            }

            slotIcons.Clear();
            SetSlotIcons(icons.Bundle, icons.Attack, icons.CoinPack, icons.Loot, icons.Path);
            leftController?.SetSlotSprites(slotIcons);
            midController?.SetSlotSprites(slotIcons);
            rightController?.SetSlotSprites(slotIcons);
        }));
    }

    private static IEnumerator<Wait> WaitForBundle(string bundleName, Action onComplete)
    {
        yield return Wait.Until(() => Core.Instance.resourceManager.IsBundleCached(bundleName));
        onComplete();
    }

    /// <summary>
    /// Appends without clearing, so a refill has to empty the list first. A missing symbol is added
    /// as null, which keeps the positions fixed: 0 attack, 1 coin pack, 2 loot.
    /// </summary>
    private void SetSlotIcons(string bundleName, string attackName, string coinPackName, string lootName, string path)
    {
        var resources = Core.Instance.resourceManager;
        foreach (var name in new[] { attackName, coinPackName, lootName })
        {
            slotIcons.Add(resources.GetSlotIconsAsset<Sprite>(bundleName, path, name, "png"));
        }
    }
}
