using System.Globalization;
using System.Text;

namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Makes what stands between [ and ] in the text beside it a link; the first opens the first address, and so on.</summary>
public sealed class HyperlinkText : Behaviour, IPointerClick
{
    private string? _shown;

    [FromTemplate] public List<string> _links { get; set; } = [];

    private Text Label => Object.Get<Text>()!;

    public void OnPointerClick(PointerEvent pointer)
    {
        if (int.TryParse(Label.LinkAt(pointer.Position), CultureInfo.InvariantCulture, out var link) && link < _links.Count)
        {
            Stage.Device.OpenLink(_links[link]);
        }
    }

    // Whoever sets the text sets it with its brackets.
    protected override void OnLateUpdate()
    {
        if (Label.Value != _shown)
        {
            Label.Value = _shown = Mark(Label.Value);
        }
    }

    private static string Mark(string text)
    {
        var marked = new StringBuilder();
        var link = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '[' && text.IndexOf(']', i) is > 0 and var end)
            {
                marked.Append(CultureInfo.InvariantCulture, $"<link={link++}><color=#2C7BD8>{text[(i + 1)..end]}</color></link>");
                i = end;
            }
            else if (text[i] is not ('[' or ']'))
            {
                marked.Append(text[i]);
            }
        }

        return marked.ToString();
    }
}

/// <summary>Cuts the text beside it until it fits, with a tail in place of the rest.</summary>
public sealed class TruncatedText : Behaviour
{
    private string _originalText = "";
    private float _width;

    public string _tail { get; set; } = "…";

    public int _truncateStep { get; set; } = 1;

    /// <summary>The whole text, as it was set.</summary>
    public string text
    {
        get => _originalText;
        set
        {
            _originalText = value;
            _width = Object.Size.X;
            Object.Get<Text>()!.Value = Cut(value);
        }
    }

    protected override void OnLateUpdate()
    {
        if (_width != Object.Size.X)
        {
            text = _originalText;
        }
    }

    private bool Fits(string shown) => Object.Get<Text>()!.WidthOf(shown) < _width;

    private string Cut(string whole)
    {
        if (Fits(whole))
        {
            return whole;
        }

        for (var length = whole.Length - _truncateStep; length > 0; length -= _truncateStep)
        {
            if (Fits(whole[..length] + _tail))
            {
                return whole[..length] + _tail;
            }
        }

        return _tail;
    }
}
