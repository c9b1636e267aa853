/*
 * Shows one world's puzzle as a full picture with covers over it, and hides the covers of the
 * pieces won. SetData fills the card and, unless a new piece is about to arrive, uncovers and sets
 * the buttons at once. For a coming piece that work is left to StartAnimation, whose routine flies
 * the piece into place. The routine holds the view through HoldForPiece from start to end, and
 * Claim does nothing while the view is animating.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>A world's puzzle: its picture, covered where pieces are missing, and what the whole of it wins.</summary>
public sealed class PuzzleElementTemplate : Behaviour
{
    private const float FlightSeconds = 0.75f;

    private static readonly Vector2 Picture = new(920, 690);
    private static readonly int[] TenPieces = [3, 4, 3];
    /// <summary>
    /// The groups add up to the number of pieces: 4 + 5 + 4 is 13, and 3 + 4 + 3 above is 10. Cut
    /// uses the ten-piece layout for any count other than 13.
    /// </summary>
    private static readonly int[] ThirteenPieces = [4, 5, 4];

    /// <summary>
    /// The index is the piece's number, counted from 0, which is how won pieces find their cover.
    /// </summary>
    private readonly List<JigsawPiece> _covers = [];
    private Account.TWorld _world;
    private PuzzlesAndStatuePacksView _view = null!;

    [FromTemplate] private Text WorldName = null!;
    [FromTemplate] private Text progress = null!;
    [FromTemplate] private Picture progressSlider = null!;
    [FromTemplate] private Picture _worldImage = null!;
    [FromTemplate] private SceneObject _pieces = null!;
    [FromTemplate] private Template _cover = null!;

    /// <summary>A piece that has just been won.</summary>
    [FromTemplate] private Template _newPiece = null!;
    [FromTemplate] private CanvasGroup _rewardPanel = null!;
    [FromTemplate] private Picture _rewardCapsuleImage = null!;
    [FromTemplate] private Text _rewardChestTypeText = null!;
    [FromTemplate] private SceneObject _completeToWinText = null!;
    [FromTemplate] private SceneObject shareButton = null!;
    [FromTemplate] private SceneObject claimButton = null!;
    [FromTemplate] private SceneObject _completeLight = null!;

    public int worldId => _world.id;

    private bool IsFull => _world.puzzles.Count == _world.location_count;

    private bool IsClaimed => _world.flags.HasFlag(WorldsFlags.PuzzleComplete);

    private string Title => MapPictures.WorldName(worldId);

    /// <summary>Gives a piece its outline and its place in a world's picture.</summary>
    public static void Cut(JigsawPiece part, Account.TWorld world, int piece) =>
        part.Cut(Picture, world.location_count == 13 ? ThirteenPieces : TenPieces, piece);

    /// <summary>
    /// Meant for one call on a fresh card: covers are added without clearing, so a second call
    /// would lay another set on top.
    /// </summary>
    public void SetData(Account.TWorld world, PuzzlesAndStatuePacksView view)
    {
        (_world, _view) = (world, view);
        WorldName.Value = Title;
        _worldImage.Sprite = Core.Instance.resourceManager.GraphicData?.PuzzleBackgrounds?.GetBackground(worldId);
        CapsuleLook.Show(GameManager.gameSettings!.worlds[worldId].puzzle_ureward.chestType, _rewardCapsuleImage, _rewardChestTypeText);
        for (var piece = 0; piece < world.location_count; piece++)
        {
            var cover = _cover.Instantiate<JigsawPiece>(_pieces);
            Cut(cover, world, piece);
            // Pieces count from 0 in the data but from 1 for the player.
            cover.Object.GetInChildren<Text>()!.Value = $"{piece + 1}";
            _covers.Add(cover);
        }

        SetPuzzlesByCurrentWorld();
    }

    public void Claim()
    {
        if (_view.IsAnimating)
        {
            return;
        }

        // The flag in _world is not awaited; the lines below switch the panel and buttons straight
        // away, so the claim button is gone after one tap.
        GameManager.account!.reqPuzzleComplete(worldId);
        _rewardPanel.Alpha = 0;
        shareButton.SetActive(true);
        claimButton.SetActive(false);
    }

    public void Share() =>
        SharingManager.Tell(Account.ShareTrigger.PuzzleComplete, "Share.FullPuzzle", Title, $"fullpuzzle/w{worldId + 1}_full_puzzle");

    /// <summary>Shows how the newest piece is put into its place.</summary>
    public void StartAnimation() => StartRoutine(PutNewPiece());

    private void SetPuzzlesByCurrentWorld()
    {
        var won = _world.puzzles.Count;
        // True just for the world the player is shown, and while the view still has a new piece to
        // present.
        var isPieceComing = _view.isNeedAnim && worldId == GameManager.account!.ShownLocation.World;
        progress.Value = $"{won}/{_world.location_count}";
        progressSlider.FillAmount = (float)won / _world.location_count;
        // While a piece is coming, the covers stay and the buttons wait, so the result isn't given
        // away before the flight. The progress above already counts the piece.
        if (!isPieceComing)
        {
            UncoverWon();
            CheckButtons();
        }
    }

    private void UncoverWon()
    {
        foreach (var piece in _world.puzzles)
        {
            // A piece number beyond the covers is skipped instead of throwing.
            _covers.ElementAtOrDefault(piece)?.Object.SetActive(false);
        }
    }

    private void CheckButtons()
    {
        // An unfinished puzzle shows the reward and the text on how to win it, a full one the
        // claim button, and a claimed one the share button alone. The light stays on for both full
        // states.
        _rewardPanel.Alpha = IsFull && IsClaimed ? 0 : 1;
        shareButton.SetActive(IsFull && IsClaimed);
        claimButton.SetActive(IsFull && !IsClaimed);
        _completeToWinText.SetActive(!IsFull);
        _completeLight.SetActive(IsFull);
    }

    private IEnumerator<Wait> PutNewPiece()
    {
        // Marks the view as animating and hides the next button until the matching call at the
        // end.
        _view.HoldForPiece(true);
        AudioController.Instance?.PlayOneShot("puzzle_unlock_sfx");
        var won = (short)GameManager.account!.ShownLocation.Location;
        // Falls back to piece 0 when the shown location's piece is not among those won.
        var piece = _world.puzzles.Contains(won) ? won : 0;
        UncoverWon();
        CheckButtons();

        var cover = _covers[piece].Object;
        // UncoverWon has just hidden this cover too, so it is brought back until the piece lands
        // on it.
        cover.SetActive(true);
        var part = _newPiece.Instantiate<JigsawPiece>(_pieces);
        part.Sprite = _worldImage.Sprite;
        Cut(part, _world, piece);
        // Cut has set the piece's place, which must be read before the next line moves the piece
        // to the middle.
        var (flying, place) = (part.Object, part.Object.LocalPosition);
        flying.LocalPosition = Vector2.Zero;
        flying.LocalRotation = -14;
        Tween.Scale(flying, 2.1f, 0.45f).From(0).Ease(Ease.OutBack);
        Tween.Rotate(flying, 8, 0.45f + 0.45f).Ease(Ease.InOutSine);
        // Matches the 0.45 + 0.45 seconds of the turn above, so the flight starts when the turn
        // ends.
        yield return Wait.Seconds(0.9);
        Tween.MoveLocal(flying, place, FlightSeconds).Ease(Ease.InOutCubic);
        Tween.Rotate(flying, 0, FlightSeconds).Ease(Ease.InOutCubic);
        Tween.Scale(flying, 1, FlightSeconds).Ease(Ease.InBack);
        yield return Wait.Seconds(FlightSeconds);
        cover.SetActive(false);
        AudioController.Instance?.PlayOneShot("crown_finish_sfx");
        Stage.System<Effects>().Play("effects/burst", _pieces, place);
        Stage.System<Effects>().Play("effects/stars", _pieces, place);
        Tween.PunchScale(flying, 0.12f, 0.4f, 5);
        Tween.PunchScale(_pieces.Parent!, 0.012f, 0.3f, 6);
        // Brings the whole show to 3 seconds: 0.9 for the entrance, 0.75 for the flight and 1.35
        // here.
        yield return Wait.Seconds(3 - 0.9 - FlightSeconds);
        // The cover is already hidden, so the picture beneath shows the same piece once this one
        // goes.
        flying.Destroy();
        _view.HoldForPiece(false);
    }
}
