using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// A tween of a template, played by its id: <c>&lt;TweenAnimation id="open" kind="Scale" from="0" to="1" duration="0.3" ease="OutBack"/&gt;</c>.
/// </summary>
public sealed class TweenAnimation : Behaviour
{
    private Tween _tween;

    public enum What
    {
        Move,
        Scale,
        Rotate,
        Fade,
        Color,
        Fill,
        PunchScale,
        PunchPosition,
        PunchRotation,
    }

    public string Id { get; set; } = "";

    public What Kind { get; set; }

    /// <summary>Where it starts; empty means as the object stands when it first plays.</summary>
    public string From { get; set; } = "";

    public string To { get; set; } = "1";

    public float Duration { get; set; } = 0.3f;

    public float Delay { get; set; }

    public Ease Ease { get; set; } = Ease.OutQuad;

    public int Loops { get; set; } = 1;

    public Loop LoopKind { get; set; }

    /// <summary>Plays by itself whenever the object becomes active.</summary>
    public bool Auto { get; set; }

    /// <summary>"To" counts from the start.</summary>
    public bool Relative { get; set; }

    public bool RealTime { get; set; }

    /// <summary>Moves only in every so many frames: enough for what is slow, and all such things together cost one painting.</summary>
    public int Every { get; set; } = 1;

    public bool IsPlaying => _tween.IsPlaying;

    /// <summary>Plays from the start, delay included.</summary>
    public Tween Play()
    {
        if (_tween.IsAlive)
        {
            _tween.Restart();
        }
        else
        {
            _tween = Make().Ease(Ease).Delay(Delay).Loops(Loops, LoopKind).Id(Id).Keep();
            _tween = Relative ? _tween.Relative() : _tween;
            _tween = _tween.Every(Every);
            _tween = RealTime ? _tween.RealTime() : _tween;
        }

        return _tween;
    }

    /// <summary>Jumps to the end.</summary>
    public void Complete(bool callbacks = true) => _tween.Complete(callbacks);

    protected override void OnEnabled()
    {
        if (Auto)
        {
            Play();
        }
    }

    private Tween Make()
    {
        switch (Kind)
        {
            case What.Scale:
                return Start(Tween.Scale(Object, TemplateValue.Vector(To), Duration));
            case What.Rotate:
                return Start(Tween.Rotate(Object, Number(To), Duration));
            case What.Fade:
                return Start(Tween.Fade(Object, Number(To), Duration));
            case What.Color when Object.Get<Visual>() is { } visual:
                if (From.Length > 0)
                {
                    visual.Color = SKColor.Parse(From);
                }

                return Tween.Color(visual, SKColor.Parse(To), Duration);
            case What.Fill when Object.Get<IFillable>() is { } picture:
                return Start(Tween.To(Object, picture, TweenProperty.Fill, new(Number(To)), Duration));
            case What.PunchScale:
                return Tween.PunchScale(Object, TemplateValue.Vector(To), Duration);
            case What.PunchPosition:
                return Tween.PunchPosition(Object, TemplateValue.Vector(To), Duration);
            case What.PunchRotation:
                return Tween.PunchRotation(Object, Number(To), Duration);
            case What.Move:
                return Start(Tween.MoveAnchored(Object, TemplateValue.Vector(To), Duration));
            default:
                Log.Error($"{this}: nothing here has a {Kind}; only its time passes.");
                return Tween.Nothing(Object, Duration);
        }
    }

    private Tween Start(Tween tween) => From.Length > 0 ? tween.From(TemplateValue.Vector(From)) : tween;

    private static float Number(string text) => TemplateValue.Numbers(text)[0];
}
