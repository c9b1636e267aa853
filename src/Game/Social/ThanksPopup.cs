namespace Velmora.Game;

/// <summary>Promises coins and spins, and leaves when they fly.</summary>
public abstract class ThanksPopup : Popup
{
    /// <summary>Seconds after which a reward that was taken already is waited for no longer.</summary>
    private const double LongestWait = 3;

    [FromTemplate] private Text _coins = null!;
    [FromTemplate] private Text _spins = null!;

    private bool _isClaimed;

    protected abstract SettingRewardType Reason { get; }

    protected abstract UReward Promise { get; }

    public override void Init()
    {
        base.Init();
        Show(Promise, _coins, _spins);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DRAWREWARD, this, DrawReward);
    }

    public void Claim()
    {
        if (!_isClaimed && IsSeen)
        {
            _isClaimed = true;
            Ask();
            StartRoutine(GiveUp());
        }

        IEnumerator<Wait> GiveUp()
        {
            yield return Wait.RealSeconds(LongestWait);
            Close();
        }
    }

    protected abstract void Ask();

    /// <summary>Kinds of which there are none stay hidden.</summary>
    public static void Show(UReward promise, Text coins, Text spins)
    {
        Show(coins, promise.CoinsAmount);
        Show(spins, (ulong)promise.spins);

        static void Show(Text label, ulong amount)
        {
            label.Value = $"+{EventTexts.Amount(amount)}";
            label.Object.Parent!.SetActive(amount > 0);
        }
    }

    private void DrawReward(TReward reward)
    {
        if (reward.type == Reason && IsOpen)
        {
            Close();
        }
    }
}
