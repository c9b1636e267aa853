/*
 * Celebrates a finished location, a piece of a puzzle or a whole puzzle, as chosen by
 * currentState. SetData has to come before Open, which picks the picture, title and name from that
 * state and, for a location, puts the finished village into view. Next then leads on by the same
 * state: to the reward, the map or the next place. Share uses the state once more to choose its
 * picture and text.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Something is finished: a location in full view, a piece of the world's puzzle, or the whole puzzle.</summary>
public sealed class CompletePopup : Popup, IBotPlayed
{
    private TReward? _reward;

    /// <summary>The village is made here.</summary>
    [FromTemplate] private SceneObject location = null!;

    [FromTemplate] private SceneObject puzzle = null!;
    [FromTemplate] private SceneObject _piece = null!;
    [FromTemplate] private SceneObject _whole = null!;
    [FromTemplate] private Picture _worldPicture = null!;
    [FromTemplate] private Text _locationNameText = null!;
    [FromTemplate] private Text _title = null!;
    [FromTemplate] private ProfessorAnimationsController _professorAnimationsController = null!;

    public CompleteState currentState { get; private set; }

    /// <summary>Only the location being built can be finished.</summary>
    private (int World, int Location) Place => currentState == CompleteState.LOCATION
        ? (GameManager.account!.currentWorldId, GameManager.account.currentLocationId)
        : GameManager.account!.ShownLocation;

    private string WorldName => MapPictures.WorldName(Place.World);

    private string PlaceName => MapPictures.IslandName(Place.World, Place.Location);

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        // Other data leaves the state as it was; at first that is LOCATION, the enum's 0, without
        // a reward.
        if (data is CompletePopupData given)
        {
            (currentState, _reward) = (given.currentState, given.reward);
        }
    }

    public override void Open()
    {
        var isLocation = currentState == CompleteState.LOCATION;
        location.SetActive(isLocation);
        puzzle.SetActive(!isLocation);
        _piece.SetActive(currentState == CompleteState.PUZZLE_PIECE);
        _whole.SetActive(currentState == CompleteState.PUZZLE_FULL);
        _worldPicture.Sprite = Core.Instance.resourceManager.GraphicData?.PuzzleBackgrounds?.GetBackground(Place.World);
        _title.Key = currentState switch
        {
            CompleteState.PUZZLE_PIECE => "UI/CompletePopup.PuzzlePiece",
            CompleteState.PUZZLE_FULL => "UI/CompletePopup.PuzzleFull",
            _ => "UI/CompletePopup.Location",
        };
        // The whole puzzle belongs to a world, so it bears the world's name; a location or a piece
        // bears the island's.
        _locationNameText.Value = (currentState == CompleteState.PUZZLE_FULL ? WorldName : PlaceName).ToUpper(CultureInfo.CurrentCulture);
        if (isLocation)
        {
            ShowVillage();
            if (GameManager.account!.level == 0)
            {
                FUEManager.Instance.FUESettings.SendFUEAnalytics(4900, "island_complete");
            }
        }

        AudioController.Instance?.PlayOneShot("popup_rewards_sfx");
        AudioController.Instance?.PlayOneShot("applause_sfx");
        gameManager!.hudManager?.HideAll();
        gameManager.hudManager?.HideTravelButton();
        gameManager.windowsManager?.bottomMenu?.ShowBottomMenu(false);
        base.Open();
        _professorAnimationsController.PlayRewardGettingAnimation();
    }

    /// <summary>To the location's reward; from a piece of the puzzle on to the next place.</summary>
    public void Next()
    {
        // Keeps a tap after closing from opening the reward or travelling a second time.
        if (!IsOpen)
        {
            return;
        }

        // Cuts off the sounds that Open started, in case they are still playing.
        AudioController.Instance?.StopOneShotAudio();
        if (currentState == CompleteState.LOCATION)
        {
            // Without a reward no further popup is asked for, and this one just closes.
            if (_reward is { } reward)
            {
                Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.RewardPopup, new RewardData(reward), false);
            }
        }
        else if (GameManager.account is { viewWorldId: >= 0 })
        {
            // With a viewWorldId of 0 or more, the state in which UpgradeBuilding refuses ordinary
            // upgrades, the player goes to the map and no next location is requested.
            gameManager!.windowsManager!.OpenWindow<MapWindow>(autoOpen: false);
        }
        else
        {
            gameManager!.TravelOn();
        }

        Close();
    }

    public void BotAction() => Next();

    public override void Close()
    {
        gameManager!.hudManager?.coins?.SetCoins();
        // Open has hidden the bottom menu, so leaving without this Close would keep it hidden.
        gameManager.windowsManager?.bottomMenu?.ShowBottomMenu(true);
        base.Close();
    }

    public void Share()
    {
        // Ids count from 0 and picture names from 1: world 0, location 2 gives
        // "locations/w1_l3_share".
        var (world, place) = (Place.World + 1, Place.Location + 1);
        // Picture, text, subject and trigger are chosen together so that they match; a single
        // piece has no name to put into its text, hence the empty subject.
        var (picture, text, about, trigger) = currentState switch
        {
            CompleteState.PUZZLE_FULL => ($"fullpuzzle/w{world}_full_puzzle", "Share.FullPuzzle", WorldName, Account.ShareTrigger.PuzzleComplete),
            CompleteState.PUZZLE_PIECE => ($"puzzles/w{world}_puzzle_{place}", "Share.ReceiveSinglePuzzlePiece", "", Account.ShareTrigger.UpgradeExtra),
            _ => ($"locations/w{world}_l{place}_share", "Share.6FBPostDetails", PlaceName, Account.ShareTrigger.UpgradeLocation),
        };
        SharingManager.Tell(trigger, text, about, picture);
    }

    private void ShowVillage()
    {
        // Without a prefab for this place the frame stays empty, and the rest of the popup still
        // works.
        if (Core.Instance.resourceManager.PrefabsData?.GetLocation(Place.World, Place.Location, isMyLocation: false) is { } village)
        {
            // The village takes its pose from the frame rather than keeping its own place in the
            // world; it is then shown with its buildings at the top level.
            village.Object.SetParent(location, keepWorldPose: false);
            village.ShowFinished(MyLocation.TopLevel);
            village.MakeRoomAbove();
        }
    }
}
