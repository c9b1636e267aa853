namespace Velmora.Game;

/// <summary>Says that a video pays for something; hidden while its placement may not show.</summary>
public sealed class ADSIcon : Behaviour
{
    public void Init() => Object.SetActive(Core.Instance.ADSController.canShowAdsElements && IsPlacementReady());

    /// <summary>There are no placements yet.</summary>
    private static bool IsPlacementReady() => false;
}
