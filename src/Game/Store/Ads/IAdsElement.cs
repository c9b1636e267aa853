namespace Velmora.Game;

/// <summary>Something on the screen that offers a video.</summary>
public interface IAdsElement
{
    /// <summary>What can be offered may have changed.</summary>
    void UpdateData();
}
