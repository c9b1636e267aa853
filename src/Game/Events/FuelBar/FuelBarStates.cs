/*
 * Numbers the states of a fuel bar; an unset field reads as NAN, which is zero.
 */
namespace Velmora.Game;

public enum FuelBarStates
{
    NAN = 0,
    Regular = 1,
    Event = 2,
    LastRegSection = 3,
}
