/*
 * Draws the slot screen's daily bonus button in its free or paid look and opens the bonus window
 * when it is clicked. SetManager has to come first, since without a game manager CheckButtonState
 * and ClickOnButton do nothing. Show and CheckButtonState compare the current answer of
 * CheckFreeDailyBonus with the look drawn last, which the two flags remember.
 */
using SkiaSharp;

namespace Velmora.Game;

/// <summary>Leads from the slot machine to the card table, and tells whether a free card waits there.</summary>
public sealed class DailyBonusSlotButton : Behaviour, IFreeSpins
{
    private GameManager? _gameManager;
    private WindowsManager? _windowsManager;
    /// <summary>
    /// Both flags are false until the first look is drawn; from then on exactly one of them is
    /// true.
    /// </summary>
    private bool _isFreeNow;
    private bool _isPaidNow;

    [FromTemplate] private CanvasGroup _canvasGroup = null!;
    [FromTemplate] private Animator _animator = null!;
    [FromTemplate] private Picture _buttonImage = null!;
    [FromTemplate] private Picture _glowImage = null!;
    [FromTemplate] private Text _dailyBonusText = null!;
    [FromTemplate] private SceneObject _freeBadge = null!;
    [FromTemplate] private Sprite _freeButtonSprite = null!;
    [FromTemplate] private Sprite _paidButtonSprite = null!;
    [FromTemplate] private Sprite _freeButtonGlowSpite = null!;
    [FromTemplate] private Sprite _paidButtonGlowSpite = null!;
    private SKColor _textColorForFree = SKColors.White;
    private SKColor _textColorForPaid = SKColors.White;

    public bool HasFreeSpins => _isFreeNow && _canvasGroup.Alpha > 0;

    public void SetManager(GameManager gameManager, WindowsManager? windowsManager) =>
        (_gameManager, _windowsManager) = (gameManager, windowsManager);

    public void Show(bool state)
    {
        _canvasGroup.Show(state);
        CheckButtonState();
    }

    public void CheckButtonState()
    {
        if (_gameManager is not { } gm)
        {
            return;
        }

        var isFree = gm.CheckFreeDailyBonus();
        // Leaves when the wanted look is already drawn. On the first call both flags are false, so
        // the button is drawn whichever way the answer falls.
        if (isFree ? _isFreeNow : _isPaidNow)
        {
            return;
        }

        _buttonImage.Sprite = isFree ? _freeButtonSprite : _paidButtonSprite;
        _freeBadge.SetActive(isFree);
        _glowImage.Sprite = isFree ? _freeButtonGlowSpite : _paidButtonGlowSpite;
        _dailyBonusText.Color = isFree ? _textColorForFree : _textColorForPaid;
        // The first drawing plays no animation; only a change from free to paid or back sets the
        // trigger.
        if (_isFreeNow || _isPaidNow)
        {
            _animator.SetTrigger("showTrigger");
        }

        (_isFreeNow, _isPaidNow) = (isFree, !isFree);
    }

    public void ClickOnButton()
    {
        if (_gameManager is { isAutoSpin: false, isBlockInteract: false } && _windowsManager?.slotsWindow?.slotMachine.IsNotSpiningNow() == true)
        {
            OpenDailyBonus();
        }
        else
        {
            // While autospin, a block or a running spin forbids it, the click is handed to turns
            // as this same method, so each condition is tested again when it is called.
            _gameManager?.turns.Later(ClickOnButton);
        }
    }

    public void OpenDailyBonus()
    {
        GameManager.account?.analyticsUIButtonStatus(Account.ButtonPressedType.DailyBonusBtn, nameof(Account.ButtonPressedStatus.SlotWindow));
        _windowsManager?.OpenDailyBonusWindow(autoOpen: false);
    }
}
