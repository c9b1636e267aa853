/*
 * Shows one statue in detail and offers what can be done with it. SetData fills the panel from a
 * CollectionCard, decides whether the statue can travel and opens the panel; Ask, Share and Send
 * then work on the statue it stored. They only send messages, which leave the sharing and the
 * choice of friends to others. Hide and HideWithAnim stop input at once and differ in the
 * animation they trigger.
 */
using SkiaSharp;

namespace Velmora.Game;

/// <summary>A statue in full: asked of friends while it is missing, shown around or given away once it is owned.</summary>
public sealed class StatueInfoPanel : Behaviour
{
    [FromTemplate] private CanvasGroup group = null!;
    [FromTemplate] private Animator _animator = null!;
    [FromTemplate] private Picture icon = null!;
    [FromTemplate] private Picture _outline = null!;
    [FromTemplate] private Text CardName = null!;
    [FromTemplate] private Text _packName = null!;
    [FromTemplate] private Text _cardTypeText = null!;

    /// <summary>Light behind a statue that can travel.</summary>
    [FromTemplate] private SceneObject _unlockShadow = null!;

    /// <summary>Greyed out when the statue cannot travel.</summary>
    [FromTemplate] private Button _travelButton = null!;
    [FromTemplate] private Picture _travelButtonFace = null!;
    [FromTemplate] private SceneObject CantSendText = null!;

    private SceneObject? counter;
    private Text? amount;

    public int PackID { get; private set; }

    public int ID { get; private set; }

    private static string Pictures => $"{Core.Instance.environmentSettings.GetBundlesURL()}/fbpicture/statues";

    /// <summary>
    /// Built from the icon's current sprite, so SetData must have run. With PackID 3 and a sprite
    /// named "a/b" it ends in "/set3/b.png", as only the part after the last slash is kept.
    /// </summary>
    private string Picture => $"{Pictures}/set{PackID}/{icon.Sprite?.Name.Split('/')[^1]}.png";

    public void SetData(CollectionCard card)
    {
        (PackID, ID) = (card.packId, card.id);
        var isOwned = card.cardsAmount > 0;
        CardName.Value = card.cardName;
        _packName.Value = CollectionsData.NameOfPack(PackID);
        // The text keys begin the type with a capital: a type named "gold" would give
        // "StatueType.Gold".
        _cardTypeText.SetKey($"UI/CollectionsWindow.StatueType.{char.ToUpperInvariant($"{card.cardType}"[0])}{$"{card.cardType}"[1..]}");
        _outline.Sprite = card.Frame;
        icon.Sprite = card.Look;
        icon.Color = isOwned ? SKColors.White : new SKColor(229, 212, 209);
        icon.Grayscale = !isOwned;
        counter?.SetActive(isOwned);
        if (amount is not null)
        {
            amount.Value = $"{card.cardsAmount}";
        }

        // A missing one can be asked for, an owned one sent while one is left over.
        var canTravel = card.isGiftable && (!isOwned || card.cardsAmount > 1);
        _unlockShadow.SetActive(canTravel);
        // The button can be visible and still refuse. A giftable statue gives a working button at
        // 0 or 2 copies and a grey one at 1; one that is not giftable gives a grey button while
        // missing and none once owned.
        _travelButton.Object.SetActive(!isOwned || card.isGiftable);
        _travelButton.Interactable = canTravel;
        _travelButtonFace.Grayscale = !canTravel;
        CantSendText.SetActive(!card.isGiftable);
        Show();
    }

    /// <summary>At once.</summary>
    public void Hide()
    {
        // Input goes first, so that no button reacts while the panel is on its way out.
        group.TakesInput = false;
        _animator.SetTrigger("idle_trigger");
    }

    public void HideWithAnim()
    {
        group.TakesInput = false;
        _animator.SetTrigger("close_trigger");
    }

    public void ClickOnCloseButton() => HideWithAnim();

    public void Ask()
    {
        Messages.Send(
            MsgName.SOCIAL_SHARE,
            Stage.Texts.Get("Share.AskStatue.Title", "Sharing"),
            Stage.Texts.Format("Share.AskStatue.Description", "Sharing", CardName.Value, _packName.Value),
            Picture);
        var account = GameManager.account!;
        // The daily quest and the report follow from having asked; no outcome of the share is
        // awaited here.
        account.CompleteDailyQuest(QuestType.daily_quest_type_statue_ask);
        account.analyticsGifts(Account.GiftType.Statue_Request, PackID, ID, request: true);
    }

    public void Share() => Messages.Send(
        MsgName.SOCIAL_SHARE,
        Stage.Texts.Format("Share.ReceiveStatue.Title", "Sharing", CardName.Value),
        Stage.Texts.Get("Share.ReceiveStatue.Description", "Sharing"),
        Picture);

    /// <summary>To the choice of friends.</summary>
    public void Send() => Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.FriendsStatueSendPopup, new FriendsStatueSendData(PackID, ID), false);

    private void Show()
    {
        group.TakesInput = true;
        // An idle trigger left over from Hide could otherwise send the panel back to idle just
        // after it opens.
        _animator.ResetTrigger("idle_trigger");
        _animator.SetTrigger("open_trigger");
    }
}
