/*
 * Shows one potion picture with a count and, on a tap, sends a potion flying before the popup
 * closes. SetData has to run before Open, which takes the kind from the first element of the first
 * reward and closes at once if there is none. OnClick hides the picture and hands Close to the
 * flight, which ends the popup by calling it.
 */
using System.Globalization;
using SkiaSharp;

namespace Velmora.Game;

/// <summary>Potions won or bought: a tap sends them to the helpers.</summary>
public sealed class RewardPotionPopup : Popup
{
    private List<TReward> _rewardsList = [];
    private int _potionID;
    private bool _wasClick;

    /// <summary>These four by the potion's kind.</summary>
    private List<Sprite> _potionSprites = [];

    private SceneObject[] _titleTexts = [];
    private List<SKColor> _colorsForCountText = [];
    private List<SKColor> _colorsForRays = [];

    [FromTemplate] private Picture _potionImage = null!;
    [FromTemplate] private Text _counterText = null!;
    private Picture[] _rayImages = [];
    [FromTemplate] private SceneObject _tapText = null!;
    [FromTemplate] private SceneObject _transformForAnimPotion = null!;
    [FromTemplate] private ProfessorAnimationsController _professorAnimationsController = null!;

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        // Null, or data of another type, leaves an empty list, and Open then closes the popup.
        _rewardsList = (data as PotionRewardData)?.rewards ?? [];
    }

    public override void Open()
    {
        base.Open();
        if (_rewardsList is [{ elements: [var first, ..] }, ..])
        {
            _professorAnimationsController.PlayRewardAppearanceAnimation();
            ShowPotions(first);
        }
        else
        {
            Close();
        }
    }

    public override void Close()
    {
        // Fired on each way out, also when Open found nothing to show.
        Net.Event.fireOut(Events.SERVER_ACCOUNT_UPDATEPOTIONS);
        base.Close();
        if (gameManager is { helpersWindowIsOpen: true } gm)
        {
            gm.hudManager?.ShowMenuButton(false);
            (gm.windowsManager?.activeWindow as HelpersWindow)?.helpersController.TryStartBackButtonHint();
        }
    }

    /// <summary>Anywhere on the popup.</summary>
    public void OnClick()
    {
        if (_wasClick || _rewardsList.Count == 0)
        {
            return;
        }

        // A second tap during the flight must not start another one.
        _wasClick = true;
        _potionImage.Object.SetActive(false);
        _counterText.Object.SetActive(false);
        _tapText.SetActive(false);
        _professorAnimationsController.PlayRewardDisappearanceAnimation();
        AudioController.Instance?.PlayOneShot("potion_disappears_sfx");
        // Without the HUD's animations no flight would call Close later, so it is called here.
        if (gameManager?.hudManager is not { hudAnimations: { } flights } hud)
        {
            Close();
            return;
        }

        hud.ShowMenuButton(true);
        var template = Core.Instance.resourceManager.PrefabsData?.flyingPotionPrefabs.ElementAtOrDefault(_potionID);
        flights.FlyingPotion(template, _transformForAnimPotion, _rewardsList.Count, needShowMenuButtonAhead: true, Close);
        Tween.Scale(_transformForAnimPotion, 0, 0.25f);
    }

    private void ShowPotions(TRewardElement first)
    {
        // The kind is clamped to the sprites: with four of them, -1 gives 0 and 7 gives 3. The
        // list must not be empty, as Clamp throws when its maximum is -1, and both colour lists
        // need at least as many entries.
        _potionID = Math.Clamp(first.id1, 0, _potionSprites.Count - 1);
        _potionImage.Sprite = _potionSprites[_potionID];
        _counterText.Color = _colorsForCountText[_potionID];
        // The number is that of the rewards in the list: three of them show as ×3.
        _counterText.Value = "×" + _rewardsList.Count.ToString(CultureInfo.CurrentCulture);
        foreach (var ray in _rayImages)
        {
            ray.Color = _colorsForRays[_potionID];
        }

        for (var i = 0; i < _titleTexts.Length; i++)
        {
            _titleTexts[i].SetActive(i == _potionID);
        }

        Stage.System<Effects>().Play("effects/burst", _potionImage.Object);
    }
}
