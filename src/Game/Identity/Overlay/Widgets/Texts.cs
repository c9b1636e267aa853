using System.Globalization;
using System.Numerics;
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
                marked.Append(CultureInfo.InvariantCulture, $"<link={link++}><color=#9FE8FF>{text[(i + 1)..end]}</color></link>");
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
    private Vector2 _size;

    public string _tail { get; set; } = "…";

    public int _truncateStep { get; set; } = 1;

    /// <summary>Whether the height counts instead of the width.</summary>
    public bool _checkHeight { get; set; }

    public bool _updateOnRectDimensionsChange { get; set; } = true;

    /// <summary>The whole text, as it was set.</summary>
    public string text
    {
        get => _originalText;
        set
        {
            _originalText = value;
            _size = Object.Size;
            Cut(Object.Get<Text>()!);
        }
    }

    protected override void OnLateUpdate()
    {
        if (_updateOnRectDimensionsChange && _size != Object.Size && _originalText.Length > 0)
        {
            text = _originalText;
        }
    }

    private void Cut(Text label)
    {
        label.Wrap = _checkHeight;
        var length = _originalText.Length;
        label.Value = _originalText;
        while (!Fits(label) && length > 0)
        {
            length = Math.Max(0, length - _truncateStep);
            label.Value = _originalText[..length] + _tail;
        }
    }

    private bool Fits(Text label) => _checkHeight ? label.PreferredSize.Y < _size.Y : label.PreferredSize.X < _size.X;
}
