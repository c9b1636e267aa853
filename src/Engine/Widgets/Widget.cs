namespace Velmora.Engine;

/// <summary>Something a player can work: answers only while it and all groups above are interactable.</summary>
public abstract class Widget : Behaviour
{
    private bool _interactable = true;

    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable != value)
            {
                _interactable = value;
                OnInteractableChanged();
            }
        }
    }

    /// <summary>Whether a touch has an effect now.</summary>
    public bool CanAnswer
    {
        get
        {
            if (!_interactable || !IsLive)
            {
                return false;
            }

            for (var at = Object; at is not null; at = at.Parent)
            {
                if (at.Get<CanvasGroup>() is { IsLive: true, Interactable: false })
                {
                    return false;
                }
            }

            return true;
        }
    }

    protected virtual void OnInteractableChanged()
    {
    }
}
