/*
 * Shows whose village is robbed and the bet, and times the line that asks for a choice and the
 * helper's entrance. RaidView opens the window once the village is made. OpenWindow starts the
 * line's routine, and HideDescription ends it when a bag is chosen. ShowHelperAnimation is a
 * routine that the caller runs; it reports back through its two callbacks.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>What the player sees over the village that is robbed.</summary>
public sealed class RaidWindow : StrikeWindow
{
    private static readonly Vector2 Shown = new(0, 850);
    private static readonly Vector2 Away = new(0, 1700);

    private Routine? _asking;

    [FromTemplate] public Text comboCount { get; set; } = null!;

    [FromTemplate] public CanvasGroup combo { get; set; } = null!;

    /// <summary>Quorvin.</summary>
    [FromTemplate] public Puppet HelperAnimation { get; set; } = null!;

    /// <summary>The light of his snap.</summary>
    [FromTemplate] public SceneObject HelperEffect { get; set; } = null!;

    [FromTemplate] public SceneObject _descriptionText { get; set; } = null!;

    public override void OpenWindow()
    {
        ShowTarget(gameManager!.windowsManager!.raidView!.enemy.user_info);
        // A bet of 1 multiplies nothing, so the badge is transparent; a bet of 3 shows X3.
        combo.Alpha = MultipliedText.Bet > 1 ? 1 : 0;
        comboCount.Value = string.Create(CultureInfo.InvariantCulture, $"X{MultipliedText.Bet}");
        _asking = StartRoutine(DescTextAnimation());
        base.OpenWindow();
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        gameManager!.windowsManager!.DestroyWindow<RaidWindow>();
    }

    /// <summary>A bag is chosen.</summary>
    public void HideDescription()
    {
        // The routine stops first: if a bag is chosen within its two seconds, the line would
        // otherwise still slide in afterwards. Kill then ends a slide that has already begun, so
        // it can't pull against the way out.
        _asking?.Stop();
        Tween.Kill(_descriptionText);
        Tween.MoveLocal(_descriptionText, Away, 0.4f).Ease(Ease.InBack);
    }

    /// <summary>Quorvin appears and snaps his fingers.</summary>
    /// <param name="snap">At the snap.</param>
    /// <param name="leave">When he is gone.</param>
    public IEnumerator<Wait> ShowHelperAnimation(Action snap, Action leave)
    {
        HelperAnimation.Object.SetActive(true);
        HelperAnimation.Play("appearance", loop: false);
        AudioController.Instance?.PlayOneShot("helpers_appears_sfx");
        yield return Wait.Seconds(0.967);
        HelperAnimation.Play("action", loop: false);
        yield return Wait.Seconds(0.5);
        AudioController.Instance?.PlayOneShot("quorvin_finger_click_sfx");
        HelperEffect.SetActive(true);
        yield return Wait.Seconds(0.25);
        // Comes 1.717 s after the start (0.967 + 0.5 + 0.25); leave follows at 3.467 s. Both
        // objects are switched off half a second after that, so a routine stopped early leaves
        // them active.
        snap();
        yield return Wait.Seconds(0.75);
        HelperAnimation.Play("disappearance", loop: false);
        AudioController.Instance?.PlayOneShot("helpers_disappears_sfx");
        yield return Wait.Seconds(1);
        leave();
        yield return Wait.Seconds(0.5);
        HelperAnimation.Object.SetActive(false);
        HelperEffect.SetActive(false);
    }

    private IEnumerator<Wait> DescTextAnimation()
    {
        _descriptionText.LocalPosition = Away;
        yield return Wait.Seconds(2);
        Tween.MoveLocal(_descriptionText, Shown, 0.3f).Ease(Ease.OutBack);
    }
}
