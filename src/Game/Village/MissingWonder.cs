namespace Velmora.Game;

/// <summary>Shows the extra upgrade that the location shown by the village still lacks.</summary>
public sealed class MissingWonder : Behaviour
{
    [FromTemplate] public List<Picture> shapes { get; set; } = [];

    protected override void OnCreated()
    {
        var (world, location) = GameManager.account!.ShownLocation;
        var id = GameManager.gameSettings!.worlds[world].location[location].extra_building_id;
        var wonder = Core.Instance.resourceManager.GraphicData?.VBIcons?.All.ElementAtOrDefault(id)?.ExtraBuilding;
        shapes.ForEach(shape => shape.Sprite = wonder);
    }
}
