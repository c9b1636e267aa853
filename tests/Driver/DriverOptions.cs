using System.Numerics;
using Velmora.Services;

namespace Velmora.Tests;

/// <summary>How a driven game starts.</summary>
public sealed record DriverOptions
{
    public Vector2 ScreenSize { get; init; } = new(1080, 1920);

    /// <summary>The system's language, two capital letters.</summary>
    public string Language { get; init; } = "EN";

    /// <summary>False: the game meets a machine where nothing answers, until <see cref="GameDriver.StartServices"/>.</summary>
    public bool WithServices { get; init; } = true;

    /// <summary>Changes how the services start, every time they do.</summary>
    public Func<ServiceHostOptions, ServiceHostOptions> Services { get; init; } = static options => options;

    /// <summary>Settles what a returning player has: the privacy consent is given.</summary>
    public bool HasConsent { get; init; } = true;

    /// <summary>The bits of the tutorials that new players have yet to see; most who drive the game want it without.</summary>
    public uint TutorialsToCome { get; init; }

    /// <summary>Shows the debug panel, if <see cref="Services"/> allow it; most use its requests without it.</summary>
    public bool WithDebugPanel { get; init; }

    /// <summary>Opens what nobody has called and the player has time for: a friend's request, an offer. Most who drive the game want it to themselves.</summary>
    public bool WithNews { get; init; }

    /// <summary>The same, and what greets the player from the second start on.</summary>
    public bool WithStartPopups { get; init; }
}
