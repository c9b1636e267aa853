/*
 * Fills one card for won coins, spins or potions, taking the amount and picture from the reward
 * panel that creates it. Init picks picture, number format and text key by the element's type and
 * passes them to Show, which writes the text and rolls the number up from zero.
 */
using System.Globalization;

namespace Velmora.Game;

/// <summary>Won coins, spins or potions.</summary>
public sealed class CommonRewardCard : Behaviour
{
    private const float RollSeconds = 0.5f;

    [FromTemplate] private Picture _cardImage = null!;
    [FromTemplate] private Text _cardNameText = null!;
    private GameManager _gameManager = null!;

    public void Init(GameManager gm, TRewardElement element, int count, RewardPanelController panel)
    {
        _gameManager = gm;
        switch (element.type)
        {
            case ERewardElementType.coins:
                Show(panel.SpriteForCoinsReward, count, "n0", "Common.Coins");
                break;
            case ERewardElementType.spins:
                Show(panel.SpriteForSpinsReward, count, "0", "Common.Spin");
                CheckUpdateSpinsCount(count);
                break;
            // A potion id that PotionType does not define matches no case, so the card keeps its
            // template picture and text. A defined id beyond the end of the sprite list gives
            // null, and Show then keeps the template picture.
            case ERewardElementType.helpers_food when Enum.IsDefined((PotionType)element.id1):
                Show(panel.SpritesForFoodReward.ElementAtOrDefault(element.id1), count, "0", PotionTexts.CountedKey(element.id1));
                break;
        }
    }

    /// <summary>On the slot screen the spin counter takes the spins at once.</summary>
    public void CheckUpdateSpinsCount(int count)
    {
        if (_gameManager.windowsManager is { currentState: WindowsManager.States.Slot, slotsWindow: { } slots })
        {
            slots.slotWindowIndicators?.ShowSpinButtonIndicator(count, slots, 0, SlotsWindow.ShowSpins);
        }
    }

    private void Show(Sprite? picture, int count, string format, string key)
    {
        _cardImage.Sprite = picture ?? _cardImage.Sprite;
        // The name is looked up once for the final count, so its counted form stays the same while
        // the number rolls.
        var name = Stage.Texts.Counted(key, count);
        void Write(long value) => _cardNameText.Value = $"+{value.ToString(format, CultureInfo.CurrentCulture)}\n{name}";
        Write(count);
        Tween.Number(Object, 0, count, RollSeconds, Write).Ease(Ease.OutCubic);
    }
}
