namespace Velmora.Game;

/// <summary>What a popup is given when it is opened.</summary>
public interface IPopupData;
