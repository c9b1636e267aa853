/*
 * Inherits buying from PaymentSystem and supplies only platform name and method id.
 */
namespace Velmora.Game;

public sealed class ApplePaymentSystem : PaymentSystem
{
    public override string GetPlatformName() => "ios";

    public override int GetPaymentMethodId() => 1;
}
