using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Everything kept of a player; saved as one JSON text. Times are Unix seconds, days are server days.</summary>
internal sealed class PlayerData
{
    public ulong DbId { get; set; }

    /// <summary>Where the player's chance stands.</summary>
    public ulong Chance { get; set; }

    public string Name { get; set; } = "";
    public string Icon { get; set; } = "";
    public string Language { get; set; } = "";
    public bool OfflineNotices { get; set; } = true;
    public long Registered { get; set; }
    public long LastSeen { get; set; }
    public ulong Launches { get; set; }

    public int Level { get; set; }
    public int World { get; set; }
    public int Location { get; set; }
    public int ViewWorld { get; set; } = -1;
    public int ViewLocation { get; set; } = -1;
    public uint Buildings { get; set; }
    public List<WorldData> Worlds { get; set; } = [];

    /// <summary>When the finished location's reward is due; 0 while there is none.</summary>
    public long LocationRewardAt { get; set; }

    /// <summary>When the player came to the current location.</summary>
    public long ArrivedAt { get; set; }

    /// <summary>The current location was finished once; repairs after that earn nothing.</summary>
    public bool IsLocationDone { get; set; }

    public ulong Coins { get; set; }
    public uint Spins { get; set; }
    public long SpinsAddTime { get; set; }
    public int Stars { get; set; }
    public int Shields { get; set; }

    /// <summary>Which table of outcomes holds while no event names another.</summary>
    public int Balance { get; set; }

    /// <summary>Spins since each outcome of the table was last dealt.</summary>
    public List<int> Waits { get; set; } = [];

    public ulong SpinCounter { get; set; }
    public long NextVisit { get; set; }
    public OpenStrike? Strike { get; set; }

    /// <summary>Whom the player raids next, as he was shown: what his purse promised is what the bags hold.</summary>
    public Neighbour? Raided { get; set; }

    public ulong NextRaidTarget { get; set; }
    public bool IsRaidTargetUsed { get; set; }
    public Dictionary<ulong, BotHit> Hits { get; set; } = [];

    /// <summary>0 while the player fills the regular bar, else the event whose bar it is.</summary>
    public int Bar { get; set; }

    /// <summary>The last event for whose bar the player was taken off the regular one.</summary>
    public int LastBarEvent { get; set; }

    /// <summary>When the reward for a whole bar is due; 0 while there is none.</summary>
    public long BarEndAt { get; set; }

    public BarData RegularBar { get; set; } = new();

    /// <summary>The bars of the last events: whoever turns to the regular one and back goes on where he was.</summary>
    public List<BarData> EventBars { get; set; } = [];

    public List<int> HelperStatus { get; set; } = [];
    public int Helper { get; set; }
    public long HelperStart { get; set; }
    public long HelperEnd { get; set; }
    public List<int> Foods { get; set; } = [0, 0, 0];

    public List<PackData> Packs { get; set; } = [];
    public int StatuesToSend { get; set; }
    public long StatuesToSendTime { get; set; }

    public long Day { get; set; }
    public long DailyBonusDay { get; set; }
    public int PaidPicks { get; set; }
    public List<QuestData> Quests { get; set; } = [];
    public bool IsQuestBarClaimed { get; set; }
    public int CalendarProgress { get; set; }
    public int CalendarWeek { get; set; }
    public long CalendarDay { get; set; }

    public List<FriendData> Friends { get; set; } = [];

    /// <summary>Friends removed not long after a gift: who comes back waits for the next one as if he had stayed.</summary>
    public List<FriendData> FormerFriends { get; set; } = [];

    public List<InboxData> Inbox { get; set; } = [];
    public ulong NextEventId { get; set; } = 1;

    /// <summary>Who brought the player into the game; only the first is thanked.</summary>
    public ulong Referrer { get; set; }

    /// <summary>What friends will do in answer to the player, and when.</summary>
    public List<AnswerData> Answers { get; set; } = [];

    public List<SupportGiftData> SupportGifts { get; set; } = [];
    public List<int> PushGifts { get; set; } = [];
    public Dictionary<int, long> UsedLinks { get; set; } = [];
    public long FollowTime { get; set; }
    public long PhotoTime { get; set; }

    public List<ulong> Bits { get; set; } = [0, 0, 0, 0, 0];

    /// <summary>The last events that offered anew what the marks above belong to, by their keys.</summary>
    public Dictionary<string, int> MarkEvents { get; set; } = [];

    /// <summary>Events that are over for the player, the latest last: a clock that is set back brings none of them again.</summary>
    public List<int> SpentEvents { get; set; } = [];

    /// <summary>Island bonuses won and not yet claimed.</summary>
    public HashSet<int> IslandWins { get; set; } = [];

    public bool HasEndOfSpinsGift { get; set; }
    public long UpdateGiftDay { get; set; }
    public bool HasTutorialStatue { get; set; }
    public bool HasForcedAttack { get; set; }
    public bool IsUpgraded { get; set; }
    public int QxReward { get; set; }
    public long MissingResourcesTime { get; set; }

    /// <summary>By the row of the settings that was watched.</summary>
    public Dictionary<int, AdvertData> Adverts { get; set; } = [];

    public long FirstOfferStart { get; set; }
    public long FirstOfferBought { get; set; }
    public long RegularOfferBought { get; set; }
    public int RegularOfferPriority { get; set; }
    public int LastCoupon { get; set; }
    public long LastPurchase { get; set; }
    public int Deposits { get; set; }

    public uint TutorialMask { get; set; }
    public int TutorialId { get; set; }
    public int TutorialStage { get; set; }
    public int TutorialCheckpoint { get; set; }

    /// <summary>Outcomes that tutorials have ordered so far.</summary>
    public int Wishes { get; set; }

    /// <summary>Spins that tutorials have added so far.</summary>
    public int TutorialSpins { get; set; }

    public bool HasTutorialRaid { get; set; }

    public int TournamentId { get; set; }
    public int TournamentType { get; set; }
    public int CurrentTournamentId { get; set; }
    public int CurrentTournamentType { get; set; }
    public uint Symbols { get; set; }
    public int TournamentBoxes { get; set; }
    public int TournamentPlace { get; set; }

    /// <summary>What the other islanders take as their measure in this tournament.</summary>
    public uint TournamentPace { get; set; } = StartValues.TournamentPace;

    public ulong AppsFlyerEvents { get; set; }
    public ulong FacebookEvents { get; set; }
    public ulong Dev2DevEvents { get; set; }

    public sealed class WorldData
    {
        /// <summary>Order in which worlds were opened; 0 while the map does not show it.</summary>
        public int Index { get; set; }

        public WorldsFlags Flags { get; set; }
        public int Puzzles { get; set; }
    }

    public sealed class PackData
    {
        public bool IsOpen { get; set; }
        public bool IsPaid { get; set; }
        public List<int> Counts { get; set; } = [];
    }

    public sealed class BarData
    {
        /// <summary>The event the bar was begun in.</summary>
        public int Event { get; set; }

        public int Section { get; set; }
        public int Progress { get; set; }

        /// <summary>An event's bar can be filled once.</summary>
        public bool IsDone { get; set; }
    }

    public sealed class QuestData
    {
        public int Id { get; set; }
        public long Amount { get; set; }
        public StatusMask Status { get; set; }
    }

    public sealed class FriendData
    {
        public ulong DbId { get; set; }
        public long GiftSent { get; set; }
        public long StatueSent { get; set; }
        public long GiftOpened { get; set; }
        public long StatueOpened { get; set; }
        public int StatuesSent { get; set; }
    }

    public sealed record InboxData(ulong Id, EEventType Type, ulong From, long Time, long Amount, bool IsUsed);

    public sealed record AnswerData(long At, EEventType Type, ulong From);

    public sealed record SupportGiftData(ulong Key, UReward Reward);

    public sealed record AdvertData(long Day, int Count, long NextTime);

    /// <summary>An attack or raid the player has won at the reels and not yet carried out.</summary>
    public sealed record OpenStrike(ESlot Kind, int Bet, ulong Target, int Left);

    /// <summary>What this player did to a bot, until the bot has mended it.</summary>
    public sealed record BotHit(long Until, uint Buildings, ulong Taken);
}
