namespace Velmora.Game;

/// <summary>The machine can spin by itself.</summary>
public sealed class AutospinTutorialPopup : Popup
{
    /// <summary>What the tutorial does next; runs once.</summary>
    public Action? closeAction { get; set; }

    public void ClosePopupByClick()
    {
        if (IsOpen)
        {
            var action = closeAction;
            closeAction = null;
            action?.Invoke();
            Close();
        }
    }
}
