namespace Velmora.Game;

/// <summary>Which popups may open by themselves when the game starts, in their order.</summary>
public sealed class PopupsConditionsDatabase
{
    public List<ConditionDatabase> popups { get; set; } = [];

    /// <summary>For whoever edits the list; the game takes it as it is.</summary>
    public void Sort() => popups = [.. popups.OrderBy(entry => entry.priority)];
}
