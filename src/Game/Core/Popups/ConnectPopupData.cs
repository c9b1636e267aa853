namespace Velmora.Game;

public sealed class ConnectPopupData : IPopupData
{
    /// <summary>False for what may take as long as it likes, such as a purchase.</summary>
    public bool isNeedCheckTime { get; init; } = true;
}
