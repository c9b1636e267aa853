using System.Globalization;

namespace Velmora.Game;

/// <summary>
/// Opens when a spin or a building cannot be paid: tells when the next spins come or how many coins are missing, and offers a pack.
/// </summary>
public sealed class OutOfCoinsGoBackPopup : Popup
{
    [FromTemplate] public Text amount { get; set; } = null!;

    /// <summary>The pack for who cannot wait; hidden when the store has none.</summary>
    [FromTemplate] public SceneObject offer { get; set; } = null!;

    [FromTemplate] private Text title = null!;
    [FromTemplate] private Text consolation = null!;

    /// <summary>Shown when spins are missing.</summary>
    [FromTemplate] private List<SceneObject> forSpins = [];

    /// <summary>Shown when coins are missing.</summary>
    [FromTemplate] private List<SceneObject> forCoins = [];

    [FromTemplate] private Text missing = null!;

    private bool _needsCoins;

    public override void Init()
    {
        base.Init();
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SPINS, this, CloseWhenCharged);
    }

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        var given = data as OutOfCoinsData;
        _needsCoins = given is { from: not FromWhwre.Slots };
        forSpins.ForEach(part => part.SetActive(!_needsCoins));
        forCoins.ForEach(part => part.SetActive(_needsCoins));
        if (_needsCoins)
        {
            title.Key = "UI/OutOfCoinsPopup.Title.Coins";
            consolation.Key = "UI/OutOfCoinsPopup.Consolation.Coins";
            missing.Value = MissingCoins().ToString("n0", CultureInfo.CurrentCulture);
        }

        var sold = given?.productData is { } product ? AmountOf(product) : 0;
        offer.SetActive(sold > 0);
        amount.Value = sold.ToString("n0", CultureInfo.CurrentCulture);
    }

    public void GoToStore()
    {
        Close();
        var windows = gameManager?.windowsManager;
        windows?.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: true);
        windows?.store?.ClickOnTabButton(_needsCoins ? StorePageTypes.COINS_PAGE : StorePageTypes.SPINS_PAGE);
        var trigger = _needsCoins ? "coin" : "spin";
        Core.Instance.localStorage?.SaveBankAutoOpenTriggersForAnalytic(false, trigger, "mainscene");
        GameManager.account?.analyticsBankOpen(1, "mainscene", trigger);
    }

    private long AmountOf(StoreOffer product)
    {
        var settings = GameManager.gameSettings!;
        var byLevel = _needsCoins
            ? settings.reward_coins.Find(row => row.id == product.entity_id)?.data.ConvertAll(coins => (long)coins)
            : settings.reward_spins.Find(row => row.id == product.entity_id)?.data.ConvertAll(spins => (long)spins);
        return byLevel is { Count: > 0 } ? byLevel[Math.Min(GameManager.account!.level, byLevel.Count - 1)] : 0;
    }

    /// <summary>What the building that was refused costs beyond the player's coins.</summary>
    private long MissingCoins() =>
        gameManager?.windowsManager?.villageView is { Location: { } village, locationController: { } location }
        && village.NextPrice(location.CantUpgradeBuildingID) is { } price
            ? Math.Max(0, price - (long)GameManager.account!.coins)
            : 0;

    /// <summary>The player has waited: on with the game.</summary>
    private void CloseWhenCharged(uint old, uint spins)
    {
        if (IsOpen && !_needsCoins && spins >= (GameManager.account?.comboButton ?? 1))
        {
            Close();
        }
    }
}
