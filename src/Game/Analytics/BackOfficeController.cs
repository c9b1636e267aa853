namespace Velmora.Game;

/// <summary>Tells the maker's back office about the player's sessions.</summary>
public sealed class BackOfficeController
{
    public void AppOpen(string gameUserId, string prevToken, bool isUpgrade)
    {
    }
}
