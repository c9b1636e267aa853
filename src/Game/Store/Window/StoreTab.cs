/*
 * Switches one store page on or off and keeps its scroll shadow current. StorePopup calls
 * EnableTab on its tabs, with true for the chosen one; that sets looks, glows and scroll position
 * and starts a routine, which tells StoreScrollShadow to show or hide until the page is turned
 * off. Calls that repeat the current state pass without effect.
 */
using SkiaSharp;

namespace Velmora.Game;

/// <summary>A page of the store with its button.</summary>
public sealed class StoreTab : Behaviour
{
    private const float CheckSeconds = 0.1f;

    [FromTemplate] private CanvasGroup _canvasGroup = null!;
    [FromTemplate] private ScrollView _scrollRect = null!;
    [FromTemplate] private Picture _tabButtonImage = null!;
    [FromTemplate] private Picture _tabButtonShadowImage = null!;
    [FromTemplate] private SKColor _colorForActive;
    [FromTemplate] private SKColor _colorForInactive;
    [FromTemplate] private Sprite _tabButtonActiveShadow = null!;
    [FromTemplate] private Sprite _tabButtonInactiveShadow = null!;
    [FromTemplate] private Animator _tabButtonAnimator = null!;
    [FromTemplate] private StoreScrollShadow _storeScrollShadow = null!;

    /// <summary>
    /// Null until the first EnableTab, so that even a first false is applied.
    /// </summary>
    private bool? _currentState;
    private Routine? _checkShadowCoroutine;

    [FromTemplate] public StorePageTypes Type { get; set; }

    /// <summary>Receives the page's pack and its coupon's badge.</summary>
    [FromTemplate] public SceneObject TabTransform { get; set; } = null!;

    /// <summary>Called each time the page comes into view.</summary>
    public Action? OnEnableTab { get; set; }

    public void EnableTab(bool on)
    {
        if (on == _currentState)
        {
            return;
        }

        _currentState = on;
        _canvasGroup.Show(on);
        _tabButtonImage.Color = on ? _colorForActive : _colorForInactive;
        _tabButtonShadowImage.Sprite = on ? _tabButtonActiveShadow : _tabButtonInactiveShadow;
        ActivateAllGlowEffects(on);
        if (!on)
        {
            StopCheckShadow();
            return;
        }

        UpdateVerticalNormalizedPosition();
        PlayCheckShadow();
        TabTransform.GetInChildren<StorePack>()?.PlayAppearance();
        _tabButtonAnimator.SetTrigger("clickTrigger");
        if (OnEnableTab is { } enabled)
        {
            enabled();
            AudioController.Instance?.StopOneShotAudio();
            AudioController.Instance?.PlayOneShot("sfx_coupon_and_new_price");
        }
    }

    public void PlayCheckShadow()
    {
        // Stops the earlier loop first, so that two never run side by side.
        StopCheckShadow();
        _checkShadowCoroutine = StartRoutine(CheckShadow());
    }

    public void StopCheckShadow() => _checkShadowCoroutine?.Stop();

    public void ActivateAllGlowEffects(bool on)
    {
        // Searches anew at each call, so glows of packs made since the last one are found;
        // StorePopup relies on this after refilling its shelves.
        foreach (var glow in Object.GetAllInChildren<ButtonGlowEffectController>())
        {
            if (on)
            {
                glow.Show();
            }
            else
            {
                glow.Hide();
            }
        }
    }

    /// <summary>Back to the top.</summary>
    public void UpdateVerticalNormalizedPosition() => _scrollRect.NormalizedPosition = new(0, 1);

    private IEnumerator<Wait> CheckShadow()
    {
        // Has no end of its own; StopCheckShadow ends it.
        while (true)
        {
            // Y runs from 1 at the top to 0 at the foot: at 0.5, with content taller than the
            // view, the shadow shows; at 0.05 or less it hides, as it does when all the content
            // fits.
            if (_scrollRect.NormalizedPosition.Y > 0.05f && _scrollRect.Content.Size.Y > _scrollRect.Object.Size.Y)
            {
                _storeScrollShadow.ShowShadow();
            }
            else
            {
                _storeScrollShadow.HideShadow();
            }

            yield return Wait.Seconds(CheckSeconds);
        }
    }
}
