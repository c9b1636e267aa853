using System.Globalization;

namespace Velmora.Game;

/// <summary>Opens when a spin cannot be paid: tells when the next spins come, and offers a pack of them.</summary>
public sealed class OutOfCoinsGoBackPopup : Popup
{
    [FromTemplate] public Text amount { get; set; } = null!;

    /// <summary>The pack for who cannot wait; hidden when the store has none.</summary>
    [FromTemplate] public SceneObject offer { get; set; } = null!;

    public override void Init()
    {
        base.Init();
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SPINS, this, CloseWhenCharged);
    }

    public override void SetData(IPopupData? data)
    {
        base.SetData(data);
        var product = (data as OutOfCoinsData)?.productData;
        offer.SetActive(product is not null);
        if (product is not null && GameManager.gameSettings?.reward_spins.Find(row => row.id == product.entity_id) is { data: { Count: > 0 } byLevel })
        {
            amount.Value = byLevel[Math.Min(GameManager.account!.level, byLevel.Count - 1)].ToString("n0", CultureInfo.InvariantCulture);
        }
    }

    public void GoToStore()
    {
        Close();
        var windows = gameManager?.windowsManager;
        windows?.OpenTabByType(WindowsManager.States.Bank, ignorePopupOpened: true);
        windows?.store?.ClickOnTabButton(StorePopup.SPINS_PAGE);
        Core.Instance.localStorage?.SaveBankAutoOpenTriggersForAnalytic(false, "spin", "mainscene");
        GameManager.account?.analyticsBankOpen(1, "mainscene", "spin");
    }

    /// <summary>The player has waited: on with the game.</summary>
    private void CloseWhenCharged(uint old, uint spins)
    {
        if (IsOpen && spins >= (GameManager.account?.comboButton ?? 1))
        {
            Close();
        }
    }
}
