/*
 * Runs one face-down card from the tap to the flight of its reward. Init ties it to its window and
 * place and must precede whatever reads _window: a tap, Reveal and Hud. A tap only goes to the
 * window's Choose; Leave stops further taps and plays the matching trigger. Reveal waits, has Fill
 * write the front, turns the card, and calls Fly once the turn is complete. Statue and IsNew serve
 * both Fill and Fly, so picture, mark and crowns follow the same lookups.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>A card of the <see cref="ADSWindow"/>.</summary>
public sealed class ADSCard : Behaviour
{
    public const double SecondsToReveal = 1.6;

    /// <summary>
    /// Caps the pieces drawn, not the reward: 3 spins fly as 3 pieces, 50 as 5, while FlyingSpin is
    /// still told the full 50.
    /// </summary>
    private const int MostFlying = 5;
    private const float RevealedScale = 1.8f;
    private const float TurnSeconds = 0.2f;

    private ADSWindow _window = null!;

    [FromTemplate] private Button button = null!;

    [FromTemplate] private CanvasGroup group = null!;

    /// <summary>Plays "onClick Trigger" when it is chosen and "destroy Trigger" when another one is.</summary>
    [FromTemplate] private Animator animator = null!;

    [FromTemplate] private SceneObject back = null!;

    [FromTemplate] private SceneObject front = null!;

    [FromTemplate] private Picture icon = null!;

    [FromTemplate] private Text rewardName = null!;

    /// <summary>Marks a statue that the player did not have.</summary>
    [FromTemplate] private SceneObject newMark = null!;

    [FromTemplate] private Sprite coins = null!;

    [FromTemplate] private Sprite spins = null!;

    /// <summary>By the potion's kind.</summary>
    [FromTemplate] private List<Sprite> potions = [];

    [FromTemplate] private Template crown = null!;

    public int index { get; private set; }

    private HUDManager? Hud => _window.gameManager?.hudManager;

    public void Init(ADSWindow window, int place)
    {
        (_window, index) = (window, place);
        button.AddListener(OpenCard);
    }

    public void Show(bool isShown)
    {
        group.Show(isShown);
    }

    public void OpenCard() => _window.Choose(this);

    /// <summary>A card was chosen: this one or another.</summary>
    public void Leave(bool isChosen)
    {
        button.RemoveAllListeners();
        animator.SetTrigger(isChosen ? "onClick Trigger" : "destroy Trigger");
    }

    /// <summary>Turns over in the middle of the window; the reward flies to its counter.</summary>
    public void Reveal(TRewardElement reward) => After(SecondsToReveal, () =>
    {
        Fill(reward);
        // Switched off before position, rotation and scale are set by hand, so that the animator
        // has no more say in them.
        animator.Enabled = false;
        back.SetActive(false);
        front.SetActive(true);
        Object.SetAsLastSibling();
        Object.WorldPosition = _window.stand.WorldPosition;
        Object.LocalRotation = 0;
        // Starts with no width and full height, so widening to 1.8 looks like the second half of a
        // turn.
        Object.LocalScale = new Vector2(0, RevealedScale);
        Tween.Scale(Object, RevealedScale, TurnSeconds).Ease(Ease.OutBack).OnComplete(() =>
        {
            Tween.PunchScale(icon.Object, 0.2f, 0.4f, 2);
            Tween.PunchScale(rewardName.Object, 0.15f, 0.4f, 2);
            // Runs about 1.8 seconds after Reveal was called (1.6 + 0.2), so the pieces start from
            // an icon that the turn no longer stretches.
            Fly(reward);
        });
        Tween.Fade(group, 1, TurnSeconds).From(0);
        AudioController.Instance?.PlayOneShot("card_reveal_sfx");
    });

    private void Fill(TRewardElement reward)
    {
        switch (reward.type)
        {
            case ERewardElementType.coins:
                Write(coins, reward.amount, "Common.Coins");
                break;
            case ERewardElementType.spins:
                Write(spins, reward.amount, "Common.Spin");
                break;
            // The range check guards the index below: with three potions, id1 = 3 matches no case,
            // and the card keeps the picture and text it had.
            case ERewardElementType.helpers_food when reward.id1 >= 0 && reward.id1 < potions.Count:
                Write(potions[reward.id1], reward.amount, PotionTexts.CountedKey(reward.id1));
                break;
            case ERewardElementType.collections_card when Statue(reward) is { } statue:
                icon.Sprite = statue.cardSprite;
                rewardName.Value = Stage.Texts.Get(statue.CardName, "Collections");
                newMark.SetActive(IsNew(reward));
                break;
        }
    }

    private void Write(Sprite picture, long amount, string key)
    {
        icon.Sprite = picture;
        // "n0" groups the digits by the player's culture and drops decimals: 12500 becomes
        // "+12,500" in US English. The amount also picks the form of the noun.
        rewardName.Value = $"+{amount.ToString("n0", CultureInfo.CurrentCulture)} {Stage.Texts.Counted(key, amount)}";
    }

    private void Fly(TRewardElement reward)
    {
        if (Hud is not { hudAnimations: { } flights } hud || Core.Instance.resourceManager.PrefabsData is not { } prefabs)
        {
            return;
        }

        // The minimum is taken before the cast, so an amount beyond the range of int still gives 5
        // instead of wrapping.
        var (pieces, left) = ((int)Math.Min(reward.amount, MostFlying), new Vector2(-1, 0));
        switch (reward.type)
        {
            case ERewardElementType.coins:
                hud.ShowCoins(true);
                flights.FlyingCoin(prefabs.coinReward, icon.Object, pieces, left, fromEnergybar: true, needToChangeOrder: false);
                break;
            case ERewardElementType.spins:
                hud.ShowMenuButton(true);
                flights.FlyingSpin(prefabs.spinReward, icon.Object, pieces, reward.amount, left, needToChangeOrder: false);
                break;
            case ERewardElementType.helpers_food:
                hud.ShowMenuButton(true);
                // A kind without a prefab gives null here instead of an exception.
                flights.FlyingPotion(
                    prefabs.flyingPotionPrefabs.ElementAtOrDefault(reward.id1), icon.Object, pieces, needShowMenuButtonAhead: false, onComplete: null);
                break;
            case ERewardElementType.collections_card when IsNew(reward) && Statue(reward) is { } statue:
                hud.SendCrowns(crown, icon.Object, statue.starsCount);
                break;
        }
    }

    private static CollectionsData.Card? Statue(TRewardElement reward) =>
        Core.Instance.resourceManager.GraphicData?.CollectionsData?.Find(reward.id1, reward.id2);

    /// <summary>
    /// A missing account yields null, and == true turns that into false: no mark and no crowns.
    /// </summary>
    private static bool IsNew(TRewardElement reward) => GameManager.account?.IsNewStatue(reward.id1, reward.id2) == true;
}
