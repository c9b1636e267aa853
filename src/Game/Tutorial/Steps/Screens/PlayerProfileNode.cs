namespace Velmora.Game;

/// <summary>Asks for the player's name and face, unless Facebook has told them.</summary>
public sealed class PlayerProfileNode : PopupTillClosedNode
{
    protected override void Start()
    {
        if (Core.Instance.localStorage is { lastAuthorizeType: AuthorizeType.fb })
        {
            Finish();
        }
        else
        {
            Show(GameUIEnum.PlayerProfilePopup);
        }
    }
}
