namespace Velmora.Game;

/// <summary>The statue that the friends are chosen for.</summary>
public sealed record FriendsStatueSendData(int PackID, int ID) : IPopupData;
