namespace Velmora.Game;

/// <summary>Rewards won at the machine beside a spin's own. They arrive while the reels still turn.</summary>
public sealed partial class RewardsManager
{
    private readonly Queue<Action> _waiting = [];

    /// <summary>Something that was paid is still to be shown, when the player is back at the machine.</summary>
    public bool IsShowDue => _waiting.Count > 0 || Slots?.tournamentButton is { HasGifts: true };

    /// <summary>Opens what a stretch of the fuel bar, or its end, holds. Several goods, or statues, come out of a capsule.</summary>
    public static void OpenFuelBarReward(TReward reward)
    {
        if (IsOneGood(reward))
        {
            Send(GameUIEnum.SlotFuelBarRewardPopup, new FuelBarRewardData(reward));
        }
        else
        {
            OpenCapsule(new RewardData(reward));
        }
    }

    /// <summary>Shows coins and spins one after another, as soon as the spin is paid out.</summary>
    public void ShowPacksAtRest(TReward reward) => ShowAtRest(() => OpenPacks([reward], product: null));

    /// <summary>One at a time: a popup that is asked for while one of its kind waits would not come.</summary>
    public void ShowAtRest(Action show)
    {
        _waiting.Enqueue(show);
        if (_waiting.Count == 1)
        {
            _gameManager.Start(ShowWaiting());
        }
    }

    private static bool IsOneGood(TReward reward) =>
        reward.elements is [{ type: ERewardElementType.coins or ERewardElementType.spins or ERewardElementType.helpers_food }];

    private void DrawFuelBar(TReward reward)
    {
        if (reward.elements.Count == 0)
        {
            return;
        }

        HoldBackSpins(reward.elements[0]);
        if (Slots?.fuelBar is { isReady: true } bar && IsOneGood(reward))
        {
            bar.SetReward(reward);
        }
        else
        {
            ShowAtRest(() => OpenFuelBarReward(reward));
        }
    }

    private void DrawFuelBarEnd(TReward reward)
    {
        if (!_gameManager.turns.May(Act.Reward))
        {
            return;
        }

        HoldBackSpins(reward.elements.Find(element => element.type == ERewardElementType.spins));
        ShowAtRest(() =>
        {
            if (Slots?.rewardsController is { } controller)
            {
                controller.ShowFuelBarEndReward(reward);
            }
            else
            {
                OpenFuelBarReward(reward);
            }
        });
    }

    private IEnumerator<Wait> ShowWaiting()
    {
        while (_waiting.TryPeek(out var show))
        {
            // A popup may have been asked for just now.
            yield return Wait.Seconds(0.1);
            yield return Wait.Until(() => _gameManager.turns.MayReward());
            show();

            // The popup is there when its message has arrived; until then auto-spin must not start anew.
            using (_gameManager.turns.Hold(Act.Spin, _gameManager))
            {
                yield return Wait.Seconds(0.1);
            }

            _waiting.Dequeue();
        }
    }
}
