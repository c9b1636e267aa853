namespace Velmora.Game;

/// <summary>An advertising network that shows rewarded videos.</summary>
public interface IAdsSource
{
    bool IsReadyVideo(string placementId);

    void ShowVideo(ClickSender clickSender, string placementId);
}
