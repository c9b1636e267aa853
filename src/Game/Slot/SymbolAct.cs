namespace Velmora.Game;

/// <summary>Takes a winning symbol's place and acts out what it brings: a hammer strikes, a sack bursts. It wears the symbol's own picture.</summary>
public sealed class SymbolAct : Behaviour
{
    private Picture? _symbol;

    /// <summary>Drawn as the symbol is.</summary>
    [FromTemplate] public Picture look { get; set; } = null!;

    [FromTemplate] public Animator motion { get; set; } = null!;

    /// <param name="delay">Seconds before it begins.</param>
    public void Replace(Picture symbol, float delay)
    {
        motion.Enabled = false;
        After(delay, () => motion.Enabled = true);
        _symbol = symbol;
        look.Sprite = symbol.Sprite;
        symbol.Enabled = false;
    }

    /// <summary>The symbol itself is back.</summary>
    public void End()
    {
        if (!IsDestroyed)
        {
            _symbol?.Enabled = true;
            Object.Destroy();
        }
    }
}
