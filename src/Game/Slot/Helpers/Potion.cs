using System.Globalization;

namespace Velmora.Game;

/// <summary>The player's potions of one kind: drag one to the helper, or tap the empty place to buy some.</summary>
public sealed class Potion : Behaviour
{
    /// <summary>The store's pack of potions.</summary>
    private const int PotionsPack = 3;

    private const int None = -1;

    private HelpersController _helpersController = null!;
    private SceneObject? plusObject;
    private SceneObject? counterObject;
    private SceneObject? _filled;
    private Text? _potionCountText;
    private PotionInteract? _potionInteract;
    private int _potionsCount;
    private int _idToUse = None;

    /// <summary>The kind, as in <see cref="PotionType"/>.</summary>
    public int ID { get; private set; }

    public string PotionName => Name;

    /// <summary>Seconds of charge that the last feeding gave.</summary>
    public int PotionValue { get; private set; }

    public int PotionCount
    {
        get => _potionsCount;
        set
        {
            _potionsCount = value;
            var hasSome = value != 0;
            if (_potionInteract is { } drag && Object.Get<Button>() is { } button)
            {
                drag.Enabled = hasSome;
                button.Enabled = !hasSome;
            }

            plusObject?.SetActive(!hasSome);
            counterObject?.SetActive(hasSome);
            if (_filled?.Get<Picture>() is { } picture)
            {
                picture.Grayscale = !hasSome;
            }
        }
    }

    /// <summary>One was given to the helper, and the server has not answered yet.</summary>
    public bool IsAwaited => _idToUse != None;

    public void Init(HelpersController controller, int count, int id)
    {
        (_helpersController, ID) = (controller, id);
        UpdatePotionCounts(count);
        _potionInteract?.Init(controller);
    }

    public void UpdatePotionCounts(int count)
    {
        PotionCount = count;
        _potionCountText?.Value = count.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Feeds the current helper.</summary>
    public void ClickOnPotionButton(Action? onComplete)
    {
        if (PotionCount > 0 && _helpersController.currentViewedHelper is { IsCurrent: true })
        {
            onComplete?.Invoke();
            GameManager.account!.reqEatFood(ID);
            _idToUse = ID;
        }
    }

    /// <summary>The server has answered the feeding.</summary>
    public void Finish(int value)
    {
        PotionValue = value;
        _idToUse = None;
    }

    public void ClickOnZeroPotion()
    {
        var windows = _helpersController.Object.GetInParents<HelpersWindow>()?.gameManager?.windowsManager;
        var level = GameManager.account!.level + 1;
        var offers = windows?.store?.storePacks.Find(pack => pack.ID == PotionsPack)?.OffersList
            .FindAll(offer => offer.level_min <= level && level <= offer.level_max);
        if (offers?.ElementAtOrDefault(ID) is not { } offer || _helpersController.buyPotionPopup is not { } panel)
        {
            Log.Error($"The store has no offer for the potion {ID} at level {level}; nothing is offered.");
            return;
        }

        panel.SetData(ID, offer, windows!);
        panel.Show();
        _helpersController.StopBackButtonHint();
    }
}
