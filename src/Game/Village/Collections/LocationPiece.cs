using System.Numerics;

namespace Velmora.Game;

/// <summary>Shows the piece of the world's puzzle that the location before the player wins.</summary>
public sealed class LocationPiece : Behaviour
{
    [FromTemplate] private JigsawPiece piece = null!;

    protected override void OnCreated()
    {
        var (world, location) = GameManager.account!.ShownLocation;
        piece.Sprite = Core.Instance.resourceManager.GraphicData?.PuzzleBackgrounds?.GetBackground(world);
        PuzzleElementTemplate.Cut(piece, GameManager.account.worlds[world], location);
        piece.Object.LocalPosition = Vector2.Zero;
    }
}
