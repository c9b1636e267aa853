namespace Velmora.Services;

/// <summary>How to run the services. Ports of 0 are chosen by the system; see <see cref="ServiceAddresses"/>.</summary>
public sealed record ServiceHostOptions
{
    /// <summary>Where players are kept. Made when missing.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The packed content: "bundles/bundles.json" and "bundles/hd/NAME" below it. Null serves an empty list.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>The settings document for the day that starts at this time. A text unlike the last one becomes a new version.</summary>
    public Func<DateTimeOffset, string> Settings { get; init; } = static day => GameDesign.Create(day).ToJson();

    /// <summary>Starts the rules.</summary>
    public Func<GameSetup, IGame> Game { get; init; } = static setup => new GameRules(setup);

    /// <summary>Reads what those rules, and older ones, have kept of players.</summary>
    public IPlayerStates States { get; init; } = new PlayerStates();

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>For tests and tools that play the same again. Whoever knows it knows every spin to come.</summary>
    public int? Seed { get; init; }

    /// <summary>Takes one line. Called from any thread.</summary>
    public Action<string> Log { get; init; } = static _ => { };

    /// <summary>Told again and again while players cannot be saved; their answers wait. Called from any thread.</summary>
    public Action SaveFailed { get; init; } = static () => { };

    /// <summary>The command that starts the game for a second player on this machine, with a folder of its own; the page of an invitation shows it.</summary>
    public string SecondPlayer { get; init; } = "Velmora --data friend";

    /// <summary>Takes an e-mail address and the code for its owner; the services send no mail themselves. Called from any thread.</summary>
    public Action<string, string>? SendMail { get; init; }

    /// <summary>The bits of the tutorials that new players have yet to see. Tests and tools mostly want the game to themselves.</summary>
    public uint TutorialsToCome { get; init; }

    public PreLoginStatus Status { get; init; } = PreLoginStatus.Online;

    /// <summary>
    /// Switches given to the client. 0x1 serves the debug panel: cheats and logins by player id. 0x2000 and 0x2 are analytics. 0x800 lets
    /// guests choose how to log in. 0x8 and 0x80 have errors reported, 0x4 with where they happened.
    /// </summary>
    public ushort DebugMask { get; init; } = 0x2402;

    public ushort ServerVersion { get; init; } = 1;

    public ushort OldestBuild { get; init; } = 1;

    public int PreLoginPort { get; init; }

    public int LoginPort { get; init; }

    public int BasePort { get; init; }

    public int WebPort { get; init; }

    internal bool AllowsDebug => (DebugMask & 0x1) != 0;
}
