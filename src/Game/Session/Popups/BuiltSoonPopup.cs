namespace Velmora.Game;

/// <summary>Stands in for a popup that is still being built, so that no tap goes unanswered.</summary>
public sealed class BuiltSoonPopup : Popup
{
    /// <summary>The popup it stands in for.</summary>
    public GameUIEnum type { get; set; }

    public override void Close()
    {
        base.Close();
        DestroyPopup(type);
    }
}
