namespace Velmora.Game;

/// <summary>What a notice says and does.</summary>
public sealed class ErrorsData : IPopupData
{
    public required ErrorState state { get; init; }

    public string name { get; init; } = "";

    public Action? onClickAction { get; init; }
}
