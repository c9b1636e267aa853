namespace Velmora.Game;

/// <summary>What the banner of a finished sending says.</summary>
public enum SendType
{
    CollectionSend = 0,
    RequesSend = 1,
    TransactionSuccessful = 2,
    NoFriendsToInvite = 3,
}
