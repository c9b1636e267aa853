namespace Velmora.Game;

/// <summary>Plain waiting, in the place of the connecting popup.</summary>
public sealed class WaitMomentPopup : CorePopup;
