/*
 * Collects the island bonus by a request and its answer. Init subscribes to the server's reward
 * event and fills the view from the stored island state; a click sends the request and starts a
 * timeout. DrawReward accepts the matching answer, clears the stored state and starts the routine
 * that flies the goods and closes the popup. _isCollected records that the answer came,
 * _wasClaimLost that one wait has already run out.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>The location was finished in time: the player collects the bonus.</summary>
public sealed class CompleteIslandEventRewardPopup : Popup
{
    /// <summary>Without an answer for so long the player may ask again; the second time the popup goes, to come back with the next start.</summary>
    private const double LongestWait = 5;

    private HUDManager? _hudManager;
    private Routine? _waitForAnswer;
    private bool _isCollected;
    private bool _wasClaimLost;

    [FromTemplate] private Text islandNameDesc = null!;
    [FromTemplate] private Picture islandIcon = null!;
    [FromTemplate] private CompleteIslandEventRewardElement rewardsList = null!;

    public override void Init()
    {
        _hudManager = gameManager?.hudManager;
        gameManager?.windowsManager?.slotsWindow?.islandBonusButton?.Hide();
        Net.Event.registerOut(Events.SERVER_ACCOUNT_DRAWREWARD, this, DrawReward);
        base.Init();
        if (GameSettings.IslandState is { } state)
        {
            // The stored promise comes first; if it is 0, the reward's own amount is shown, and 0
            // without a reward.
            rewardsList.SetRewards(state.ureward, state.coins > 0 ? state.coins : (long)(state.ureward?.CoinsAmount ?? 0));
            // The state counts worlds and locations from 1, the lookups from 0: world 1, location
            // 3 is asked for as 0 and 2.
            islandNameDesc.Value = Stage.Texts.Format("CompleteIslandBonusPopup.Reward.Desc", "UI", MapPictures.IslandName(state.worldID - 1, state.locID - 1));
            islandIcon.Sprite = MapPictures.Island(state.worldID - 1, state.locID - 1);
        }
    }

    /// <summary>A bonus that the settings no longer know is never answered for, and only the answer leads out of here.</summary>
    public override void Open()
    {
        // Settings that are not there yield null, which also differs from true, so the state is
        // cleared then too.
        if (Core.Instance.localStorage?.user is { } storage && GameManager.gameSettings?.islands.Exists(row => row.id == storage.islandEvent.id) != true)
        {
            storage.islandEvent.Reset();
            storage.SaveAll();
            DestroyPopup();
            return;
        }

        base.Open();
    }

    public void ClickOnCollectButton()
    {
        // A running wait blocks further clicks, so requests are at least five seconds apart.
        if (_isCollected || !IsSeen || _waitForAnswer is { IsRunning: true } || GameSettings.IslandState is not { } state)
        {
            return;
        }

        GameManager.account?.reqIslandEventComplete(true, state.id);
        _waitForAnswer = StartRoutine(WaitForAnswer());
    }

    /// <summary>Whatever the server gives meanwhile arrives here; only the bonus ends the popup.</summary>
    public void DrawReward(TReward reward)
    {
        // Comes before the filter, because stars may arrive with a reward of another type.
        CountStars();
        if (_isCollected || reward.type != SettingRewardType.reward_type_event_island)
        {
            return;
        }

        // Set at once, so that a repeated answer can't fly the goods twice and a timeout still
        // running won't close the popup under them.
        _isCollected = true;
        GameManager.account!.analyticsIslandBonusStatus(IslandBonusStep.RewardReceived, gameManager!.rewardsManager?.GetTimeToIslandBonusEventEnd() ?? 0);
        if (Core.Instance.localStorage?.user is { } storage)
        {
            storage.islandEvent.Reset();
            storage.SaveAll();
        }

        StartRoutine(WaitForOtherReward(reward));
    }

    private IEnumerator<Wait> WaitForAnswer()
    {
        yield return Wait.RealSeconds(LongestWait);
        // The first wait to run out only sets the flag, and the player may click again; the second
        // closes the popup.
        if (_wasClaimLost && !_isCollected)
        {
            Close();
        }

        _wasClaimLost = true;
    }

    private void CountStars()
    {
        if (GameManager.account!.Take<Account.Stars>() is [var first, ..] stars)
        {
            // The first old value plus all gains: 10 with gains of 2 and 3 shows 15.
            _hudManager?.stars?.SetStarsUI(first.oldValue + stars.Sum(value => value.amount));
        }
    }

    private IEnumerator<Wait> WaitForOtherReward(TReward reward)
    {
        // The goods hold back until the turn order allows a reward.
        yield return Wait.Until(() => gameManager!.turns.May(Act.Reward));
        foreach (var element in reward.elements)
        {
            Fly(element);
        }

        // The flights start from this popup's slots, so it stays for three seconds before closing.
        yield return Wait.Seconds(3);
        Close();
    }

    private void Fly(TRewardElement element)
    {
        // Everything but potions goes this way; what isn't coins starts from the spins slot.
        if (element.type != ERewardElementType.helpers_food)
        {
            _hudManager?.SendToCounter(
                element.type, element.amount, Slot(element.type == ERewardElementType.coins ? 0 : 1), new Vector2(1, 0), needToChangeOrder: true);
        }
        else if (_hudManager is { hudAnimations: { } flights } hud)
        {
            hud.ShowMenuButton(true);
            var potion = Core.Instance.resourceManager.PrefabsData?.flyingPotionPrefabs.ElementAtOrDefault(element.id1);
            flights.FlyingPotion(potion, Slot(2), (int)Math.Min(element.amount, int.MaxValue), needShowMenuButtonAhead: true, null);
        }
    }

    private SceneObject Slot(int index) => rewardsList.Rewards[index].Object;
}
