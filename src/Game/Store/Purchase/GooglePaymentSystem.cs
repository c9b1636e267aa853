/*
 * IAPController.Init creates this one; PaymentSystem does the selling.
 */
namespace Velmora.Game;

public sealed class GooglePaymentSystem : PaymentSystem
{
    public override string GetPlatformName() => "android";

    public override int GetPaymentMethodId() => 0;
}
