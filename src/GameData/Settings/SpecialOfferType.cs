/*
 * Sorts special offers; by it GameDesign chooses their level bands and whether they can be
 * completed.
 */
namespace Velmora.GameData;

public enum SpecialOfferType
{
    Regular = 0,
    FirstTime = 1,
    Spins = 2,
    MothersDay = 3,
    Dynamic = 4,
    GreatVacation = 5,
    TimeMachine = 6,
}
