namespace Velmora.Game.Net;

public partial class EntityNetApp
{
    private readonly List<Entity> _controlledEntities = [];
    private readonly Dictionary<uint, Dictionary<string, string>> _spacedatas = [];
    private float _updatePlayerToServerPeroid = 100;
    private long _lastUpdateToServerTime;
    public uint spaceID;
    public string spaceResPath = "";
    public bool isLoadedGeometry;

    private void LoseControl(Entity entity)
    {
    }

    private void updatePlayerToServer(long now)
    {
    }
}
