namespace Velmora.Game;

/// <summary>A button beside the machine that can lead to free spins.</summary>
public interface IFreeSpins
{
    bool HasFreeSpins { get; }
}
