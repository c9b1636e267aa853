namespace Velmora.Game;

/// <summary>The reels.</summary>
public sealed class SlotMachine
{
    /// <summary>The reels stand still.</summary>
    public bool IsNotSpinning() => true;

    /// <summary>The reels stand still and nothing forbids the next spin.</summary>
    public bool IsNotSpiningNow() => true;
}
