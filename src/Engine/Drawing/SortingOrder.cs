namespace Velmora.Engine;

/// <summary>Lifts an object and all below it out of the order of the tree; higher is drawn later, plain content counts as 0.</summary>
public sealed class SortingOrder : Behaviour
{
    private int _order;
    private bool _amongCanvases;

    /// <summary>The order counts among the canvases: 30 is drawn above a whole canvas of order 20.</summary>
    public bool AmongCanvases
    {
        get => _amongCanvases;
        set
        {
            _amongCanvases = value;
            Stage?.Invalidate();
        }
    }

    public int Order
    {
        get => _order;
        set
        {
            _order = value;
            Stage?.Invalidate();
        }
    }
}
