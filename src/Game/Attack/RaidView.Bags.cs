/*
 * Runs the opening of a raid as one routine, SpawnBags: it waits for the transition's flag, drops
 * a bag on each place, deals out ids, mixes the bags and at last lets them be tapped. With Quorvin
 * active, the last steps go to his animation as callbacks. RI is filled in the order of
 * raidPositions, and Mix relies on the two lists matching by index.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>How the bags come and are mixed, and what Quorvin does to them.</summary>
public sealed partial class RaidView
{
    /// <summary>Quorvin leaves the bags with lower ids.</summary>
    private const int LeftByQuorvin = 3;

    /// <summary>Where the binoculars look while the bags fall, in the world.</summary>
    private static readonly Vector2[] Glances =
        [new(-0.93f, 3.45f), new(1.71f, 0.12f), new(-1.83f, -1.84f), new(0.38f, 0.92f), new(0.82f, 2.52f), new(-0.84f, 1.51f), new(0, 0)];

    private readonly BagsAnimationController bagsAnimationController = new();

    [FromTemplate] private Template _bag = null!;

    /// <summary>Darkness with a hole, its child "Binucular_Mask".</summary>
    [FromTemplate] private Template _overlay = null!;

    private IEnumerator<Wait> SpawnBags()
    {
        yield return Wait.Until(() => isCanShowSpawnBags);
        isCanShowSpawnBags = false;
        using var show = Haste.Watch(this);
        var places = Location!.raidPositions;
        var overlay = _overlay.Instantiate(Object);
        var mask = overlay.Find("Binucular_Mask")!;
        Tween.Path(mask, Glances, 2.25f, curved: false);
        foreach (var place in places)
        {
            var bag = _bag.Instantiate<RaidInteract>(place);
            bag.Init(this);
            RI.Add(bag);
            yield return Wait.Seconds(0.3);
        }

        yield return Wait.Seconds(0.6);
        Tween.Scale(mask, 120, 0.35f).Ease(Ease.InCubic);
        Tween.Fade(overlay, 0, 0.35f).Ease(Ease.InQuad).OnComplete(overlay.Destroy);
        // Ids are a shuffled run from 0 to the bag count less one. Choose sends the id and
        // OnRequestLootResult looks up values by it, so ids must stay unique and without gaps.
        var ids = Enumerable.Range(0, RI.Count).ToArray();
        Random.Shared.Shuffle(ids);
        for (var i = 0; i < ids.Length; i++)
        {
            RI[i].id = ids[i];
        }

        // Whoever taps at once would open a bag that is still on its way.
        yield return Wait.For(StartRoutine(Mix()));
        if (FUEManager.Instance.IsPlaying())
        {
            yield return Wait.Seconds(1);
            var action = FUEAction;
            // Cleared before the call, so that an action which sets a new one does not have it
            // wiped.
            FUEAction = null;
            action?.Invoke();
        }

        if (GameManager.account!.IsHelperActive(HelperIDs.QUORVIN))
        {
            yield return Wait.For(Window.StartRoutine(Window.ShowHelperAnimation(TakeBagsAway, EnableBags)));
        }
        else
        {
            SetBagAnimations();
            EnableBags();
        }
    }

    /// <summary>The bags change places until nobody knows which was which.</summary>
    private IEnumerator<Wait> Mix()
    {
        const float Seconds = 0.2f;
        var places = Location!.raidPositions;
        var bags = RI;
        foreach (var shift in new[] { 2, 3, 0 })
        {
            for (var i = 0; i < bags.Count; i++)
            {
                // A bag hangs under its own place, so its goal is the difference between two
                // places. With five places, shift 2 sends bag 3 to place (3 + 2) % 5 = 0; the
                // closing shift 0 makes the difference zero and brings each bag home.
                var to = places[(i + shift) % places.Count];
                Tween.MoveLocal(bags[i].Object, to.LocalPosition - places[i].LocalPosition, Seconds).Ease(Ease.InOutQuad);
            }

            AudioController.Instance?.PlayOneShot("sfx_swipe_windows");
            yield return Wait.Seconds(Seconds);
        }
    }

    /// <summary>
    /// Ids 0, 1 and 2 stay. PlayBagHideAnimation sets IsHiddenByHelper at once and SetBagAnimations
    /// filters on it, so the hiding has to come first.
    /// </summary>
    private void TakeBagsAway()
    {
        RI.FindAll(bag => bag.id >= LeftByQuorvin).ForEach(bag => bag.PlayBagHideAnimation());
        SetBagAnimations();
    }

    private void SetBagAnimations()
    {
        if (!FUEManager.Instance.IsPlaying())
        {
            bagsAnimationController.Init([.. RI.Where(bag => !bag.IsHiddenByHelper).Select(bag => bag.Animations)]);
        }
    }

    private void EnableBags()
    {
        RI.ForEach(bag => bag.Enabled = !bag.IsHiddenByHelper);
    }
}
