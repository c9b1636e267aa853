/*
 * Puts hint elements on the screen for the hints manager, which decides when they are due, and
 * tracks the shown one in currentHint. Swipe reminders and the location pointer are instantiated
 * from templates and destroyed when hidden, while the extra-spin and island pointers belong to
 * existing windows and are only switched on and off. Both Show overloads hide the previous hint
 * first, and a hidden hint's callback reports back to the manager, so hiding can change the
 * manager's state.
 */
namespace Velmora.Game;

/// <summary>Shows and hides what hints look like.</summary>
public sealed class GameHintsElements(GameHintsManager hintsManager, WindowsManager windowsManager)
{
    private const float PointerSeconds = 6;

    private bool _extraSpinButtonWasClicked;

    /// <summary>The one on the screen.</summary>
    public HintElement? currentHint { get; private set; }

    private static PrefabsData? Prefabs => Core.Instance.resourceManager.PrefabsData;

    private HintElement? IslandPointer => windowsManager.bottomMenu?.islandButtonPointer;

    /// <summary>To the machine, from the village.</summary>
    public void ShowSwipeReminder() => Show(Prefabs?.swipeReminder, windowsManager.villageRoot, hintsManager.HideSwipeReminder);

    /// <summary>To the village, from the machine.</summary>
    public void ShowSwipeReminderLeft() => Show(Prefabs?.swipeReminderLeft, windowsManager.slotsRoot, hintsManager.HideSwipeReminder);

    /// <summary>Points at a mark in the village, and stays with it.</summary>
    public void ShowLocationPointer(SceneObject mark)
    {
        if (Show(Prefabs?.locationPointer, windowsManager.villageRoot, hintsManager.SetCurrentHintToNone)?.Object.Get<UIMapAttachedElement>() is { } pointer)
        {
            pointer.Init(windowsManager.UICamera);
            pointer.SetTarget((mark.Find("Body") ?? mark).WorldPosition, default);
        }
    }

    /// <summary>False when there is nothing to point at.</summary>
    public bool ShowExtraSpinPointer()
    {
        if (windowsManager.slotsWindow is not { spinsForAdsButton.ActiveSelf: true, spinsForAdsButtonPointer: { } pointer })
        {
            return false;
        }

        Show(pointer, () =>
        {
            pointer.Object.SetActive(false);
            // Read and cleared on each hide, so a click counts for one showing only; without a
            // click the manager may go on to the village reminder.
            var wasClicked = _extraSpinButtonWasClicked;
            _extraSpinButtonWasClicked = false;
            hintsManager.SetCurrentHintToNone();
            if (!wasClicked)
            {
                hintsManager.CheckEnoughCoinsHint();
            }
        });
        return true;
    }

    /// <summary>The player has followed the pointer.</summary>
    public void TrySetExtraSpinWasClicked() =>
        _extraSpinButtonWasClicked |= hintsManager.currentHint is HintTypes.LOW_ON_COINS_B or HintTypes.LOW_ON_SPINS;

    public void ShowIslandPointer()
    {
        if (IslandPointer is { } pointer)
        {
            // KeepIslandPointer sets this to true on the same element, so it has to be reset for a
            // tap to hide it.
            pointer.cantSkipByClick = false;
            Show(pointer, HideIslandPointer);
        }
    }

    /// <summary>Until somebody hides it.</summary>
    public void KeepIslandPointer()
    {
        if (IslandPointer is { } pointer)
        {
            // Bypasses Show: no timer starts and currentHint does not change, so HideIslandPointer
            // has to be called to remove it.
            pointer.cantSkipByClick = true;
            pointer.Object.SetActive(true);
        }
    }

    public void HideIslandPointer()
    {
        IslandPointer?.Object.SetActive(false);
        windowsManager.bottomMenu?.islandButtonMustBeActive = false;
    }

    /// <summary>The player has left what it was about.</summary>
    public void HideCurrent() => currentHint?.Hide();

    private void Show(HintElement pointer, Action onHidden)
    {
        // The old hint's callback sets currentHint to null, so it must run before the new pointer
        // is stored.
        HideCurrent();
        currentHint = pointer;
        pointer.Show(() =>
        {
            // Cleared before onHidden, so a hint shown from that callback is not wiped afterwards.
            currentHint = null;
            onHidden();
        });
        // Hide stops the element's routines, so a tap within the 6 seconds also cancels this
        // timer.
        pointer.SetHideByTimer(PointerSeconds);
    }

    private HintElement? Show(Template? template, SceneObject root, Action onHidden)
    {
        HideCurrent();
        if (template?.Instantiate<HintElement>(root) is not { } element)
        {
            return null;
        }

        currentHint = element;
        element.Show(() =>
        {
            currentHint = null;
            element.Object.Destroy();
            onHidden();
        });
        return element;
    }
}
