using System.Globalization;

namespace Velmora.Game;

/// <summary>A won amount that first shows what one spin's worth brings; then the bet slams into it and makes it whole.</summary>
public abstract class MultipliedText : Behaviour
{
    private long _rewardAmount;

    [FromTemplate] public Animator _animator { get; set; } = null!;

    [FromTemplate] public Text _rewardAmountText { get; set; } = null!;

    [FromTemplate] public Text _comboValueText { get; set; } = null!;

    /// <summary>The bet of the spin that led here.</summary>
    public static int Bet => Math.Max(1, GameManager.account?.comboButton ?? 1);

    /// <summary>Stands before every amount.</summary>
    protected virtual string Sign => "";

    public static string Format(long amount) => amount.ToString("n0", CultureInfo.CurrentCulture);

    /// <summary>Called by the animation, when the bet meets the amount.</summary>
    public void SetRewardTextToRealAmount() => Write(_rewardAmount);

    /// <summary>Called by the animation, before the bet shows.</summary>
    public void SetComboValueText() => _comboValueText.Value = string.Create(CultureInfo.InvariantCulture, $"X{Bet}");

    /// <summary>True when the bet is still to come.</summary>
    protected bool ShowBase(long rewardAmount)
    {
        _rewardAmount = rewardAmount;
        Write(rewardAmount / Bet);
        return Bet > 1;
    }

    protected void PlayCombo() => _animator.SetTrigger("comboRewardTrigger");

    private void Write(long amount) => _rewardAmountText.Value = Sign + Format(amount);
}
