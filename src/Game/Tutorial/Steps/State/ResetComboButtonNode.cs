namespace Velmora.Game;

/// <summary>The next spin is for a plain bet.</summary>
public sealed class ResetComboButtonNode : ActionNode
{
    protected override void Start()
    {
        Account.reset_combo_button();
        Windows.slotsWindow?.comboBtn?.ShowPlainBet();
        Finish();
    }
}
