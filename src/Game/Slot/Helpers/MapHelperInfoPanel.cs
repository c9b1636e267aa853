/*
 * Fills one text with a translated sentence that names a helper and the location that unlocks it,
 * both in the current culture's capitals.
 */
namespace Velmora.Game;

/// <summary>Tells on the map which location brings a helper.</summary>
public sealed class MapHelperInfoPanel : Behaviour
{
    private Text? _descriptionText;

    public void Show(int helperID, int locationLevel)
    {
        // If the text, the settings or the helper is missing, the old text stays.
        if (_descriptionText is null || Core.Instance.resourceManager.HelpersSettings?.GetHelperByID(helperID) is not { } helper)
        {
            return;
        }

        var culture = System.Globalization.CultureInfo.CurrentCulture;
        _descriptionText.Value = Stage.Texts.Format(
            "Map.Helper.CompleteToUnlock",
            "UI",
            Stage.Texts.Get(helper.Name).ToUpper(culture),
            MapWindow.GetLocationNameByLevel(locationLevel).ToUpper(culture));
    }
}
