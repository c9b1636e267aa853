namespace Velmora.Game.Tests;

/// <summary>A popup that only opens and closes.</summary>
public sealed class PlainPopup : Popup
{
    public int? Data => (PopupData as Number)?.Value;

    public sealed record Number(int Value) : IPopupData;
}
