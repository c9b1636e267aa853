using System.Globalization;

namespace Velmora.Game;

/// <summary>A location is finished: the village in full, and the way to its reward.</summary>
public sealed class CompletePopup : Popup
{
    private TReward? _reward;

    [FromTemplate] private SceneObject location = null!;
    [FromTemplate] private Text _locationNameText = null!;
    [FromTemplate] private ProfessorAnimationsController _professorAnimationsController = null!;

    public CompleteState currentState { get; private set; }

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        if (data is CompletePopupData given)
        {
            (currentState, _reward) = (given.currentState, given.reward);
        }
    }

    public override void Open()
    {
        AudioController.Instance?.PlayOneShot("popup_rewards_sfx");
        AudioController.Instance?.PlayOneShot("applause_sfx");
        gameManager?.hudManager?.HideAll();
        ShowVillage();
        base.Open();
        _professorAnimationsController.PlayRewardGettingAnimation();
    }

    /// <summary>To the reward.</summary>
    public void Next()
    {
        if (!IsOpen)
        {
            return;
        }

        AudioController.Instance?.StopOneShotAudio();
        if (_reward is { } reward)
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.RewardPopup, new RewardData(reward), false);
        }

        Close();
    }

    private void ShowVillage()
    {
        if (GameManager.account is not { } account)
        {
            return;
        }

        var (world, place) = (account.currentWorldId, account.currentLocationId);
        _locationNameText.Value = Stage.Texts.Get(string.Create(CultureInfo.InvariantCulture, $"W{world + 1}L{place + 1}.Name"))
            .ToUpper(CultureInfo.CurrentCulture);
        if (Core.Instance.resourceManager.PrefabsData?.GetLocation(world, place, isMyLocation: false) is { } village)
        {
            village.Object.SetParent(location, keepWorldPose: false);
            village.ShowFinished(account.GetCurrentBuildingsLevelCount());
        }
    }
}
