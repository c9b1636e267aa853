using System.Globalization;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>Who the player is to others, and what his client tells of itself.</summary>
internal sealed class Profile(Player player) : Feature<Profile.State>(player, data => data.Profile)
{
    private const string BuiltIn = "%faq%";
    private const int Faces = 32;

    /// <summary>More than all friends and all letters together. Each costs a look at the file, and everybody waits for it.</summary>
    private const int MostAtOnce = 300;

    public static AccountPart Part { get; } = new AccountPart<Profile>(player => player.Profile)
    {
        Properties =
        {
            ["name"] = profile => profile.Data.Name,
            ["icon"] = profile => profile.Data.Icon,
            ["time_of_registration"] = profile => profile.Data.Registered,
            ["launch_counter"] = profile => profile.Data.Launches,
        },
        Requests =
        {
            { "reqChangeName", (Profile profile, string name) => profile.Rename(name) },
            { "reqChangeIcon", (Profile profile, string icon) => profile.ChangeIcon(icon) },
            { "reqUsersInfo", (Profile profile, List<object> dbids) => profile.ShowOthers(Friends.ToIds(dbids)) },
            { "reqIncrementLaunchCounter", profile => profile.CountLaunch() },
            { "sendLanguage", (Profile profile, string language) => profile.Data.Language = Clip(language, 20) },
            { "sendOfflineNotificationStatus", (Profile profile, bool isOn) => profile.Data.OfflineNotices = isOn },
            { "sendFireBaseToken", typeof(string) },
        },
    };

    public string Icon => Data.Icon;

    public string Name => Data.Name;

    private void Rename(string name)
    {
        name = name.Trim();
        if (NameRules.IsGood(name) && name != Data.Name)
        {
            Data.Name = name;
            ShowToFriends();
        }

        Push("name");
    }

    private void ChangeIcon(string icon)
    {
        // Built-in pictures only: all who see the player would open any other text as an address.
        if (icon.StartsWith(BuiltIn, StringComparison.Ordinal)
            && int.TryParse(icon.AsSpan(BuiltIn.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var face) && face < Faces)
        {
            Data.Icon = BuiltIn + face;
            ShowToFriends();
        }

        Push("icon");
    }

    private void ShowOthers(List<ulong> dbids) =>
        Call("updateUsersInfo", dbids.Take(MostAtOnce).Select(Player.Look).OfType<Neighbour>().Select(user => user.ToUserInfo()));

    /// <summary>Clients ask once in a session: friends who play are told when the player looks otherwise.</summary>
    public void ShowToFriends()
    {
        foreach (var friend in Player.Friends.List.Select(friend => Game.FindOnline(friend.DbId)).OfType<Player>())
        {
            friend.Call("updateUsersInfo", new List<object> { Player.ToNeighbour().ToUserInfo() });
        }
    }

    private void CountLaunch()
    {
        Data.Launches++;
        Push("launch_counter");
    }

    private static string Clip(string text, int length)
    {
        var clean = new string([.. text.Where(letter => !char.IsControl(letter))]).Trim();
        if (clean.Length <= length)
        {
            return clean;
        }

        // Never half of a character.
        return clean[..(char.IsHighSurrogate(clean[length - 1]) ? length - 1 : length)];
    }

    public long Registered => Data.Registered;

    public sealed class State
    {
        public string Name { get; set; } = "";
        public string Icon { get; set; } = "";
        public string Language { get; set; } = "";
        public bool OfflineNotices { get; set; } = true;
        public long Registered { get; set; }
        public ulong Launches { get; set; }
    }
}
