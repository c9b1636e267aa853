/*
 * Lets the player tick people in a searchable list, while subclasses say who is listed, who is
 * free and when sending is allowed. Opening, typing and ticking all end in Draw, which filters
 * Players by name and refreshes rows and send button. Rows that come into view are filled through
 * the same Fill.
 */
namespace Velmora.Game;

/// <summary>Players to choose from, with a field that finds them by name.</summary>
public abstract class FriendChoicePopup : Popup
{
    [FromTemplate] private LongList _list = null!;
    [FromTemplate] private TextField serchText = null!;
    [FromTemplate] private SceneObject _clearButton = null!;

    /// <summary>Says that there is nobody to choose.</summary>
    [FromTemplate] private SceneObject _nobody = null!;
    [FromTemplate] private Button sendButton = null!;
    [FromTemplate] private Picture _sendFace = null!;

    /// <summary>
    /// In the order of ticking; a search does not touch it, so a player filtered out stays chosen.
    /// </summary>
    protected List<ulong> Chosen { get; } = [];

    /// <summary>Whom the list holds, the latest friend first.</summary>
    protected abstract IEnumerable<ulong> Players { get; }

    protected abstract bool CanSend { get; }

    public override void Init()
    {
        base.Init();
        _list.RowComes += (row, player) => Fill(player, row);
        serchText.Changed += _ => Draw();
    }

    public override void Open()
    {
        base.Open();
        PlayerCard.Ask(Players);
        Draw();
    }

    public void ClearInput() => serchText.Value = "";

    public virtual void Toggle(ulong player)
    {
        // Remove returns false for a player who was not ticked, and only then is he added.
        if (!Chosen.Remove(player))
        {
            Chosen.Add(player);
        }

        Draw();
    }

    protected virtual bool IsFree(ulong player) => true;

    protected virtual string AmountOf(ulong player) => "";

    protected virtual void Draw()
    {
        var name = serchText.Value.Trim();
        _clearButton.SetActive(name.Length > 0);
        // Looks at all players, not at the matches, so a search without a hit does not show it.
        _nobody.SetActive(!Players.Any());
        _list.Show(Players.Where(player => name.Length == 0 || PlayerCard.NameOf(player).Contains(name, StringComparison.CurrentCultureIgnoreCase)));
        // Rows already in view are filled again, so that changed ticks and amounts appear.
        foreach (var (player, row) in _list.Shown)
        {
            Fill(player, row);
        }

        sendButton.Interactable = CanSend;
        _sendFace.Grayscale = !CanSend;
    }

    private void Fill(ulong player, SceneObject row) =>
        row.Get<FriendChoice>()!.SetData(player, this, Chosen.Contains(player), IsFree(player), AmountOf(player));
}
