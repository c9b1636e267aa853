/*
 * Moves the map's content for each kind of opening; 0 is its top, where the newest world lies, and
 * larger values show what is further down. The slide to the world choice and the centring both
 * start through Show, which replaces whatever was running. While the tutorial plays, centring
 * hands over to Fly, which ends by calling the action left through SetFUEAction.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>What the map shows when it opens: the player's place, the choice of a world, or the tutorial's flight over it.</summary>
public sealed partial class MapWindow
{
    /// <summary>Seconds until the clouds have parted and the flight begins.</summary>
    private const double _introAnimationDuration = 0.9;

    /// <summary>
    /// Serves as both the length of the tween and part of the wait before the tutorial's action,
    /// which keeps the two in step.
    /// </summary>
    private const float FlightSeconds = 4;

    private Action? fueAction;

    /// <summary>What flies along, as long as the tutorial shows the map.</summary>
    private Animator? _introAnimator;

    public void SetFUEAction(Action? action) => fueAction = action;

    /// <summary>Ends the tutorial's flight at once.</summary>
    public void SkipFUECuscene()
    {
        _introAnimator?.SetTrigger("idleTrigger");
        StopAllRoutines();
        // Dropped so that a skipped flight does not leave its action for a later one.
        fueAction = null;
        AudioController.Instance?.StopOneShotAudio();
    }

    public void DisableElementsInFUE() => _templates.FirstOrDefault()?.DisableElementsInFUE();

    /// <summary>
    /// Also removes the flight's animator, which SkipFUECuscene only sets to idle.
    /// </summary>
    public void EnableElementsAfterFUE()
    {
        _introAnimator?.Object.Destroy();
        _introAnimator = null;
        _templates.FirstOrDefault()?.EnableElementsAfterFUE();
    }

    /// <summary>The map slides down to the worlds that may be chosen, which lie on top.</summary>
    private void SetToOpenNewWorld()
    {
        ActivateInputBlocker(true);
        MoveContentTo(contentRect.AnchoredPosition.Y + _mapBackground.Height / 2);
        Show(Slide());

        IEnumerator<Wait> Slide()
        {
            yield return Wait.EndOfFrame;
            // The player's scrolling is off while the tween moves the content, and returns a
            // second after the tween has ended.
            _mapBackground.IsScrolling = false;
            MoveContentTo(_mapBackground.Height / 2);
            yield return Wait.Seconds(1.25);
            Tween.MoveAnchored(contentRect, new Vector2(contentRect.AnchoredPosition.X, 0), 1);
            yield return Wait.Seconds(2);
            _mapBackground.IsScrolling = true;
            ActivateInputBlocker(false);
            // Has to follow the unblocking above, because it blocks input again when it opens the
            // popup.
            TryShowCompleteWorldPopup();
        }
    }

    private void SetToCenteringOnActiveLocation()
    {
        Show(Center());

        IEnumerator<Wait> Center()
        {
            yield return Wait.EndOfFrame;
            _mapBackground.IsScrolling = true;
            if (FUEManager.Instance.IsPlaying())
            {
                yield return Wait.For(StartRoutine(Fly()));
            }
            else
            {
                CenterOnActiveLocation();
            }
        }
    }

    /// <summary>From the farthest island down to the player's own.</summary>
    private IEnumerator<Wait> Fly()
    {
        MoveContentTo(0);
        DisableElementsInFUE();
        Tween.Fade(group!, 1, 0.3f).From(0);
        _introAnimator = introTemplate.Instantiate<Animator>(Object);
        _introAnimator.SetTrigger(GetFUEAnimationNameByAspect());
        yield return Wait.Seconds(_introAnimationDuration);
        if (ActiveIsland is { } island)
        {
            // With the content at 0 and the island at -1500, the target is 1500, which Inside then
            // limits to the ends of the map.
            var end = _mapBackground.Inside(contentRect.AnchoredPosition.Y - FromMiddle(island));
            Tween.MoveAnchored(contentRect, contentRect.AnchoredPosition with { Y = end }, FlightSeconds).Ease(Ease.InOutSine);
        }

        // Also waited out when no island was found, so the tutorial still gets its action.
        yield return Wait.Seconds(FlightSeconds + 0.5);
        var action = fueAction;
        // Cleared before the call, so that the action may set a following one without losing it.
        fueAction = null;
        action?.Invoke();
    }

    /// <summary>
    /// Null when the shown world has no template or the index is outside its list; the callers then
    /// leave the map where it is.
    /// </summary>
    private IslandElement? ActiveIsland
    {
        get
        {
            var (world, location) = Account.ShownLocation;
            return _templates.Find(template => template.worldId == world)?.IslandsElementsList.ElementAtOrDefault(location);
        }
    }

    private void CenterOnActiveLocation()
    {
        if (ActiveIsland is { } island)
        {
            MoveContentTo(_mapBackground.Inside(contentRect.AnchoredPosition.Y - FromMiddle(island)));
        }
    }

    /// <summary>
    /// Measured in the window's own space, so it changes as the content moves and is only valid
    /// together with the content's present position.
    /// </summary>
    private float FromMiddle(IslandElement island) => Object.ToLocal(island.Object.WorldPosition).Y;

    private void MoveContentTo(float y) => contentRect.AnchoredPosition = contentRect.AnchoredPosition with { Y = y };

    private void Show(IEnumerator<Wait> steps)
    {
        _showing?.Stop();
        // A tween left from the steps before would go on pulling the content against the new ones.
        Tween.Kill(contentRect);
        _showing = StartRoutine(steps);
    }

    /// <summary>
    /// The aspect is width by height: 0.5625 takes the first trigger, 0.5 the second, and 0.45
    /// already the third.
    /// </summary>
    private string GetFUEAnimationNameByAspect() => Stage.Aspect switch
    {
        >= 0.5625f => "introSize1Trigger",
        > 0.45f => "introSize2Trigger",
        _ => "introSize3Trigger",
    };
}
