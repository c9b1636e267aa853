namespace Velmora.Engine;

/// <summary>Lifts an object and all below it out of the order of the tree; higher is drawn later, plain content counts as 0.</summary>
public sealed class SortingOrder : Behaviour
{
    private int _order;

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
