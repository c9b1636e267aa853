using System.Globalization;

namespace Velmora.Game;

/// <summary>The coin counter.</summary>
public sealed class CoinsHUD : HUDElement
{
    private const string Format = "n0";
    private const float RollSeconds = 0.85f;
    private const float RollDelay = 0.2f;
    private const double SoundPause = 0.1;

    /// <summary>The coins climb a scale while they are counted: its notes, in halftones.</summary>
    private static readonly int[] Scale = [-12, -10, -8, -5, -3, 0, 2, 4, 7, 9, 12];

    private Text? coinsText;
    private SortingOrder? _canvas;
    private Routine? _accrualSound;
    private int _rolls;

    public override void Init(GameManager gm, WindowsManager? wm)
    {
        base.Init(gm, wm);
        SetCoins();
        Net.Event.registerOut(Events.SERVER_ACCOUNT_COINS_CHANGED, this, SetCoinsChanged);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_COINS, this, SetBalance);
    }

    /// <summary>A new balance that no notice explains is shown at once, one whose cause was never shown when all is quiet.</summary>
    public void SetBalance(ulong old, ulong value)
    {
        if (_rolls == 0 && GameManager.account is { } account && !account.incomingValues.Any(static change => change is Account.Coins))
        {
            SetCoins(value);
        }

        ShowLater(() =>
        {
            GameManager.account!.TakeCoins();
            SetCoins();
        });
    }

    public void SetCoins(ulong value)
    {
        if (coinsText is not null)
        {
            coinsText.Value = value.ToString(Format, CultureInfo.CurrentCulture);
        }
    }

    public void SetCoins() => SetCoins(GameManager.account?.coins ?? 0);

    /// <summary>Shows a balance at once.</summary>
    public void SetDirectly(long value) => SetCoins((ulong)Math.Max(0, value));

    /// <summary>Rolls the counter through a change.</summary>
    public void SetCoinsChanged(Account.Coins values, bool isFromRaid)
    {
        var from = (long)values.oldValue;
        var to = Math.Max(0, from + values.amount);
        if (_accrualSound is not { IsRunning: true } && values.amount >= 0)
        {
            _accrualSound = StartRoutine(PlayAccrualSound());
        }

        // A loss is told the moment it happens: left waiting, it would be shown again with the next win.
        if (values.amount < 0)
        {
            GameManager.account?.Take(values);
        }

        _rolls++;
        Tween.Number(Object, from, to, RollSeconds, value => SetCoins((ulong)value)).Ease(Ease.Linear).Delay(RollDelay)
            .OnComplete(() => EndRoll(values, to, isFromRaid));
    }

    public void AddToAhead(bool ahead) => _canvas.SetAhead(ahead);

    /// <summary>Opens the store, when nothing else is going on.</summary>
    public void ClickOnCoinsHUD()
    {
        if (_gm is { turns.MayChoosePage: true } && FUEManager.Instance.FUESettings.GiftPopupIsShowed())
        {
            _wm?.OpenTabByType(WindowsManager.States.Bank, false);
            StorePopup.ReportOpening();
        }
        else
        {
            _gm?.turns.Later(ClickOnCoinsHUD);
        }
    }

    /// <summary>With no further change waiting, the counter ends on the balance itself.</summary>
    private void EndRoll(Account.Coins values, long to, bool isFromRaid)
    {
        _rolls--;
        if (GameManager.account is { } account)
        {
            var waiting = account.GetAllIncomingValuesByType<Account.Coins>();
            var isLast = waiting.Count == 0 || waiting[^1] == values;
            SetCoins(isFromRaid || isLast ? account.coins : (ulong)to);
            if (values.from == EFrom.store)
            {
                account.Take(values);
            }
        }

        _accrualSound?.Stop();
    }

    private static IEnumerator<Wait> PlayAccrualSound()
    {
        for (var note = 0; ; note++)
        {
            AudioController.Instance?.PlayOneShot("coin_accrual_sfx", MathF.Pow(2, Scale[Math.Min(note, Scale.Length - 1)] / 12f));
            yield return Wait.Seconds(SoundPause);
        }
    }
}
