namespace Velmora.Engine;

/// <summary>Shows a part of itself, such as a progress bar's picture.</summary>
public interface IFillable
{
    /// <summary>0 empty, 1 whole.</summary>
    float FillAmount { get; set; }
}
