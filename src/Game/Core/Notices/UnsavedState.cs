namespace Velmora.Game;

/// <summary>The disk is full and what the player wins cannot be saved; the notice's button ends the program.</summary>
public sealed class UnsavedState() : NoticeState("OutOfMemory.Description", "OutOfMemory.Button", 0)
{
    protected override void OnClick() => popup?.Stage.RequestClose();
}
