/*
 * Values of Coupon.depositor_type; a missing key leaves Both (0).
 */
namespace Velmora.GameData;

public enum DepositorType
{
    Both = 0,
    Depositor = 1,
    NONDepositor = 2,
}
