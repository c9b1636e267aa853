namespace Velmora.Game;

/// <summary>Which pieces show where.</summary>
public sealed partial class HUDManager
{
    /// <summary>The bar of the slot machine shows.</summary>
    private bool _topBarIsShowing;

    /// <summary>The travel button belongs on the village's screen.</summary>
    public bool isTrevelButtonActive { get; private set; }

    /// <summary>The bar of the slot machine: its counters and the menu, without the village's buttons.</summary>
    public void ShowTop(bool show)
    {
        Set(show, coins, shields, stars, menu);
        if (show)
        {
            SetVillageButtons(false);
        }

        _topBarIsShowing = show;
    }

    /// <summary>The village's buttons, without the counters.</summary>
    public void ShowBottom(bool show)
    {
        SetVillageButtons(show);
        if (show)
        {
            Set(false, coins, shields, stars, menu);
            _topBarIsShowing = false;
        }
    }

    public void ShowAll()
    {
        Set(true, coins, shields, stars, menu);
        SetVillageButtons(true);
        _topBarIsShowing = true;
    }

    public void HideAll()
    {
        Set(false, coins, shields, stars, menu, coinsForAd, villageShop, travelHud);
        _topBarIsShowing = false;
    }

    public void ShowTravelButton()
    {
        isTrevelButtonActive = true;
        travelHud?.Show();
    }

    public void HideTravelButton()
    {
        isTrevelButtonActive = false;
        travelHud?.Hide();
    }

    public void ShowMenuButton(bool show) => Set(show, menu);

    public void ShowCoins(bool show) => Set(show, coins);

    /// <summary>The counter stays while the bar it belongs to shows.</summary>
    public void ShowCrowns(bool show)
    {
        if (show || !_topBarIsShowing)
        {
            Set(show, stars);
        }
    }

    public void ShowCrownsAhead(bool ahead) => stars?.AddToAhead(ahead);

    public void ShowMenuButtonAhead(bool ahead) => menu?.AddToAhead(ahead);

    public void CheckCoinsForAd() => coinsForAd?.IsCanShowButton();

    private static void Set(bool show, params ReadOnlySpan<HUDElement?> elements)
    {
        foreach (var element in elements)
        {
            if (show)
            {
                element?.Show();
            }
            else
            {
                element?.Hide();
            }
        }
    }

    private void SetVillageButtons(bool show)
    {
        Set(show, villageShop, coinsForAd);
        if (isTrevelButtonActive)
        {
            Set(show, travelHud);
        }
    }
}
