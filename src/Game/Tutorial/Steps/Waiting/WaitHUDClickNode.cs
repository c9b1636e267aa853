/*
 * Extends the tagged wait by switching on the HUD button itself, which Release sets back to what
 * the turns allow.
 */
namespace Velmora.Game;

/// <summary>Waits for a press of a HUD's button, which alone is alive.</summary>
public class WaitHUDClickNode : WaitClickNode
{
    private Button? _button;

    protected override void Start()
    {
        // FindAll puts active elements first, so a hidden duplicate is taken only when none is
        // active.
        _button = TutorialElement.FindAll(Tutorial.hudManager.Object, FUETag).FirstOrDefault()?.Object.GetInChildren<Button>();
        Enable(true);
        WaitIn(Tutorial.hudManager.Object);
    }

    protected override void Release()
    {
        Enable(Tutorial.gm.turns.May(Act.Press));
        base.Release();
    }

    private void Enable(bool isAlive)
    {
        _button?.Enabled = isAlive;
        _button?.Object.Get<ButtonClickEffect>()?.Enabled = isAlive;
    }
}
