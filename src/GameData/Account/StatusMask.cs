namespace Velmora.GameData;

/// <summary>State of a daily quest.</summary>
[Flags]
public enum StatusMask
{
    None = 0,
    Refresh = 1,
    Claimed = 2,
    Completed = 4,
    AnGetSend = 8,
    AnCompleteSend = 16,
}
