namespace Velmora.Game;

/// <summary>Asks the player to rate the game. Only "later" lets it ask again.</summary>
public sealed class RateUsPopup : Popup
{
    public const string RatedKey = "Rated";

    /// <summary>There is a place for ratings, outside the game.</summary>
    public static bool IsPossible => !Device.IsOwnPage(Core.Instance.gs.updatePlayMarketURL);

    /// <summary>The player may be asked, and has not answered yet.</summary>
    public static bool IsWanted => IsPossible && Stage.Current.Device.Preferences.GetInt(RatedKey) == 0;

    public void Rate()
    {
        if (!IsSeen)
        {
            return;
        }

        // Kept before the game is left for the store.
        SetRated();
        Stage.Device.OpenLink(Core.Instance.gs.updatePlayMarketURL);
        Close();
    }

    public void Later() => Close();

    public void NoThanks()
    {
        SetRated();
        Close();
    }

    private void SetRated() => Stage.Device.Preferences.Set(RatedKey, 1);
}
