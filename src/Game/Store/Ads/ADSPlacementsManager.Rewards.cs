using System.Numerics;

namespace Velmora.Game;

/// <summary>From a watched video to its reward, also when the line broke in between.</summary>
public sealed partial class ADSPlacementsManager
{
    private const int FlyingCoins = 5;

    /// <summary>What the video last watched is to bring about when its reward comes.</summary>
    public Action<TReward>? currentRewardAction { get; private set; }

    public void SetRewardAction(Action<TReward> action) => currentRewardAction = action;

    public void OnRewardAction(TReward reward)
    {
        var action = currentRewardAction;
        currentRewardAction = null;
        action?.Invoke(reward);
    }

    /// <summary>Kept on disk, so that a video watched before a crash is paid after it.</summary>
    public void SetStartWatchAdsData(PlacementType placement)
    {
        if (Storage.user is { } user)
        {
            user.adsIsPlayingNow = true;
            user.clickedOnCloseAdsButton = false;
            user.lastShowedPlacement = placement;
        }
    }

    public void SetFinishWatchAdsData()
    {
        if (Storage.user is { } user)
        {
            user.adsIsPlayingNow = false;
            user.clickedOnCloseAdsButton = false;
        }
    }

    /// <summary>Claims the reward of a video that ended while the game was offline; false when there is none.</summary>
    public bool CheckAdsRewardAfterReconnect()
    {
        // One that still plays is settled at its end.
        if (_controller.IsShowing)
        {
            return false;
        }

        if (!ClaimWatchedVideo())
        {
            SetFinishWatchAdsData();
            return false;
        }

        currentRewardAction = ShowBaseRewards;
        _controller.canShowAdsElements = true;
        _controller.UpdateADSData();
        return true;
    }

    /// <summary>Claims the reward of a video that was watched while the server could not hear of it; false when there is none.</summary>
    public bool ClaimWatchedVideo()
    {
        if (Storage.user is not { adsIsPlayingNow: true, clickedOnCloseAdsButton: true } user)
        {
            return false;
        }

        SetFinishWatchAdsData();
        if (user.lastShowedPlacement != PlacementType.travel_back_placement)
        {
            Player?.reqVideoViewCompleted(GetPlacementID(user.lastShowedPlacement), 1);
        }

        return true;
    }

    /// <summary>Closes what offered the last video: its reward comes another way.</summary>
    public void ResetPlacementsAfterReconnect()
    {
        switch (Storage.user?.lastShowedPlacement)
        {
            case PlacementType.location_placement:
                _gameManager?.hudManager?.coinsForAd?.SetCanShow();
                break;
            case PlacementType.travel_back_placement:
                Messages.Send(MsgName.DESTROY_GAME_POPUP, GameUIEnum.BackToOldWorldsPopup);
                break;
            case PlacementType.exit_from_the_shop_placement or PlacementType.out_of_coins_placement:
                Messages.Send(MsgName.DESTROY_GAME_POPUP, GameUIEnum.FreeCoinsPopup);
                break;
            case PlacementType.daily_quest_placement:
                Messages.Send(MsgName.DESTROY_GAME_POPUP, GameUIEnum.DailyQuestPopup);
                break;
        }
    }

    public void SendStartedAdsAnalytics(PlacementType placement)
    {
        var isTravel = placement == PlacementType.travel_back_placement;
        Player?.analyticsAD(placement, isTravel ? AdvertReward.Travel : AdvertReward.NotKnownYet, isTravel ? 1 : 0, AdvertStep.Started);
    }

    /// <param name="reward">Travelling back has none.</param>
    public void SendWatchedAdsAnalytics(PlacementType placement, TReward? reward)
    {
        if (placement == PlacementType.travel_back_placement)
        {
            Player?.analyticsAD(placement, AdvertReward.Travel, 1, AdvertStep.Watched);
        }
        else if (reward?.elements is [var first, ..])
        {
            Player?.analyticsAD(placement, (AdvertReward)first.type, (int)first.amount, AdvertStep.Watched);
        }
    }

    /// <summary>Flies a reward whose offer is no longer on the screen.</summary>
    public void ShowBaseRewards(TReward reward)
    {
        FlyReward(reward, _gameManager?.GetRootForPopups());
        SendWatchedAdsAnalytics(Storage.user?.lastShowedPlacement ?? default, reward);
    }

    /// <summary>Coins and spins fly to their counters.</summary>
    public void FlyReward(TReward reward, SceneObject? from)
    {
        if (from is null || _gameManager?.hudManager?.hudAnimations is not { } flights || reward.elements is not [var first, ..])
        {
            return;
        }

        // Bent to the left, but not off the screen.
        var bend = new Vector2(from.WorldPosition.X < 0 ? 1 : -1, 0);
        var prefabs = Core.Instance.resourceManager.PrefabsData;
        switch (first.type)
        {
            case ERewardElementType.coins:
                flights.FlyingCoin(prefabs?.coinReward, from, FlyingCoins, bend, fromEnergybar: true, needToChangeOrder: false);
                break;
            case ERewardElementType.spins:
                flights.FlyingSpin(prefabs?.spinReward, from, (int)Math.Min(first.amount, int.MaxValue), first.amount, bend, needToChangeOrder: true);
                break;
        }
    }
}
