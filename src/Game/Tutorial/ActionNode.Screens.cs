namespace Velmora.Game;

/// <summary>The ways of steps to what they are about.</summary>
public abstract partial class ActionNode
{
    /// <summary>Moves the strip to a page, as soon as it may move, and waits until the portal has let go of the view.</summary>
    protected void GoTo(WindowsManager.States page, Action then) => Await(
        () =>
        {
            if (Windows.currentState != page)
            {
                Windows.OpenTabByType(page, ignorePopupOpened: false);
            }

            return Windows.currentState == page && !Windows.CheckMoveNow() && Windows.transitionAnimation is not { IsPlaying: true };
        },
        then,
        $"the page {page}");

    protected static void OpenWindow(WindowTypes type)
    {
        if (Windows.GetWindowByType(type) is { } window)
        {
            Windows.Show(window);
        }
    }

    /// <summary>Gets a popup from the manager: the open one, or a new one that the step may open.</summary>
    protected void GetPopup(PopupTypes type, Action<Popup> then)
    {
        if (NameOf(type) is { } name)
        {
            GetPopup(name, then);
        }
        else
        {
            GiveUp($"{type} is no popup");
        }
    }

    protected void GetPopup(GameUIEnum name, Action<Popup> then)
    {
        Begin(Take());

        IEnumerator<Wait> Take()
        {
            // A press that opens it may still be on its way.
            yield return Wait.NextFrame;
            yield return Wait.NextFrame;
            if (Tutorial.gm.uiManager?.Lend(name, Run) is { } popup)
            {
                then(popup);
            }
            else
            {
                GiveUp($"there is no {name}");
            }
        }
    }

    /// <summary>For what the player has opened. If he has left it since, the step does not wait long: he finds all else locked meanwhile.</summary>
    protected void GetOpenPopup(PopupTypes type, Action<Popup> then)
    {
        const double LongestOpening = 0.3;
        GetPopup(type, popup => Await(() => popup.IsOpen, () => then(popup), $"{type} on the screen", LongestOpening));
    }

    protected void GetBuilding(int index, Action<Building> then)
    {
        Building? building = null;
        Await(() => (building = Windows.villageView?.locationController?.BuildingsArray.ElementAtOrDefault(index)) is not null, () => then(building!), $"building {index}");
    }

    protected void GetPuzzle(Action<LocationPuzzleInteract> then)
    {
        LocationPuzzleInteract? puzzle = null;
        Await(() => (puzzle = Windows.villageView?.locationController?.GetPuzzleInteract()) is not null, () => then(puzzle!), "the piece of the puzzle");
    }

    /// <summary>Waits for a moment of the way to an attack or a raid that the reels have promised.</summary>
    /// <param name="ask">Tells the way what to do when the moment has come.</param>
    /// <param name="isPast">The player is beyond that moment: an answer came late, and nobody waited then.</param>
    protected void AwaitWay(WindowsManager.States page, Action<Action> ask, Func<bool> isPast)
    {
        const double Patience = 4;
        const double LongestWay = 40;
        var left = Tutorial.Clock.Now;
        ask(Finish);
        Await(() => Windows.currentState == page && isPast(), Finish, $"the way to the {page}", LongestWay);
        AwaitPlayer(
            () =>
            {
                var isOnWay = Windows.currentState == page || Windows.slotsWindow?.slotMachine is { isSpinClicked: true } || Core.Instance.IsReconnectToBaseServer();
                left = isOnWay ? Tutorial.Clock.Now : left;
                return Tutorial.Clock.Now > left + Patience;
            },
            () => StartOver($"no way led to the {page}"));
    }

    /// <summary>Two popups have other names in lists of steps; null for what is no popup.</summary>
    private static GameUIEnum? NameOf(PopupTypes type) => type switch
    {
        PopupTypes.InviteFriendsPopup => GameUIEnum.InviteFriendPopup,
        PopupTypes.HelperUnlockedPopup => GameUIEnum.NewHelperPopup,
        _ => Enum.TryParse<GameUIEnum>(type.ToString(), out var name) ? name : null,
    };
}
