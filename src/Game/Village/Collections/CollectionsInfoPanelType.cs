namespace Velmora.Game;

/// <summary>Which page of the collections is explained.</summary>
public sealed record CollectionsInfoPanelType(CollectionsWindow.CollectionPanels type) : IPopupData;
