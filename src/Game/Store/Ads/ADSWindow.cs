/*
 * Runs the card pick that ends in a film's reward. Init gives each card its index and this window,
 * OpenWindow clears the screen and plays the cards in, SetReward stores what can be won, and
 * Choose reveals it and schedules the closing. CloseWindow reverses what OpenWindow did to the
 * menu, the HUD input and the slot window, then has the window destroyed.
 */
namespace Velmora.Game;

/// <summary>After a film: a row of cards face down. Whichever the player taps holds the reward.</summary>
public sealed class ADSWindow : Window
{
    private const double SecondsToClose = 3;

    private TReward? _reward;

    [FromTemplate] private List<ADSCard> cards = [];

    [FromTemplate] private ADSCardsAnimation cardsAnimation = null!;

    /// <summary>Says what to do with them.</summary>
    [FromTemplate] private SceneObject _words = null!;

    /// <summary>Where the chosen card shows what it holds.</summary>
    [FromTemplate] public SceneObject stand { get; set; } = null!;

    private WindowsManager Windows => gameManager!.windowsManager!;

    private bool IsOnSlot => Windows.currentState == WindowsManager.States.Slot;

    public override void Init()
    {
        base.Init();
        for (var i = 0; i < cards.Count; i++)
        {
            cards[i].Init(this, i);
        }
    }

    public void SetReward(TReward reward) => _reward = reward;

    public override void OpenWindow()
    {
        Windows.bottomMenu?.ShowBottomMenu(false);
        gameManager!.hudManager?.HideAll();
        Messages.Send(MsgName.HUD_BLOCK_INPUT, true, this);
        if (IsOnSlot)
        {
            Windows.slotsWindow?.CloseWindow();
        }

        base.OpenWindow();
        // Cards are switched off while the animation plays and on again in its callback, together
        // with the words.
        cards.ForEach(card => card.Show(false));
        cardsAnimation.Play(() =>
        {
            cards.ForEach(card => card.Show(true));
            _words.SetActive(true);
        });
    }

    /// <summary>A card was tapped. Only the first counts, and none before there is a reward.</summary>
    public void Choose(ADSCard chosen)
    {
        // A null reward and one with an empty element list both stop here. Of several elements
        // just the first is revealed.
        if (_reward?.elements is not [var first, ..])
        {
            return;
        }

        _words.SetActive(false);
        cards.ForEach(card => card.Leave(card == chosen));
        chosen.Reveal(first);
        // The reveal's own length is added, so the result stays in view for 3 seconds after it.
        After(ADSCard.SecondsToReveal + SecondsToClose, CloseWindow);
    }

    public override void CloseWindow()
    {
        _reward = null;
        base.CloseWindow();
        Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
        Windows.bottomMenu?.ShowBottomMenu(true);
        var hud = gameManager!.hudManager;
        hud?.ShowTop(true);
        if (IsOnSlot)
        {
            Windows.slotsWindow?.OpenWindow();
        }
        else if (Windows.currentState == WindowsManager.States.Village)
        {
            hud?.ShowAll();
        }

        Windows.DestroyWindow<ADSWindow>();
    }
}
