/*
 * Offers the way on from the location being built or back from a visited one, told apart by the
 * sign of the account's viewWorldId. Show picks the matching picture, and OnTravel acts on the
 * same sign. Both need an account to be present.
 */
namespace Velmora.Game;

/// <summary>Leads on from a finished location, or back from a visited one.</summary>
public sealed class TravelButtonHUD : HUDElement
{
    /// <summary>Shown at the location being built.</summary>
    [FromTemplate] public SceneObject onward { get; set; } = null!;

    /// <summary>Shown at a visited one.</summary>
    [FromTemplate] public SceneObject back { get; set; } = null!;

    public override void Init(GameManager gm, WindowsManager? wm)
    {
        base.Init(gm, wm);
        Hide();
    }

    public override void Show()
    {
        var account = GameManager.account!;
        // With a world reward held and all locations complete there is nowhere onward to offer, so
        // a request to show hides the button instead.
        if (account is { viewWorldId: < 0, HasWorldReward: true } && _gm!.rewardsManager is { isCompleteAllLocations: true })
        {
            Hide();
            return;
        }

        onward.SetActive(account.viewWorldId < 0);
        back.SetActive(account.viewWorldId >= 0);
        base.Show();
    }

    public void OnTravel()
    {
        if (!_gm!.turns.MayMove())
        {
            return;
        }

        var account = GameManager.account!;
        if (account.viewWorldId < 0)
        {
            _gm.TravelOn();
        }
        else if (account.IsPuzzleComplete(account.viewWorldId, account.viewLocationId))
        {
            // The pair of -1 ends the visit: a negative viewWorldId is what Show and OnTravel
            // treat as the player's own location.
            account.reqChangeViewWorld(-1, -1);
        }
        else
        {
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.WaitPopup, false);
        }

        Hide();
    }
}
