namespace Velmora.Game;

/// <summary>Won coins: the more they are worth to the player, the more is made of them.</summary>
public sealed partial class SlotRewardsController
{
    // In parts of the level's best ordinary win. Only a multiplied bet reaches the last.
    private const double Medium = 0.5;
    private const double Big = 2.2;
    private const double Mega = 10;

    private BigWinLabel? _bigWin;

    public void ShowCoinRewardAnimation(long coins, bool isAutospin)
    {
        var worth = WorthOf(coins);
        var kind = worth >= Big ? CoinAnims.Big : worth >= Medium ? CoinAnims.Medium : CoinAnims.Low;
        AudioController.Instance?.PlayOneShot(kind switch
        {
            CoinAnims.Low => "coins_reward_small",
            CoinAnims.Big => "coins_reward_big",
            _ => "coins_reward_medium",
        });
        _slotsWindow.skinsController?.Cheer(kind == CoinAnims.Low ? 0.5f : 1.5f);
        if (_coinAnimations.ElementAtOrDefault((int)kind)?.Instantiate(_rootForAnimation) is not { } burst)
        {
            return;
        }

        DestroyLater(burst, 3);
        if (burst.Get<BigWinLabel>() is { } celebration)
        {
            _bigWin = celebration;
            celebration.Show(coins, isMega: worth >= Mega, isAside: isAutospin);
        }
    }

    /// <summary>How many coins fly to the counter.</summary>
    public static int FlyingCoinsFor(long coins) => (int)Math.Clamp(6 + (8 * WorthOf(coins)), 6, 26);

    /// <summary>Nothing else may take the middle of the screen yet.</summary>
    public bool IsCountingBigWin => !_gameManager.isAutoSpin && _bigWin is { IsDestroyed: false, IsCounting: true };

    /// <summary>The player spins on: the celebration gives way.</summary>
    public void MakeWay()
    {
        if (_bigWin is { IsDestroyed: false })
        {
            _bigWin.Leave();
        }

        _bigWin = null;
        _litUntil = Math.Min(_litUntil, Clock.Now + HurriedSeconds);
    }

    private static double WorthOf(long coins)
    {
        var levels = GameManager.gameSettings?.levels;
        var best = levels is { Count: > 0 } ? levels[Math.Min(GameManager.account?.level ?? 0, levels.Count - 1)].coins_big : 0;
        return (double)coins / Math.Max(1, best);
    }
}
