namespace Velmora.Game;

/// <summary>Pictures and names of worlds and islands; both are counted from 0 here and from 1 in the names of assets.</summary>
public static class MapPictures
{
    public static Sprite? Island(int world, int location, bool isActive = true) =>
        Stage.Current.Assets.Sprite($"W{world + 1}L{location + 1}_icons_{(isActive ? "active" : "blocked")}");

    public static Sprite? World(int world) => Stage.Current.Assets.Sprite($"World_{world + 1}");

    /// <summary>Its first village, finished.</summary>
    public static Sprite? WorldIsle(int world) => Stage.Current.Assets.Sprite($"World_{world + 1}_isle");

    public static string IslandName(int world, int location) => Stage.Current.Texts.Get($"W{world + 1}L{location + 1}.Name");

    public static string WorldName(int world) => Stage.Current.Texts.Get($"World{world + 1}.Name");
}
