namespace Velmora.Game;

public sealed record SuccessfullSendData(SendType sendType) : IPopupData;
