/*
 * Holds a player's whole state as plain properties, with one nested State object for each feature.
 * Create builds a new player from the rules' clock, settings and StartValues; PlayerStates.Read
 * rebuilds a saved one from JSON. Property names are the keys of that JSON, so renaming one needs
 * a new step in PlayerStates, or the saved value is no longer found.
 */
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// Everything kept of a player; saved as one JSON text. Each feature has its part. Times are Unix seconds, days are
/// server days.
/// </summary>
internal sealed class PlayerData
{
    /// <summary>
    /// Must be above zero: PlayerStates.Read throws for a text that has no id or 0.
    /// </summary>
    public ulong DbId { get; set; }

    /// <summary>Where the player's chance stands.</summary>
    public ulong Chance { get; set; }

    public long LastSeen { get; set; }
    public int Level { get; set; }
    public ulong Coins { get; set; }
    /// <summary>
    /// Create gives 20 when every bit of TutorialsToCome is set, otherwise 50.
    /// </summary>
    public uint Spins { get; set; }
    public long SpinsAddTime { get; set; }
    public int Stars { get; set; }

    /// <summary>
    /// Each part begins as an object, because Create's nested initializers write into it and would
    /// fail on null. A key missing from the JSON keeps this default, while an explicit null is
    /// refused on reading.
    /// </summary>
    public Adverts.State Adverts { get; set; } = new();
    public Analytics.State Analytics { get; set; } = new();
    public Companions.State Companions { get; set; } = new();
    public Daily.State Daily { get; set; } = new();
    public Events.State Events { get; set; } = new();
    public Friends.State Friends { get; set; } = new();
    public FuelBar.State FuelBar { get; set; } = new();
    public Gifts.State Gifts { get; set; } = new();
    public Helpers.State Helpers { get; set; } = new();
    public Inbox.State Inbox { get; set; } = new();
    public IslandBonus.State IslandBonus { get; set; } = new();
    public Links.State Links { get; set; } = new();
    public Machine.State Machine { get; set; } = new();
    public Map.State Map { get; set; } = new();
    public Offers.State Offers { get; set; } = new();
    public Profile.State Profile { get; set; } = new();
    public Quests.State Quests { get; set; } = new();
    public Statues.State Statues { get; set; } = new();
    public Store.State Store { get; set; } = new();
    public Strikes.State Strikes { get; set; } = new();
    public Tournament.State Tournament { get; set; } = new();
    /// <summary>
    /// Create sets the mask to the played tutorials minus those to come; with all bits to come it
    /// is 0.
    /// </summary>
    public Tutorial.State Tutorial { get; set; } = new();
    public Village.State Village { get; set; } = new();
    public Visits.State Visits { get; set; } = new();

    /// <summary>A player on his first day.</summary>
    public static PlayerData Create(GameRules game, ulong dbid, ulong chance) => new()
    {
        DbId = dbid,
        Chance = chance,
        LastSeen = game.Now,
        Spins = game.TutorialsToCome == uint.MaxValue ? StartValues.NewcomerSpins : StartValues.Spins,
        Coins = StartValues.Coins,
        SpinsAddTime = game.Now + game.Settings.spins_add_time,
        Daily = { Day = game.Today },
        Friends = { List = [.. Bots.Regular.Take(StartValues.Friends).Select(id => new Friends.Friend { DbId = id })] },
        Gifts = { MissingResourcesTime = game.Now, UpdateContent = game.ContentVersion },
        Profile =
        {
            Name = FirstName.Of(dbid - GameSetup.FirstPlayerId + 1),
            Icon = "%faq%0",
            Registered = game.Now,
        },
        Statues = { ToSend = StartValues.StatuesADay, ToSendTime = game.Now },
        Tutorial = { Mask = StartValues.TutorialsPlayed & ~game.TutorialsToCome },
        Village = { ArrivedAt = game.Now },
        Visits = { Next = StartValues.SpinsBetweenVisits },
    };
}
