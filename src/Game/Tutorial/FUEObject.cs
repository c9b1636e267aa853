namespace Velmora.Game;

/// <summary>A tutorial as its file tells it (tables/FUE/NAME.json): one list of steps. The file's name says which it is.</summary>
public sealed class FUEObject
{
    private List<int>? _checkpoints;

    public FUETypes ID { get; set; }

    public fue_complete_masks MaskComplete => ID.Mask();

    /// <summary>The checkpoint to begin at when the player is where the first steps lead; 0 for none.</summary>
    public int NotTriggeredStartStageNumber { get; set; }

    public List<ActionNode> action { get; set; } = [];

    /// <summary>Where the checkpoints stand among the steps; checkpoint 1 is the first.</summary>
    public IReadOnlyList<int> CheckpointStageList =>
        _checkpoints ??= [.. Enumerable.Range(0, action.Count).Where(index => action[index] is SaveFUEProgressNode)];
}
