namespace Velmora.Game;

/// <summary>Rewarded videos.</summary>
public sealed class ADSController : AppTaskBase
{
    /// <summary>The next spin was earned by a video.</summary>
    public bool isSpinFromADS { get; set; }

    public ADSPlacementsManager placementsManager { get; } = new();

    /// <summary>A new day, or the caller's wish, lets every placement show again.</summary>
    public void ResetPlacementsImpressionsNumber(bool force)
    {
        if (core.localStorage?.user is { } user && GameManager.account is { } account && (force || user.lastAdvertisingDay < account.getServerDay()))
        {
            user.lastAdvertisingDay = account.getServerDay();
            core.localStorage.ResetPlacementsImpressionsNumber();
        }
    }

    /// <summary>By this the advertising networks know the player.</summary>
    public string advertisingID { get; private set; } = "";

    /// <summary>The buttons of adverts stay hidden until the player's segment is known.</summary>
    public bool canShowAdsElements { get; set; }

    /// <summary>Claims the reward of an advert that a lost connection cut off; false when there is none.</summary>
    public bool CheckAdsRewardAfterReconnect() => false;

    /// <summary>Offers free coins to a player who leaves the store short of everything.</summary>
    public void CheckExitFromShopADS()
    {
    }

    public void UpdateADSData()
    {
    }

    /// <summary>A video of this placement can be offered now.</summary>
    public bool CanShow(PlacementType placement) => false;

    /// <summary>Server time from which the placement may be offered again.</summary>
    public ulong GetTimeToNextShowADS(PlacementType placement) => ulong.MaxValue;

    public override void Close()
    {
    }

    protected override void Init()
    {
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            advertisingID = core.Stage.Device.Facts.AdvertisingId;
            state = State.ended;
        }
    }
}
