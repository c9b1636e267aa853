namespace Velmora.GameData;

/// <summary>Quorvin helps at raids, Belric strikes twice, Tomvale finds spins, Dravik guards the village.</summary>
public enum HelperIDs
{
    QUORVIN = 1,
    BELRIC = 2,
    TOMVALE = 3,
    DRAVIK = 4,
}
