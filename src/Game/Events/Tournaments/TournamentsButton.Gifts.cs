using System.Numerics;

namespace Velmora.Game;

/// <summary>Boxes that the player has reached fly out of the track and open one after another.</summary>
public sealed partial class TournamentsButton
{
    /// <summary>Symbols that never arrive, as when the page changed under them, must not hold up what they have won.</summary>
    private const double LongestFlight = 5;

    /// <summary>Of the flight, in world units.</summary>
    private static readonly Vector2 Lean = new(-500, 0);

    private readonly List<RewardWithIndexes> rewards = [];

    /// <summary>The number of the gift queued last.</summary>
    private int stub = -1;

    /// <summary>A gift waits for the track to fill.</summary>
    private bool _needShowGiftReward;

    /// <summary>The queued gifts are being opened.</summary>
    private bool _isGiving;

    [FromTemplate] private SceneObject _rootForFinishGiftAnim = null!;
    [FromTemplate] private List<Template> _flyingGiftPrefabs = [];

    /// <summary>Gifts are still to be opened.</summary>
    public bool HasGifts => rewards.Count > 0;

    private bool IsQuiet =>
        _gameManager.turns.MayReward(this) && _windowsManager!.slotsWindow!.spinButton is { buttonIsPressed: false };

    /// <summary>Or on a strike, which leads back there.</summary>
    private bool IsAtMachine => _windowsManager!.currentState is WindowsManager.States.Slot or WindowsManager.States.Attack or WindowsManager.States.Raid;

    /// <summary>What a reached box holds: it opens when the symbols that reached it have arrived.</summary>
    public void SetGiftReward(TReward reward)
    {
        rewards.Add(new RewardWithIndexes(reward, ++stub));
        if (!_isGiving)
        {
            _needShowGiftReward = true;
            StartRoutine(ShowAnyway());
        }

        _gameManager.SetBlockInteract(_isGiving || IsAtMachine, this);
    }

    protected override void OnDestroyed()
    {
        if (rewards.Count == 0)
        {
            return;
        }

        if (GameManager.account is not null)
        {
            rewards.ForEach(left => _gameManager.rewardsManager?.ShowPacksAtRest(left.reward));
        }

        // The popup of the gift before may still be open, and asks for the next when it closes.
        rewards.Clear();
    }

    private IEnumerator<Wait> ShowAnyway()
    {
        yield return Wait.Until(IsFree);
        yield return Wait.Seconds(LongestFlight);
        yield return Wait.Until(IsFree);
        if (_needShowGiftReward && _showing is not { IsRunning: true })
        {
            _needShowGiftReward = false;
            Get();
        }
    }

    /// <summary>The game stands still while a gift waits. Only on another page it does not: the player must be able to go back to the machine.</summary>
    private bool IsFree()
    {
        if (_needShowGiftReward && _gameManager.turns.IsHeld(Act.Play, this) != IsAtMachine)
        {
            _gameManager.SetBlockInteract(IsAtMachine, this);
        }

        return IsQuiet;
    }

    private void Get()
    {
        _isGiving = true;
        _gameManager.SetBlockInteract(true, this);
        StartRoutine(ShowGiftFlyingAnimation(OpenGift));
    }

    private void OpenGift()
    {
        var (reward, index) = rewards[0];
        rewards.RemoveAt(0);
        _gameManager.SetBlockInteract(rewards.Count > 0, this);

        // At once: no spin may slip in between.
        Messages.SendImmidiatly(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.GiftRewardPopup, new GiftRewardData(reward, index, GoOn, isTournament: true), true);
        HideTrack(() =>
        {
            if (GameManager.account?.isFueCompleted(Account.GiftOutOfSpins) == true)
            {
                UpdateData();
            }
        });
    }

    /// <summary>The gift's popup was closed.</summary>
    private void GoOn()
    {
        if (rewards.Count > 0)
        {
            Get();
            return;
        }

        stub = -1;
        _isGiving = false;
    }

    private IEnumerator<Wait> ShowGiftFlyingAnimation(Action onComplete)
    {
        var reached = GameManager.gameSettings!.GetClaimedBoxesCount(GameManager.account!.tournamentSymbols);
        var box = boxes[GetCurrentTransformGiftIndex(reached)].Object;
        var kind = rewards[0].index < _flyingGiftPrefabs.Count ? rewards[0].index : 0;
        var gift = _flyingGiftPrefabs[kind].Instantiate(box);
        gift.GetInChildren<Picture>()!.Sprite = box.Get<Picture>()!.Sprite;
        gift.LocalScale = new Vector2(0.42f);
        gift.SetParent(_rootForFinishGiftAnim);
        return GiftFlight.Run(gift, new Arc(gift.WorldPosition, _rootForFinishGiftAnim.WorldPosition, Lean), GetCurrentGiftScale(reached), onComplete);
    }

    private static int GetCurrentTransformGiftIndex(int reached) => reached % 2 == 0 ? 1 : 0;

    /// <summary>The gifts' pictures differ in size; this makes them as large as the opening one.</summary>
    private static float GetCurrentGiftScale(int reached) => (reached > 4 ? reached - 4 : reached) switch
    {
        2 => 2.3f,
        3 => 2.15f,
        4 => 1.8f,
        _ => 2.55f,
    };

    private sealed record RewardWithIndexes(TReward reward, int index);
}
