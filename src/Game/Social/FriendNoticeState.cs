namespace Velmora.Game;

/// <summary>Why an invitation to be friends failed; the other player's name may stand in the text.</summary>
public abstract class FriendNoticeState(string description) : ErrorState
{
    public override void Init(ErrorsPopup shownIn)
    {
        base.Init(shownIn);
        shownIn.warningBlock.Alpha = 1;
        shownIn.professorBlock.Alpha = 0;
        shownIn.description.SetKey(description, shownIn.userName);
        shownIn.buttonText.Key = "ErrorsPopup.Btn.Close";
        shownIn.button.AddListener(() => popup?.Close());
    }
}

/// <summary>The player's own list is full.</summary>
public sealed class FullListCapacityState() : FriendNoticeState("ErrorsPopup.FullListCapacity");

/// <summary>The other player's list is full.</summary>
public sealed class FullFriendsListState() : FriendNoticeState("ErrorsPopup.FullListCapacityFromFriend");

public sealed class DuplicateRequestState() : FriendNoticeState("ErrorsPopup.DuplicateRequest");

/// <summary>They were friends until a short while ago.</summary>
public sealed class LastDeleteTimeState() : FriendNoticeState("ErrorsPopup.ErrorLastDeleteTime");

/// <summary>Nobody has that code.</summary>
public sealed class WrongeCodeState() : FriendNoticeState("ErrorsPopup.WrongCode");
