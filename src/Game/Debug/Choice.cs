namespace Velmora.Game;

/// <summary>One of several entries, with a button to either side for the others.</summary>
public sealed class Choice : Behaviour
{
    private IReadOnlyList<string> _options = [];

    public event Action<int>? Changed;

    [FromTemplate] public Text Label { get; set; } = null!;

    /// <summary>Parted by "|".</summary>
    public string Entries
    {
        set => Fill(value.Split('|'));
    }

    public int Index { get; private set; }

    public void Fill(IReadOnlyList<string> options)
    {
        (_options, Index) = (options, 0);
        Show();
    }

    /// <summary>Shows an entry, or the last one when there are fewer. Nobody is told.</summary>
    public void Choose(int index)
    {
        Index = Math.Min(index, _options.Count - 1);
        Show();
    }

    public void Next() => Turn(1);

    public void Previous() => Turn(-1);

    protected override void OnCreated() => Show();

    private void Turn(int by)
    {
        if (_options.Count > 0)
        {
            Index = (Index + by + _options.Count) % _options.Count;
            Show();
            Changed?.Invoke(Index);
        }
    }

    private void Show()
    {
        if (Label is not null && _options.Count > 0)
        {
            Label.Value = _options[Index];
        }
    }
}
