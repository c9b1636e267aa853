namespace Velmora.Engine;

/// <summary>Opacity and touches of everything on and below an object.</summary>
public sealed class CanvasGroup : Behaviour
{
    private float _alpha = 1f;

    public float Alpha
    {
        get => _alpha;
        set
        {
            if (_alpha != value)
            {
                _alpha = value;
                Stage?.Invalidate();
            }
        }
    }

    /// <summary>False: pointers pass through to what lies below.</summary>
    public bool TakesInput { get; set; } = true;

    /// <summary>False: widgets below meet the pointer but do not answer.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Seen and touchable, or neither.</summary>
    public void Show(bool isShown) => (Alpha, TakesInput) = (isShown ? 1 : 0, isShown);
}
