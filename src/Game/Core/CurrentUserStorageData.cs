namespace Velmora.Game;

/// <summary>What a player's file holds, in the order of its keys. A new one holds the defaults.</summary>
public class CurrentUserStorageData
{
    public CouponData coupon { get; set; } = new();

    public List<PlacementData> placements { get; set; } = [];

    /// <summary>Server day of the last count of adverts.</summary>
    public ulong lastAdvertisingDay { get; set; }

    /// <summary>The player came by the more valuable adverts.</summary>
    public bool isRichTraffic { get; set; }

    public IslandEvent islandEvent { get; set; } = new();

    public int lastComboTooltip { get; set; }

    public bool startFuelbarAnalyticsSent { get; set; }

    /// <summary>Spins when the program was left; -1 when that was never noted.</summary>
    public int lastSpinsValue { get; set; } = -1;

    public bool adsIsPlayingNow { get; set; }

    public bool clickedOnCloseAdsButton { get; set; }

    public PlacementType lastShowedPlacement { get; set; }

    /// <summary>The identity account that owns the file.</summary>
    public long ID { get; set; }

    public int lastTournamentID { get; set; }

    public long lastTimeFBFollowShow { get; set; }

    public long lastTimeInstaFollowShow { get; set; }

    public long lastVisitUsShow { get; set; }

    /// <summary>Who has brought the player into the game, until he has read it.</summary>
    public string referrerId { get; set; } = "";

    /// <summary>Server day whose gift for all daily quests was taken.</summary>
    public ulong lastQuestGiftDay { get; set; }

    /// <summary>A helper was opened that no screen has introduced yet.</summary>
    public bool isHelperNew { get; set; }
}
