namespace Velmora.Game;

/// <summary>The way from the slot machine to a raid.</summary>
public sealed class RaidTransitionAnimation : CloudTransition
{
    protected override SoundtrackType Soundtrack => SoundtrackType.Raid;
}
