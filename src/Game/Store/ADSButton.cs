namespace Velmora.Game;

/// <summary>Offers a video for a reward; hidden while there is none to show.</summary>
public sealed class ADSButton : Behaviour
{
    private CanvasGroup? _canvasGroup;
    private PlacementType _placement;
    private Action<TReward>? rewardAction;

    public void Init(Action<TReward> action)
    {
        rewardAction = action;
        Show(Core.Instance.ADSController is { canShowAdsElements: true } adverts && adverts.CanShow(_placement));
    }

    public void Show(bool needShow)
    {
        _canvasGroup ??= Object.GetOrAdd<CanvasGroup>();
        _canvasGroup.Alpha = needShow ? 1 : 0;
        _canvasGroup.TakesInput = needShow;
    }
}
