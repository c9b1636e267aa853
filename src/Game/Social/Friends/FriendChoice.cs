/*
 * Draws one player's row for a FriendChoicePopup and passes a tap back to it. The row keeps no
 * tick of its own: Toggle changes the popup's list, and the popup then calls SetData with the new
 * state.
 */
namespace Velmora.Game;

/// <summary>A player who can be ticked.</summary>
public sealed class FriendChoice : Behaviour
{
    private FriendChoicePopup _popup = null!;
    private ulong bdId;

    [FromTemplate] private PlayerCard _player = null!;
    [FromTemplate] private SceneObject _check = null!;
    [FromTemplate] private Button _button = null!;
    [FromTemplate] private Picture _plate = null!;
    [FromTemplate] private Sprite _free = null!;
    [FromTemplate] private Sprite _taken = null!;

    /// <summary>What the player has of what he may have.</summary>
    [FromTemplate] private Text cardsAmountPerTime = null!;

    /// <param name="isFree">He can be ticked.</param>
    public void SetData(ulong player, FriendChoicePopup popup, bool isChosen, bool isFree, string amount)
    {
        // The card is drawn anew only when the row changes hands, not at each tick.
        if (bdId != player)
        {
            _player.Show(player);
        }

        (bdId, _popup) = (player, popup);
        _check.SetActive(isChosen);
        // A ticked player stays clickable even when no longer free, or he could not be unticked.
        _button.Interactable = isChosen || isFree;
        _plate.Sprite = _button.Interactable ? _free : _taken;
        cardsAmountPerTime.Value = amount;
    }

    public void Toggle() => _popup.Toggle(bdId);
}
