namespace Velmora.Game;

/// <summary>Where the catalogue is sold for money.</summary>
public interface IPaymentSystem
{
    /// <summary>Offers the catalogue; the controller hears the outcome later.</summary>
    void InitializePaymentSystem(IAPController iapController);

    bool IsInitialized();

    void BuyProduct(IAPProduct product);

    bool IsRestorePurchasesRequired();

    /// <summary>Has open purchases delivered again.</summary>
    void RestorePurchases();

    IAPProduct CreateProductByStoreData(IAPProductBase data);
}
