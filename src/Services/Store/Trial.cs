namespace Velmora.Services;

/// <summary>
/// Logs in players who can be read, to find those with whom the rules can't play. That takes time, so it is done only where the last
/// good copy has a player otherwise; and it may be the rules that are at fault, so he counts as spoilt only when they can play with
/// him as he is there.
/// </summary>
internal sealed class Trial(string copyPath, IPlayerStates states, Func<Rehearsal> rehearse, Action<string> log) : IDisposable
{
    private readonly GoodCopy? _copy = GoodCopy.Open(copyPath);
    private Rehearsal? _rehearsal;

    public bool IsSpoilt(long id, string state)
    {
        if (Kept(id) is not { } kept || kept.State == state || FindFault(id, () => state) is not { } fault
            || FindFault(id, () => states.Carry(kept.State, kept.Form)) is not null)
        {
            return false;
        }

        log($"player {id} can't come in as he is, and can as he was: {fault}");
        return true;
    }

    /// <summary>How the copy has the player.</summary>
    public (string State, int Form)? Kept(long id) => _copy?.Find(id);

    public void Dispose() => _copy?.Dispose();

    private Exception? FindFault(long id, Func<string> state)
    {
        try
        {
            (_rehearsal ??= rehearse()).Play((ulong)id, state());
            return null;
        }
        catch (Exception error)
        {
            return error;
        }
    }
}
