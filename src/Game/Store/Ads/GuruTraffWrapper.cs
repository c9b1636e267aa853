/*
 * Adapts the static GuruTraff bridge to IAdsSource; every call is passed straight on, and
 * GuruTraff ignores it until it is initialized.
 */
namespace Velmora.Game;

/// <summary>The GuruTraff network. Besides what is asked for it always keeps videos for its own placements.</summary>
public sealed class GuruTraffWrapper : IAdsSource
{
    private const string REWARDPLACEMENT = "rewarded_video_guru";
    private const string LocationPLACEMENT = "Location";
    private const string SlotMachinePLACEMENT = "SlotMachine";
    private const string ExtraSpinPLACEMENT = "ExtraSpin";

    public void CacheVideo(string placementId)
    {
        // One request caches five names. Nothing removes duplicates, so asking for "Location"
        // requests that name twice.
        foreach (var placement in (ReadOnlySpan<string>)[placementId, REWARDPLACEMENT, LocationPLACEMENT, SlotMachinePLACEMENT, ExtraSpinPLACEMENT])
        {
            Cache(placement);
        }
    }

    public void Cache(string placementId) => GuruTraff.CacheVideo(placementId);

    public bool IsReadyVideo(string placementId) => GuruTraff.IsReadyVideo(placementId);

    /// <summary>
    /// The sender is not passed on; the network learns just the placement.
    /// </summary>
    public void ShowVideo(ClickSender clickSender, string placementId) => GuruTraff.ShowVideo(placementId);
}
