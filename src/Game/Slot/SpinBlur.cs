namespace Velmora.Game;

/// <summary>A reel that runs too fast to be read: its own symbols, smeared, race down.</summary>
public sealed class SpinBlur : Behaviour
{
    private const float UnitsForSpeed = 7;
    private const float SlowestStep = 48;

    [FromTemplate] public RacingStrip strip { get; set; } = null!;

    /// <summary>3 to 9: no two reels race alike.</summary>
    public float _SpinSpeed { get; set; } = 3;

    protected override void OnEnabled() => strip.Scroll = Random.Shared.NextSingle() * strip.Spacing * strip.Sprites.Count;

    protected override void OnUpdate() => strip.Scroll += SlowestStep + (_SpinSpeed * UnitsForSpeed);
}
