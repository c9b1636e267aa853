namespace Velmora.Game;

/// <summary>A tutorial being played: its steps run one after the other.</summary>
public sealed class ActionStage(FUEObject asset, FUEManager manager)
{
    /// <summary>Copies, so that nothing an earlier run has left behind can reach this one.</summary>
    private readonly List<ActionNode> _actionQueue = asset.action.ConvertAll(step => (ActionNode)step.Clone());
    private int _seen;
    private int _triesAgain;
    private bool _isOver;

    public FUETypes ID => asset.ID;

    public int ActionIndex { get; private set; }

    /// <summary>The last checkpoint reached, 0 for none.</summary>
    public int CheckPointIndex { get; private set; }

    /// <summary>The running step's, when it is a checkpoint.</summary>
    public int CheckpointNumber => asset.CheckpointStageList.Count(index => index <= ActionIndex);

    /// <summary>The player has never got beyond the running step.</summary>
    public bool IsNew => ActionIndex >= _seen;

    /// <param name="seen">Steps that an earlier run has finished.</param>
    /// <param name="from">The checkpoint which that run has reached, 0 for none.</param>
    /// <param name="skipTo">The player is where this checkpoint leads, however he got there; 0 for nowhere special.</param>
    public void Start(int seen, int from, int skipTo)
    {
        _seen = seen;
        if (from > _actionQueue.Count)
        {
            from = 0;
        }
        else if (from > asset.CheckpointStageList.Count)
        {
            Stop();
            return;
        }

        CheckPointIndex = from;
        if (skipTo > from)
        {
            (CheckPointIndex, from) = (skipTo - 1, skipTo);
        }

        manager.FUESettings.IsStartedFromCheckpoint = from > 0;
        ActionIndex = from > 0 ? asset.CheckpointStageList[from - 1] : 0;
        DoNext();
    }

    public void Reach(int checkpoint) => CheckPointIndex = checkpoint;

    /// <summary>A step is done. One that is not the running step has nothing to say.</summary>
    public void GoOn(ActionNode step)
    {
        if (_isOver || _actionQueue.ElementAtOrDefault(ActionIndex) != step)
        {
            return;
        }

        ActionIndex++;
        manager.SetFUEStageSave(this);
        DoNext();
    }

    /// <summary>Plays the part since the last checkpoint again; after some vain tries the player is let go.</summary>
    public void StartOver()
    {
        const int MostTries = 3;
        _actionQueue[ActionIndex].ForceFinish();
        manager.ElementsManager.DisableAllElements();
        if (CheckPointIndex == 0 || ++_triesAgain > MostTries)
        {
            Stop();
            return;
        }

        manager.FUESettings.Reset();
        manager.FUESettings.IsStartedFromCheckpoint = true;
        ActionIndex = asset.CheckpointStageList[CheckPointIndex - 1];
        DoNext();
    }

    public override string ToString() => $"{ID}, step {ActionIndex}, {_actionQueue.ElementAtOrDefault(ActionIndex)?.GetType().Name}";

    /// <summary>Leaves the tutorial where it is: nothing of it can go on.</summary>
    public void Disarm()
    {
        _isOver = true;
        _actionQueue.ElementAtOrDefault(ActionIndex)?.ForceFinish();
    }

    private void DoNext()
    {
        if (ActionIndex >= _actionQueue.Count)
        {
            Stop();
            return;
        }

        var step = _actionQueue[ActionIndex];
        manager.ElementsManager.IsGroundHeld = !step.LeavesFree;
        try
        {
            step.Start(this);
        }
        catch (Exception error)
        {
            Log.Exception(error, $"Tutorial {ID}, {step.GetType().Name} failed, the next step follows");
            step.Finish();
        }
    }

    private void Stop()
    {
        _isOver = true;
        manager.Complete(asset);
    }
}
