namespace Velmora.Engine;

/// <summary>Opens the address of a link that is tapped in its object's text.</summary>
public sealed class OpenHyperlinks : Behaviour, IPointerClick
{
    private Text? _text;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_text?.LinkAt(pointer.Position) is { Length: > 0 } link)
        {
            Log.Info($"Open link {link}");
            Stage.Device.OpenLink(link);
        }
    }

    protected override void OnEnabled() => _text = Object.Get<Text>();
}
