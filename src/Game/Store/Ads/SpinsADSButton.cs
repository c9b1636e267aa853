/*
 * A side button that sinks under the finger and starts a video once it has risen again.
 * OnPointerUp raises the face, StartVideo then looks for a source, and VideoOffer reports the
 * result: a watched video goes to the slot window's rewards controller, a closed or failed one to
 * OfferLater. The slot window is looked up among the parents on each use, and without it presses
 * are ignored.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Beside the slot machine: spins for a video, when the player is out of them.</summary>
public sealed class SpinsADSButton : PressButton, IFreeSpins
{
    private const float PressedDepth = -25;
    private const float PressSeconds = 0.1f;

    private readonly PlacementType _placement = PlacementType.out_of_spins_on_slot_placement;
    private VideoOffer? _video;

    [FromTemplate] public Text _rewardAmount { get; set; } = null!;

    /// <summary>The picture, which gives way.</summary>
    [FromTemplate] public SceneObject imageTransform { get; set; } = null!;

    public bool HasFreeSpins => Object.ActiveSelf;

    private static ADSController Adverts => Core.Instance.ADSController;

    private SlotsWindow? Slots => Object.GetInParents<SlotsWindow>();

    /// <summary>
    /// False also when there is no slot window or game manager, as the pattern does not match null.
    /// </summary>
    private bool CanPress => Slots?.gameManager is { isBlockInteract: false };

    private bool IsOnSlotPage => Slots?.gameManager?.windowsManager?.currentState == WindowsManager.States.Slot;

    /// <summary>
    /// Built on first use and then kept, so that the same object that subscribed to the advert
    /// events can later be unsubscribed.
    /// </summary>
    private VideoOffer Video => _video ??= new VideoOffer(
        _placement,
        () => Slots?.rewardsController?.ExtraSpinWatchComplete((ClickSender)_placement),
        OfferLater,
        OfferLater);

    public void SetRewardData()
    {
        // With nothing to promise, the previous text stays.
        if (Video.RewardText is { } text)
        {
            _rewardAmount.Value = text;
        }
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        if (CanPress)
        {
            base.OnPointerDown(pointer);
            if (IsOnSlotPage)
            {
                AudioController.Instance?.PlayOneShot("side_slot_button_sfx");
                MoveFace(PressedDepth);
            }
        }
    }

    public override void OnPointerUp(PointerEvent pointer)
    {
        // Asked again on release, since interaction may have been blocked while the button was
        // held.
        if (CanPress && buttonIsPressed)
        {
            base.OnPointerUp(pointer);
            Slots?.gameManager?.windowsManager?.gameHintsManager.TrySetExtraSpinWasClicked();
            MoveFace(0).OnComplete(StartVideo);
        }
    }

    public override void OnPointerExit(PointerEvent pointer)
    {
        // Does not ask CanPress, so the face rises even if interaction was blocked in the
        // meantime.
        if (buttonIsPressed)
        {
            base.OnPointerExit(pointer);
            MoveFace(0);
        }
    }

    protected override void OnEnabled() => SetRewardData();

    protected override void OnDestroyed()
    {
        if (Core.HasInstance)
        {
            // Uses the field, not the property, which would create an offer just to forget it.
            _video?.Forget();
        }
    }

    private void StartVideo()
    {
        // The page is checked after the 0.1 second rise, during which the player may have left it.
        // A null source means no video starts.
        if (IsOnSlotPage && Adverts.placementsManager.GetPlacementSource(_placement) is { } source)
        {
            Video.ShowADS(source);
        }
    }

    private Tween MoveFace(float height)
    {
        // Stops the move in progress, so that a quick release does not leave two tweens pulling
        // the picture to different heights.
        Tween.Kill(imageTransform);
        return Tween.MoveLocal(imageTransform, new Vector2(0, height), PressSeconds);
    }

    private void OfferLater()
    {
        Slots?.CheckForADSButton(false);
        Slots?.StartExtraSpinRoutine();
    }
}
