namespace Velmora.Game;

/// <summary>The way from the slot machine to an attack.</summary>
public sealed class AttackTransitionAnimation : CloudTransition
{
    protected override SoundtrackType Soundtrack => SoundtrackType.Attack;
}
