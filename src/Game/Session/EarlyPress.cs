using System.Numerics;

namespace Velmora.Game;

/// <summary>
/// For the cross of a popup or panel, which moves while that opens: a press that comes too early counts as soon as the cross stands still.
/// </summary>
public sealed class EarlyPress : Behaviour
{
    private Animator? _screen;
    private Vector2? _pressed;
    private bool _wasMet;

    private bool IsUnderPress => Stage.Renderer.HitTest(_pressed!.Value)?.Object.GetInParents<EarlyPress>() == this;

    protected override void OnCreated() => _screen = Object.GetInParents<Animator>();

    /// <summary>Presses just before the popup counts as open: what must not be taken unseen still refuses.</summary>
    protected override void OnUpdate()
    {
        if (_screen is not { CurrentState: "Open" })
        {
            _pressed = null;
        }
        else if (_screen.NormalizedTime < 1)
        {
            // A press on another button is not meant for the cross.
            if (Stage.Input is { WentDown: true, Pressed: { } met } input && (met == Object || met.Get<Button>() is null))
            {
                (_pressed, _wasMet) = (input.Pixel, met == Object);
            }
        }
        else if (_pressed is not null)
        {
            if (_wasMet || IsUnderPress)
            {
                Object.Get<Button>()!.Click();
            }

            _pressed = null;
        }
    }
}
