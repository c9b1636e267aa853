namespace Velmora.Game;

/// <summary>The video of one placement, from the tap to its end. What happens to other placements' videos passes it by.</summary>
/// <param name="watched">The reward is earned.</param>
/// <param name="closed">The video is over, watched or not.</param>
/// <param name="failed">There was no video to see.</param>
public sealed class VideoOffer(PlacementType placement, Action watched, Action closed, Action failed)
{
    private static ADSController Adverts => Core.Instance.ADSController;

    /// <summary>"+5", as the placement's reward is promised now; null when there is nothing to tell.</summary>
    public string? RewardText => Adverts.placementsManager.GetADSReward(placement) switch
    {
        { spins: > 0 } reward => $"+{reward.spins}",
        { CoinsAmount: not 0 } reward => $"+{EventTexts.Amount(reward.CoinsAmount)}",
        { potion_amount: > 0 } reward => $"+{reward.potion_amount}",
        _ => null,
    };

    public void ShowADS(IAdsSource? source)
    {
        Adverts.placementsManager.SendStartedAdsAnalytics(placement);
        Adverts.placementsManager.SetStartWatchAdsData(placement);
        Subscribe();
        Adverts.ShowVideo(source, (ClickSender)placement, placement.ToString());
    }

    /// <summary>Whoever offered it is gone.</summary>
    public void Forget()
    {
        Unsubscribe();
        UnsubscribeWatchSuccess();
    }

    private void Subscribe()
    {
        // The reward of a video that was closed early is still listened for.
        Forget();
        Adverts.OnWatchVideoSuccess += CallbackWatchVideoSuccess;
        Adverts.OnWatchVideoClosed += CallbackWatchVideoClosed;
        Adverts.OnWatchVideoFailed += CallbackWatchVideoFailed;
    }

    private void Unsubscribe()
    {
        Adverts.OnWatchVideoClosed -= CallbackWatchVideoClosed;
        Adverts.OnWatchVideoFailed -= CallbackWatchVideoFailed;
    }

    private void UnsubscribeWatchSuccess() => Adverts.OnWatchVideoSuccess -= CallbackWatchVideoSuccess;

    private void CallbackWatchVideoSuccess(ClickSender clickSender)
    {
        if (clickSender == (ClickSender)placement)
        {
            UnsubscribeWatchSuccess();
            watched();
        }
    }

    private void CallbackWatchVideoClosed(ClickSender clickSender)
    {
        if (clickSender == (ClickSender)placement)
        {
            Unsubscribe();
            Adverts.placementsManager.SetPlacementShowADSData(placement);
            closed();
        }
    }

    private void CallbackWatchVideoFailed(ClickSender clickSender)
    {
        if (clickSender == (ClickSender)placement)
        {
            Forget();
            failed();
        }
    }
}
