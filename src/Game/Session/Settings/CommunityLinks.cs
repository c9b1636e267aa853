/*
 * Holds addresses and game cards for the settings popup. When the resource is missing, Load
 * returns a fresh instance, with empty strings and an empty list instead of null.
 */
namespace Velmora.Game;

/// <summary>Addresses of the maker's pages and other games.</summary>
public sealed class CommunityLinks
{
    public string tutorial { get; set; } = "";

    public string help { get; set; } = "";

    public string facebook { get; set; } = "";

    public string youtube { get; set; } = "";

    public string instagram { get; set; } = "";

    public string twitter { get; set; } = "";

    public List<SettingsPopup.GameCard> games { get; set; } = [];

    public static CommunityLinks Load() => Core.Instance.resourceManager.GetResource<CommunityLinks>("CommunityLinks") ?? new CommunityLinks();
}
