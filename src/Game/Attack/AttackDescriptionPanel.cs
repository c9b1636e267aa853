using System.Numerics;

namespace Velmora.Game;

/// <summary>Tells the player what to do over the attacked village, and what the bet makes of it.</summary>
public sealed class AttackDescriptionPanel : Behaviour
{
    private static readonly Vector2 Shown = new(0, 788);
    private static readonly Vector2 Away = new(0, 2200);

    /// <summary>Below the island, where it hides no roof from a player who takes his time.</summary>
    private static readonly Vector2 Aside = new(0, -676);
    private const float SecondsInFront = 4;

    private Routine? _stepAside;

    [FromTemplate] public CanvasGroup _canvasGroup { get; set; } = null!;

    [FromTemplate] public SceneObject _comboPanel { get; set; } = null!;

    [FromTemplate] public Text _comboText { get; set; } = null!;

    public void Show()
    {
        _canvasGroup.Alpha = 1;
        Stop();
        Object.LocalPosition = Away;
        Tween.MoveLocal(Object, Shown, 0.3f).Ease(Ease.OutBack);
        _stepAside = StartRoutine(StepAside());
        SetComboPanel();
    }

    public void SetComboPanel()
    {
        _comboPanel.SetActive(MultipliedText.Bet > 1);
        _comboText.Value = "X" + MultipliedText.Format(MultipliedText.Bet);
    }

    public void Hide()
    {
        Stop();
        Tween.MoveLocal(Object, Object.LocalPosition.Y < 0 ? -Away : Away, 0.4f).Ease(Ease.InBack).OnComplete(() => _canvasGroup.Alpha = 0);
    }

    protected override void OnCreated()
    {
        Object.LocalPosition = Away;
        _canvasGroup.Alpha = 0;
    }

    /// <summary>Not while a tutorial plays: its speaker stands below the island.</summary>
    private IEnumerator<Wait> StepAside()
    {
        yield return Wait.Seconds(SecondsInFront);
        yield return Wait.Until(() => !FUEManager.Instance.IsPlaying());
        Tween.MoveLocal(Object, Aside, 0.5f).Ease(Ease.InOutCubic);
    }

    private void Stop()
    {
        _stepAside?.Stop();
        Tween.Kill(Object);
    }
}
