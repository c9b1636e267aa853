namespace Velmora.Game;

/// <summary>The contents of a notice: fills the popup and knows what its button does.</summary>
public abstract class ErrorState
{
    protected ErrorsPopup? popup { get; private set; }

    public virtual void Init(ErrorsPopup shownIn) => popup = shownIn;

    public void RemoveRefference() => popup = null;
}
