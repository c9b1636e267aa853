namespace Velmora.Game;

/// <summary>The bonus of the day.</summary>
public sealed class DailyBonusWindow : BuiltSoonWindow;
