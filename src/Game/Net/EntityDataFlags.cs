namespace Velmora.Game.Net;

/// <summary>Who holds a property, as the server's definitions say it.</summary>
[Flags]
public enum EntityDataFlags : uint
{
    ED_FLAG_UNKOWN = 0,
    ED_FLAG_CELL_PUBLIC = 1,
    ED_FLAG_CELL_PRIVATE = 2,
    ED_FLAG_ALL_CLIENTS = 4,
    ED_FLAG_CELL_PUBLIC_AND_OWN = 8,
    ED_FLAG_OWN_CLIENT = 16,
    ED_FLAG_BASE_AND_CLIENT = 32,
    ED_FLAG_BASE = 64,
    ED_FLAG_OTHER_CLIENTS = 128,
}
