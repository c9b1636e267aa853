using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// A text on the screen, given by <see cref="Value"/> or by <see cref="Key"/> in the player's language. It breaks and shrinks to
/// fit its rectangle. Inline markup: &lt;b&gt;, &lt;color=#..&gt;, &lt;size=..&gt;, &lt;link=..&gt;, &lt;icon=..&gt;.
/// </summary>
public sealed partial class Text : Visual, IPreferredSize, ITemplateChecked
{
    private const float SmallestScale = 0.2f;

    private readonly TextLayout _layout = new();
    private string _value = "";
    private string? _key;
    private object?[] _arguments = [];
    private string _styleName = "body";
    private TextStyle? _style;
    private float _size;
    private bool _bold;
    private SKColor? _ownColor;
    private TextAlign _align;
    private bool? _wrap;
    private bool _shrinkToFit = true;
    private bool _markup = true;
    private int _maxLines;
    private bool _isOld = true;
    private Vector2 _laidFor;
    private float _scale = 1;
    private Vector2 _natural;

    /// <summary>What is shown. Setting it lets go of the key.</summary>
    public string Value
    {
        get => _value;
        set
        {
            _key = null;
            Set(ref _value, value ?? "");
        }
    }

    /// <summary>"Sheet/Key" of a text that follows the player's language; without a sheet, "UI".</summary>
    public string? Key
    {
        get => _key;
        set
        {
            // A template's parameter that was left out.
            if (value != "")
            {
                SetKey(value);
            }
        }
    }

    /// <summary>Name of a kind of text in the table "text_styles".</summary>
    public string Style
    {
        get => _styleName;
        set
        {
            _style = null;
            Set(ref _styleName, value);
        }
    }

    /// <summary>Height of the letters in units; 0 takes the style's. Their outline and shadow keep in step.</summary>
    public float Size
    {
        get => Look.Size;
        set
        {
            _style = null;
            Set(ref _size, value);
        }
    }

    public bool Bold
    {
        get => _bold;
        set
        {
            _style = null;
            Set(ref _bold, value);
        }
    }

    /// <summary>The letters' colour; at first the style's.</summary>
    public override SKColor Color
    {
        get => _ownColor ?? (Object is null ? SKColors.White : Look.Color);
        set
        {
            if (Color != value)
            {
                _ownColor = value;
                Changed();
            }
        }
    }

    public TextAlign Align
    {
        get => _align;
        set => Set(ref _align, value);
    }

    /// <summary>Whether lines break at the edge; as the style says unless set.</summary>
    public bool Wrap
    {
        get => _wrap ?? Look.Wrap;
        set => Set(ref _wrap, value);
    }

    /// <summary>Draws a text too large for the rectangle smaller, so that nothing is cut.</summary>
    public bool ShrinkToFit
    {
        get => _shrinkToFit;
        set => Set(ref _shrinkToFit, value);
    }

    /// <summary>Off for texts that players write: they show as they stand.</summary>
    public bool ReadsMarkup
    {
        get => _markup;
        set => Set(ref _markup, value);
    }

    /// <summary>More lines end in "…"; 0 sets no limit.</summary>
    public int MaxLines
    {
        get => _maxLines;
        set => Set(ref _maxLines, value);
    }

    /// <summary>Size of the text when nothing shrinks it; one that wraps keeps its present width.</summary>
    public Vector2 PreferredSize
    {
        get
        {
            Lay();
            return Wrap && Object.Size.X > 0 ? _natural with { X = Object.Size.X } : _natural + new Vector2(Look.Outline * 2 + 1, 0);
        }
    }

    public int LineCount
    {
        get
        {
            Lay();
            return _layout.Lines;
        }
    }

    /// <summary>Shows a text of the language sheets, with values for its {0}, {1}; both follow a change of language.</summary>
    public void SetKey(string? key, params object?[] arguments)
    {
        _key = key;
        _arguments = arguments;
        if (key is not null && Object is not null)
        {
            Translate();
        }
    }

    /// <summary>How far a text reaches in this one's letters and present scale, blanks at its end included.</summary>
    public float WidthOf(string part)
    {
        Lay();
        using var layout = new TextLayout();
        const string End = "|";
        TextShaper.Lay(layout, Stage.Renderer.Fonts, new TextRequest(part + End, Look, Size, false, null, 0, 0, 1), static _ => null);
        var whole = layout.Size.X;
        TextShaper.Lay(layout, Stage.Renderer.Fonts, new TextRequest(End, Look, Size, false, null, 0, 0, 1), static _ => null);
        return (whole - layout.Size.X) * _scale;
    }

    /// <summary>The link at a world point of this text, such as where a pointer was released.</summary>
    public string? LinkAt(Vector2 world)
    {
        Lay();
        var local = Object.ToLocal(world) - Object.RectMin;
        var point = (new Vector2(local.X, Object.Size.Y - local.Y) - Origin) / _scale;
        foreach (var area in _layout.Links)
        {
            if (area.Place.Contains(point.X, point.Y))
            {
                return area.Link;
            }
        }

        return null;
    }

    public void Check(Action<string> report)
    {
        if (_key is not null)
        {
            var (sheet, key) = Texts.Split(_key);
            foreach (var language in Stage.Texts.Languages)
            {
                if (!Stage.Texts.Has(key, sheet, language))
                {
                    report($"no text is named \"{key}\" in sheet \"{sheet}\" ({language}).");
                }
            }
        }

        if (Stage.Renderer.Fonts.Styles.TryFind(_styleName) is null)
        {
            report($"no text style is named \"{_styleName}\".");
        }
    }

    protected override void OnCreated()
    {
        Stage.Texts.Changed += Translate;
        Translate();
    }

    protected override void OnDestroyed()
    {
        Stage.Texts.Changed -= Translate;
        _layout.Dispose();
        DropStill();
        _gradient?.Dispose();
        _gradient = null;
        _isOld = true;
    }

    private TextStyle Look => _style ??= FindLook();

    private float Side => _align switch
    {
        TextAlign.Left or TextAlign.TopLeft or TextAlign.BottomLeft => 0,
        TextAlign.Right or TextAlign.TopRight or TextAlign.BottomRight => 1,
        _ => 0.5f,
    };

    private float Height => _align switch
    {
        TextAlign.Top or TextAlign.TopLeft or TextAlign.TopRight => 0,
        TextAlign.Bottom or TextAlign.BottomLeft or TextAlign.BottomRight => 1,
        _ => 0.5f,
    };

    /// <summary>Where the layout's upper left corner stands, from the rectangle's.</summary>
    private Vector2 Origin => new(0, (Object.Size.Y - _layout.Size.Y * _scale) * Height);

    private TextStyle FindLook()
    {
        var look = Stage.Renderer.Fonts.Styles.Find(_styleName);
        if (_bold)
        {
            look = look with { Weight = look.BoldWeight };
        }

        return _size > 0 ? look.InSize(_size) : look;
    }

    private void Translate()
    {
        if (_key is not null)
        {
            var (sheet, key) = Texts.Split(_key);
            Set(ref _value, _arguments.Length == 0 ? Stage.Texts.Get(key, sheet) : Stage.Texts.Format(key, sheet, _arguments));
        }
    }

    private void Set<T>(ref T field, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(field, value))
        {
            field = value;
            _isOld = true;
            Changed();
        }
    }

    private void Lay()
    {
        var box = Object.Size;
        if (!_isOld && _laidFor == box)
        {
            return;
        }

        _isOld = false;
        _drawnScale = 0;
        DropStill();
        _laidFor = box;
        _scale = 1;
        var wraps = Wrap && box.X > 0;
        LayAt(1, wraps, box);
        _natural = _layout.Size;
        if (!_shrinkToFit || box.X <= 0 || _layout.Lines == 0 || Fits(1, box))
        {
            return;
        }

        if (wraps)
        {
            _scale = LayWrapped(box);
            return;
        }

        var wanted = MathF.Min(box.X / (_layout.Size.X + Look.Outline * 2), box.Y > 0 ? (box.Y + Slack) / _layout.Size.Y : 1);
        _scale = Math.Clamp(wanted, SmallestScale, 1);

        // A caption that would become tiny may take a second line, unless it was told not to.
        if (_wrap is null && box.Y > 0 && _scale < 0.8f && _value.Contains(' ', StringComparison.Ordinal))
        {
            var wrapped = LayWrapped(box);
            if (wrapped > _scale * 1.1f)
            {
                _scale = wrapped;
                return;
            }
        }

        LayAt(_scale, wraps, box);
    }

    /// <summary>Lines break anew at every size, so the largest size that fits is searched for.</summary>
    private float LayWrapped(Vector2 box)
    {
        var (small, large) = (SmallestScale, 1f);
        for (var i = 0; i < 6; i++)
        {
            var middle = (small + large) / 2;
            LayAt(middle, wraps: true, box);
            if (Fits(middle, box))
            {
                small = middle;
            }
            else
            {
                large = middle;
            }
        }

        LayAt(small, wraps: true, box);
        return small;
    }

    /// <summary>Room above the capitals and below the letters that may stand out of the rectangle.</summary>
    private float Slack => Size * 0.25f;

    private bool Fits(float scale, Vector2 box) =>
        !_layout.BreaksWord && (_layout.Size.X + Look.Outline * 2) * scale <= box.X + 0.5f && (box.Y <= 0 || _layout.Size.Y * scale <= box.Y + Slack * scale);

    private void LayAt(float scale, bool wraps, Vector2 box)
    {
        var width = box.X / scale;
        var request = new TextRequest(_value, Look, Size, _markup, wraps ? width - Look.Outline * 2 : null, width, Side, _maxLines);
        TextShaper.Lay(_layout, Stage.Renderer.Fonts, request, Stage.Assets.Sprite);
    }
}
