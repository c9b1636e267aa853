using SkiaSharp;

namespace Velmora.Game;

/// <summary>The list of the worlds' puzzles.</summary>
public sealed partial class PuzzlesAndStatuePacksView
{
    /// <summary>From one puzzle to the next.</summary>
    private const float CardStep = 1166;

    private readonly List<PuzzleElementTemplate> puzzlesElements = [];

    [FromTemplate] private Template puzzleTemplate = null!;
    [FromTemplate] private SceneObject puzzlesRoot = null!;
    [FromTemplate] private ScrollView puzzlesScrollRect = null!;

    private static int ShownWorld => GameManager.account!.ShownLocation.World;

    public static Account.TWorld GetWorld() => GameManager.account!.worlds.Find(world => world.id == ShownWorld);

    public void SetPuzzlesTemplate()
    {
        IsAnimating = false;
        Clear(puzzlesElements);
        foreach (var world in GameManager.account?.worlds ?? [])
        {
            var card = puzzleTemplate.Instantiate<PuzzleElementTemplate>(puzzlesRoot);
            puzzlesElements.Add(card);
            card.SetData(world, this);
        }

        // Room below the last one, so that it too can stand at the top.
        puzzlesRoot.Get<Column>()!.Padding = new SKRect(0, 0, 0, Math.Max(0, puzzlesScrollRect.Object.Size.Y - CardStep));
        if (isNeedAnim)
        {
            puzzlesElements.Find(card => card.worldId == ShownWorld)?.StartAnimation();
        }
    }

    public void CenterOnActivePuzzle() => ScrollTo(puzzlesScrollRect, GetCurrentPuzzleScrollPosition(ShownWorld, GameManager.account!.worlds.Count));

    /// <returns>1 at the top of the list, 0 at its end.</returns>
    public static float GetCurrentPuzzleScrollPosition(int world, int worlds) =>
        world <= 0 ? 1 : 1 - ((world * 1145f) - 145) / ((worlds - 1) * CardStep);

    /// <summary>Back in the village the new piece is celebrated.</summary>
    public void OpenCompletePopup()
    {
        var world = GetWorld();
        _collectionsWindow.gameManager!.windowsManager!.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: true);
        var state = world.puzzles.Count == world.location_count ? CompleteState.PUZZLE_FULL : CompleteState.PUZZLE_PIECE;
        Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.CompletePopup, new CompletePopupData(state, null), false);
    }

    /// <summary>The new piece's flight begins and ends.</summary>
    public void HoldForPiece(bool isHeld)
    {
        IsAnimating = isHeld;
        if (isHeld)
        {
            _collectionsWindow.ShowNextButton(false);
        }
        else if (!FUEManager.Instance.IsPlaying())
        {
            puzzlesScrollRect.Enabled = true;
            _collectionsWindow.ShowNextButton(isNeedAnim);
        }
    }

    /// <summary>The list follows the strip's move; a new piece then keeps it where it is.</summary>
    private void CenterWhenStill()
    {
        if (!isNeedAnim)
        {
            CenterOnActivePuzzle();
        }
        else if (!puzzlesScrollRect.Enabled)
        {
            StartRoutine(CenterNextFrame());
        }

        IEnumerator<Wait> CenterNextFrame()
        {
            yield return Wait.NextFrame;
            puzzlesScrollRect.Enabled = false;
            CenterOnActivePuzzle();
        }
    }
}
