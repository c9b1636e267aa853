/*
 * Shows a won statue and, if it is new, sends a crown to the counter. Init looks the statue up,
 * fills the card and derives frame, glow and sparkles from its crowns. For a new statue it then
 * starts SendCrown, which goes on after Init has returned and reads crownsCount, so that must be
 * set first.
 */
using SkiaSharp;

namespace Velmora.Game;

/// <summary>A won statue. A new one sends a crown to the counter.</summary>
public sealed class CollectionsRewardCard : Behaviour
{
    [FromTemplate] private Picture _cardImage = null!;
    [FromTemplate] private Picture _frame = null!;
    [FromTemplate] private Picture _glow = null!;
    [FromTemplate] private Text _statueName = null!;
    [FromTemplate] private SceneObject _newBaner = null!;
    [FromTemplate] private SceneObject _crownAnimationPoint = null!;
    [FromTemplate] private SceneObject _sparkles = null!;
    private Template? _crown;

    /// <summary>By rarity.</summary>
    private List<Sprite> _frames = [];

    private List<SKColor> _glows = [];

    public int packID { get; private set; }

    public int id { get; private set; }

    /// <summary>What the statue is worth.</summary>
    public int crownsCount { get; private set; }

    /// <param name="count">Copies of it that came at once.</param>
    public void Init(GameManager gm, int pack, int element, bool isNew, long count = 1)
    {
        (packID, id) = (pack, element);
        _newBaner.SetActive(isNew);
        if (Core.Instance.resourceManager.GraphicData?.CollectionsData?.Find(pack, element) is not { } look)
        {
            // On this path no crown is sent, even for a new statue, and crownsCount keeps its
            // earlier value, 0 on a fresh card.
            Log.Error($"There is no picture of statue {element} in pack {pack}; its card stays plain.");
            return;
        }

        crownsCount = look.starsCount;
        _cardImage.Sprite = look.cardSprite;
        _statueName.Value = Stage.Texts.Get(look.CardName, "Collections") + (count > 1 ? $" ×{count}" : "");
        // Crowns count from 1 and frames from 0: with five frames, 3 crowns give index 2, 0 give 0
        // and 9 give 4. _frames needs at least one entry, as Math.Clamp throws when the upper
        // bound is below the lower, and _glows needs a colour for each index reached.
        var rarity = Math.Clamp(crownsCount - 1, 0, _frames.Count - 1);
        _frame.Sprite = _frames[rarity];
        _glow.Color = _glows[rarity];
        _sparkles.SetActive(rarity >= (int)StatuesType.epic);
        if (isNew)
        {
            StartRoutine(SendCrown(gm));
        }
    }

    private IEnumerator<Wait> SendCrown(GameManager gm)
    {
        yield return Wait.EndOfFrame;
        // Checked after the wait, so the HUD counts as it is by then. Without its animations or a
        // crown template the routine ends and the counter stays untouched.
        if (gm.hudManager is not { hudAnimations: { } flights } hud || _crown is null)
        {
            yield break;
        }

        var crown = _crown.Instantiate(_crownAnimationPoint);
        hud.stars?.AddCurrentCrownsToCounter(crownsCount);
        flights.AddCrownToCounter(crown, isFromPopup: true, needAddCrownsAhead: true);
        yield return Wait.Seconds(0.7);
        // The routine removes the crown that it made itself, which leaves the flight 0.7 seconds.
        crown.Destroy();
    }
}
