namespace Velmora.Game;

/// <param name="isPacked">A present that leaves later.</param>
public sealed record SuccessfullSendData(SendType sendType, bool isPacked = false) : IPopupData
{
    /// <summary>Says that presents are sent, or when they will be.</summary>
    public static void SayPresents(IEnumerable<ulong> friends) => Messages.Send(
        MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS,
        GameUIEnum.SuccessfulSendPopup,
        new SuccessfullSendData(SendType.CollectionSend, friends.Any(FriendElement.GetsItLater)),
        true);
}
