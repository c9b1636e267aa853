namespace Velmora.Game;

/// <summary>Rewards that come by a link.</summary>
public sealed class RewardLinksManager
{
    public void Init() => TryGetLinkValues();

    public void TryGetLinkValues()
    {
    }
}
