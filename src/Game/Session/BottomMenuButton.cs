/*
 * Turns a tap into a request to its BottomMenuController and shows the look that the controller
 * sets. Init must come first, as taps and selection both use the menu. ClickOnButton only asks;
 * the look changes when the controller calls SetToSelectedState or SetToNotSelectedState.
 * Selecting raises the menu's isClickingOnButtonNow and SelectAnimation lowers it at its end,
 * which holds back taps meanwhile. Blocking is kept apart from the look, so a selected button can
 * be blocked without showing it.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>A button of the bottom menu, with a plain and a selected look.</summary>
public sealed class BottomMenuButton : Behaviour
{
    private static readonly Vector2 SelectedIcon = new(0, 12);
    private static readonly Vector2 PlainIcon = new(0, -20);

    private BottomMenuController _menuController = null!;
    private bool _cantClickOnButton;

    public BottomMenuController.BottomMenuButtonTypes type { get; set; }

    [FromTemplate] public Button _button { get; set; } = null!;

    [FromTemplate] public Picture _buttonImage { get; set; } = null!;

    [FromTemplate] public CanvasGroup _notSelectedImageCanvasGroup { get; set; } = null!;

    [FromTemplate] public SceneObject _selectedPanel { get; set; } = null!;

    /// <summary>The caption, shown only while selected.</summary>
    [FromTemplate] public SceneObject _nameText { get; set; } = null!;

    [FromTemplate] public TutorialInteractingElement _tutorialElement { get; set; } = null!;

    private SceneObject Icon => _buttonImage.Object;

    public void Init(BottomMenuController menu)
    {
        _menuController = menu;
        // Taken off first, so that a repeated Init leaves one listener and a tap counts once.
        _button.RemoveListener(ClickOnButton);
        _button.AddListener(ClickOnButton);
    }

    public void ClickOnButton()
    {
        if (!FUEManager.Instance.IsPlaying())
        {
            if (!_cantClickOnButton)
            {
                _menuController.Choose(type);
            }
        }
        else if (TutorialInteractingElement.Lets(_tutorialElement))
        {
            // A tutorial that waits for this tab opens it whatever the menu's state is.
            _menuController.ClickOnButton(type);
        }
    }

    /// <param name="needAnim">Selecting is always animated.</param>
    public void SetToSelectedState(bool needAnim)
    {
        _menuController.isClickingOnButtonNow = true;
        _notSelectedImageCanvasGroup.Alpha = 0;
        _selectedPanel.SetActive(true);
        // Only the shade goes; _cantClickOnButton stays and brings it back when the button is
        // left.
        ShowBlocked(false);
        StopAnimation();
        StartRoutine(SelectAnimation());
    }

    public void SetToNotSelectedState(bool needAnim)
    {
        _notSelectedImageCanvasGroup.Alpha = 1;
        _selectedPanel.SetActive(false);
        ShowBlocked(_cantClickOnButton);
        StopAnimation();
        if (needAnim)
        {
            StartRoutine(UnselectAnimation());
        }
        else
        {
            // Without animation the end state of UnselectAnimation is set at once.
            Icon.LocalPosition = PlainIcon;
            Icon.LocalScale = Vector2.One;
            _nameText.SetActive(false);
        }
    }

    public void SetToBlockedState(bool needBlock, bool isCurrent)
    {
        _cantClickOnButton = needBlock;
        ShowBlocked(needBlock && !isCurrent);
    }

    /// <summary>A blocked tab steps back into the bar's shade, but keeps its colours.</summary>
    private void ShowBlocked(bool blocked) => _buttonImage.Color = blocked ? new(0xFF9A8CD0) : new(0xFFFFFFFF);

    private void StopAnimation()
    {
        // A selection cut short here does not lower isClickingOnButtonNow itself; the button that
        // ChangeState selects instead does so.
        StopAllRoutines();
        Tween.Kill(Icon);
        Tween.Kill(_nameText);
    }

    private IEnumerator<Wait> SelectAnimation()
    {
        _nameText.SetActive(true);
        _nameText.LocalScale = Vector2.Zero;
        Tween.Scale(_nameText, 1, 0.15f).Ease(Ease.OutBack);
        Tween.MoveLocal(Icon, SelectedIcon, 0.25f);
        Tween.Scale(Icon, 0.9f, 0.1f);
        // The icon shrinks to 0.9, then swells to 1.15; 0.1 and 0.15 seconds together match its
        // 0.25 second move, so taps are let in when it has arrived.
        yield return Wait.Seconds(0.1);
        Tween.Scale(Icon, 1.15f, 0.15f).Ease(Ease.OutBack);
        yield return Wait.Seconds(0.15);
        _menuController.isClickingOnButtonNow = false;
    }

    private IEnumerator<Wait> UnselectAnimation()
    {
        Tween.Scale(_nameText, 0, 0.1f).Ease(Ease.InBack);
        Tween.MoveLocal(Icon, PlainIcon, 0.2f);
        Tween.Scale(Icon, 0.9f, 0.1f);
        yield return Wait.Seconds(0.1);
        Tween.Scale(Icon, 1, 0.1f).Ease(Ease.OutBack);
        yield return Wait.Seconds(0.1);
        // Hidden last, so that the caption is seen shrinking.
        _nameText.SetActive(false);
    }
}
