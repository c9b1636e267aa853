namespace Velmora.Engine;

/// <summary>Calls its listeners, in the order they were added, when it is clicked.</summary>
public sealed class Button : Widget, IPointerClick
{
    private readonly List<Action> _listeners = [];

    public void AddListener(Action clicked) => _listeners.Add(clicked);

    public void RemoveListener(Action clicked) => _listeners.Remove(clicked);

    public void RemoveAllListeners() => _listeners.Clear();

    /// <summary>Clicks as a player would; nothing happens while the button cannot answer.</summary>
    public void Click()
    {
        if (!CanAnswer)
        {
            return;
        }

        foreach (var listener in _listeners.ToArray())
        {
            try
            {
                listener();
            }
            catch (Exception error)
            {
                Log.Exception(error, $"A listener of {this} failed, the others go on");
            }
        }
    }

    public void OnPointerClick(PointerEvent pointer) => Click();
}
