using System.Numerics;
using SkiaSharp;

namespace Velmora.Game;

/// <summary>
/// The magician's show with the backs of the cards: they are riffled in the middle and dealt to their places; later the chosen one
/// rises and trembles while the others vanish.
/// </summary>
public sealed class DailyBonusCardsAnimation : Behaviour
{
    /// <summary>The chosen card turns until only its edge is seen.</summary>
    public const float TurnSeconds = 0.16f;

    private const float DealSeconds = 0.32f;

    /// <summary>From the first dealt card to the last.</summary>
    private const float DealingSeconds = 0.72f;

    private const float RaisedScale = 1.8f;

    private static readonly SKColor GoldLight = new(0xFFFFD24A);

    [FromTemplate] private Template _cardTemplate = null!;
    [FromTemplate] private SceneObject _deck = null!;

    /// <summary>Shines behind the chosen card, gold when a gold card is coming.</summary>
    [FromTemplate] private Picture _light = null!;

    private IReadOnlyList<Vector2> _places = [];
    private Vector2 _center;
    private SceneObject? _selected;

    [FromTemplate] public Animator MainAnimator { get; set; } = null!;

    /// <summary>One for each card, in their order.</summary>
    public List<Animator> CardAnimations { get; } = [];

    /// <summary>Puts a deck of as many cards as lie on the table in the middle.</summary>
    public void Lay(IReadOnlyList<Vector2> places, Vector2 center)
    {
        (_places, _center) = (places, center);
        foreach (var _ in places)
        {
            var card = _cardTemplate.Instantiate<Animator>(_deck);
            card.Object.WorldPosition = center;
            CardAnimations.Add(card);
        }
    }

    public void PlaySpawnCardsAnimation()
    {
        MainAnimator.Enabled = true;
        MainAnimator.SetTrigger("spawn Trigger");
        StartRoutine(ShuffleAndDeal());
    }

    public void DisableMainAnimator() => MainAnimator.Enabled = false;

    public void PlaySelectCardAnimation(int id)
    {
        for (var i = 0; i < CardAnimations.Count; i++)
        {
            var card = CardAnimations[i];
            if (i == id)
            {
                card.SetTrigger("onClick Trigger");
                Raise(card.Object);
            }
            else
            {
                var far = Vector2.Distance(_places[i], _places[id]) / 900;
                card.After(far * 0.25, () => card.SetTrigger("destroy Trigger"));
            }
        }

        AudioController.Instance?.PlayOneShot("card_suspense_sfx");
    }

    public void ShowLight(bool isGold)
    {
        if (isGold)
        {
            Tween.Color(_light, GoldLight, 0.5f).Delay(0.45f);
        }
    }

    public void TurnSelected()
    {
        if (_selected is { } card)
        {
            Tween.Scale(card, new Vector2(0, RaisedScale), TurnSeconds).Ease(Ease.InQuad);
        }
    }

    /// <summary>The card itself takes over; the light stays behind it.</summary>
    public void HideSelected() => _selected?.SetActive(false);

    private void Raise(SceneObject card)
    {
        _selected = card;
        card.SetAsLastSibling();
        Tween.Move(card, _center, 0.55f).Ease(Ease.InOutCubic);
        Tween.Scale(card, RaisedScale, 0.6f).Ease(Ease.OutBack);
        _light.Object.SetActive(true);
        _light.Object.WorldPosition = _center;
        Tween.Fade(_light, 1, 1.1f).From(0);
        Tween.Scale(_light.Object, 1, 1.3f).From(0.2f).Ease(Ease.InQuad);
    }

    private IEnumerator<Wait> ShuffleAndDeal()
    {
        var cards = CardAnimations.ConvertAll(animator => animator.Object);
        for (var round = 0; round < 2; round++)
        {
            AudioController.Instance?.PlayOneShot("cards_riffle_sfx");
            Riffle(cards);
            yield return Wait.Seconds(0.42);
        }

        // The deck is dealt from the top.
        for (var i = 0; i < cards.Count; i++)
        {
            var card = cards[^(i + 1)];
            Deal(card, _places[cards.Count - 1 - i]);
            yield return Wait.Seconds(DealingSeconds / cards.Count);
        }
    }

    /// <summary>Two halves part, and their cards fall between each other.</summary>
    private static void Riffle(List<SceneObject> cards)
    {
        for (var i = 0; i < cards.Count; i++)
        {
            var card = cards[i];
            var (side, back) = (i % 2 == 0 ? -1 : 1, 0.17f + (0.18f * i / cards.Count));
            var rest = new Vector2(0, i * 3);
            Tween.MoveLocal(card, new Vector2(side * 150, (i * 5) - 10), 0.15f).Ease(Ease.OutQuad);
            Tween.Rotate(card, side * -11, 0.15f);
            Tween.MoveLocal(card, rest, 0.1f).Ease(Ease.InQuad).Delay(back);
            Tween.Rotate(card, 0, 0.1f).Delay(back);
        }
    }

    private static void Deal(SceneObject card, Vector2 place)
    {
        AudioController.Instance?.PlayOneShot("card_deal_sfx");
        card.SetAsLastSibling();
        Tween.Kill(card);
        Tween.Move(card, place, DealSeconds).Ease(Ease.OutCubic);
        Tween.Rotate(card, 0, DealSeconds).From(Random.Shared.Next(2) == 0 ? 200 : -200).Ease(Ease.OutCubic);
        Tween.Scale(card, 1, DealSeconds).From(1.25f).Ease(Ease.OutQuad);
    }
}
