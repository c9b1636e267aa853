using System.Numerics;

namespace Velmora.Game;

/// <summary>The player's choice, and what the server says to it.</summary>
public sealed partial class RaidView
{
    /// <summary>Seconds after which the answer is given up. The server pays what it has not answered.</summary>
    private const double LongestWait = 10;

    private Stages _stage;
    private int SelectedID;

    private enum Stages
    {
        None,

        /// <summary>On the way there, or before the bags.</summary>
        Choosing,
        Asking,
        Ending,
    }

    /// <summary>The player has yet to take a bag.</summary>
    public bool IsChoosing => _stage == Stages.Choosing;

    /// <summary>The tapped bag held the most of all.</summary>
    public bool isFullReward { get; private set; }

    public long coinsResult { get; private set; }

    /// <summary>The one guess the player has.</summary>
    public void Choose(RaidInteract bag)
    {
        if (_stage != Stages.Choosing)
        {
            return;
        }

        _stage = Stages.Asking;
        Location!.DeactivateRaidInteracts();
        SelectedID = bag.id;
        Window.HideDescription();

        // The bag answers the finger; what it holds takes the server's answer.
        Tween.PunchScale(bag.Object, new Vector2(0.12f, -0.16f), 0.3f, 10, 0.5f);
        AudioController.Instance?.PlayOneShot("player_plate_sfx");
        foreach (var other in RI.Where(other => other != bag))
        {
            other.Dim(true);
        }

        var target = enemy.user_info;
        var tutorial = FUEManager.Instance;
        if (tutorial.IsPlaying())
        {
            // All bags hold the same then.
            GameManager.account!.reqRaidTimeLordFromDBIDFUE(target.dbid, 0, (ulong)tutorial.FUESettings.raidFUECoinsValue);
        }
        else
        {
            GameManager.account!.reqRaidTimeLordFromDBID(target.dbid, (byte)bag.id, target.coins);
        }

        After(LongestWait, () =>
        {
            if (_stage == Stages.Asking)
            {
                Log.Warning("A raid got no answer; the player goes back to the machine.");
                windowsManager.LeaveStrike();
            }
        });
    }

    /// <param name="values">What each bag held, by its id.</param>
    private void OnRequestLootResult(List<ulong> values, ulong coins)
    {
        if (_stage != Stages.Asking || values.Count == 0)
        {
            return;
        }

        _stage = Stages.Ending;
        bagsAnimationController.Stop();
        var picked = Value(SelectedID);
        coinsResult = (long)coins;
        isFullReward = picked >= (long)values.Max();
        FUEManager.Instance.FUESettings.RaidRewardAmount = coinsResult;
        foreach (var bag in RI)
        {
            bag.IsTakedReward = bag.id == SelectedID;

            // What the player did not get is told for a plain bet; the bet still multiplies what he got.
            bag.SetCoins(bag.IsTakedReward ? picked : Value(bag.id) / MultipliedText.Bet);
        }

        RI.Find(bag => bag.IsTakedReward)?.SetBag(isFull: picked > 0, isShowReward: false);
        StartRoutine(WaitStub(picked > 0, isTold: values.Distinct().Skip(1).Any()));
        GameManager.account!.analyticsPlayersInteract(isRaid: true, coinsResult, StrikeOutcome.Hit);

        long Value(int id) => (long)values.ElementAtOrDefault(id);
    }

    /// <param name="isTold">The other bags open, too. Where all hold the same, as in the tutorial, they have nothing to tell.</param>
    private IEnumerator<Wait> WaitStub(bool isFull, bool isTold)
    {
        using var show = Haste.Watch(this);
        yield return Wait.Seconds(isFull ? 2 : 0.5);
        if (isTold)
        {
            foreach (var bag in RI)
            {
                bag.Dim(false);
                bag.SetBag(bag.coinsAmount > 0, isShowReward: true);
            }
        }

        yield return Wait.Seconds(MultipliedText.Bet > 1 ? 4 : 3);
        Messages.Send(
            MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS,
            isFullReward ? GameUIEnum.RaidBigRewardPopup : GameUIEnum.RaidRegularRewardPopup,
            new AttackRewardData(coinsResult),
            true);
    }

    /// <summary>With a new login the server has paid whatever was left open.</summary>
    private void LeaveAfterCut()
    {
        if (windowsManager.currentState == WindowsManager.States.Raid && _stage != Stages.Ending)
        {
            windowsManager.RaidTransition?.DestroyElements();
            windowsManager.LeaveStrike();
        }
    }
}
