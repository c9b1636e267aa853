/*
 * Bounds a capsule's draw with min and max pairs for statues, specific statues and potion types,
 * beside plain amounts of spins and coins. Entries come from the chests list of SettingsDocument.
 */
namespace Velmora.GameData;

/// <summary>The limits within which a capsule's contents are drawn. "chanse" is the document's own spelling.</summary>
public record Chest
{
    public int id { get; set; }
    public string title { get; set; } = "";
    public ChestType type { get; set; }
    public int spins { get; set; }
    public ulong coins { get; set; }
    public int number_of_statues_min { get; set; }
    public int number_of_statues_max { get; set; }
    public StatuesType type_of_statues_min { get; set; }
    public StatuesType type_of_statues_max { get; set; }
    public int chanse_for_specific_statue { get; set; }
    public int number_of_specific_statues { get; set; }
    public StatuesType type_of_specific_statues_min { get; set; }
    public StatuesType type_of_specific_statues_max { get; set; }
    public int number_of_potions { get; set; }
    public PotionType type_of_potions_min { get; set; }
    public PotionType type_of_potions_max { get; set; }

    /// <summary>
    /// Replaces the text that a record generates, so a property added above shows up only once it
    /// is added here too. Enums print by name: id 7, title Box, type epic, 500 coins and 10 spins
    /// begin as "Chest: id: 7||title: Box||type: epic||coins: 500||spins: 10".
    /// </summary>
    public override string ToString() =>
        $"Chest: id: {id}||title: {title}||type: {type}||coins: {coins}||spins: {spins}"
        + $"||number_of_statues_min: {number_of_statues_min}||number_of_statues_max: {number_of_statues_max}"
        + $"||type_of_statues_min: {type_of_statues_min}||type_of_statues_max: {type_of_statues_max}"
        + $"||chanse_for_specific_statue: {chanse_for_specific_statue}||number_of_specific_statues: {number_of_specific_statues}"
        + $"||type_of_specific_statues_min: {type_of_specific_statues_min}||type_of_specific_statues_max: {type_of_specific_statues_max}"
        + $"||number_of_potions: {number_of_potions}||type_of_potions_min: {type_of_potions_min}||type_of_potions_max: {type_of_potions_max}";
}
