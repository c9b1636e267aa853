/*
 * Shows a mark while GetOfferedSource has a video for the placement. Init, UpdateData and the end
 * of a wait all go through CheckShow, which decides anew. ADS_START_WAIT_TO_NEXT_SHOW hides the
 * mark at once and starts a routine that calls CheckShow when the cooldown is over.
 */
namespace Velmora.Game;

/// <summary>Says that a video pays for something; hidden while its placement may not show.</summary>
public sealed class ADSIcon : Behaviour, IAdsElement
{
    private CanvasGroup? _canvasGroup;
    private PlacementType _placement;
    private Routine? _waitForNextShow;

    /// <summary>
    /// False until the first Show has created the group.
    /// </summary>
    public bool IsShown => _canvasGroup is { Alpha: > 0 };

    private static ADSController Adverts => Core.Instance.ADSController;

    private static ADSPlacementsManager Placements => Adverts.placementsManager;

    public void Init()
    {
        Show(false);
        if (Adverts.canShowAdsElements)
        {
            CheckShow();
        }
    }

    public void UpdateData()
    {
        // Without this the network chosen earlier would be returned again, unchecked.
        Placements.SetPlacementToCompleteShow(_placement);
        CheckShow();
    }

    public void CheckShow() => Show(Placements.GetOfferedSource(_placement) is not null);

    /// <summary>A video was shown somewhere: comes back when its own placement may show.</summary>
    public void StartWaitToNextShow()
    {
        Show(false);
        // Stopped first, so that repeated messages do not leave two routines polling.
        _waitForNextShow?.Stop();
        if (Placements.CheckCanShowAdsByImpressionsNumber(_placement))
        {
            _waitForNextShow = StartRoutine(Placements.WaitForNextShow(_placement, CheckShow));
        }
    }

    protected override void OnCreated()
    {
        Messages.Subscribe(MsgName.ADS_START_WAIT_TO_NEXT_SHOW, this, StartWaitToNextShow);
        Adverts.SubscribePlacementToUpdate(this);
    }

    protected override void OnDestroyed()
    {
        if (Core.HasInstance)
        {
            Adverts.UnsubscribePlacementToUpdate(this);
        }
    }

    private void Show(bool needShow)
    {
        _canvasGroup ??= Object.GetOrAdd<CanvasGroup>();
        _canvasGroup.Show(needShow);
    }
}
