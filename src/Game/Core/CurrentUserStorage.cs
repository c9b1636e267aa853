using System.Globalization;

namespace Velmora.Game;

/// <summary>What this device remembers of one player. It stays that player's file, whoever signs in later.</summary>
public sealed class CurrentUserStorage : CurrentUserStorageData
{
    private readonly string _path;

    public CurrentUserStorage(long id)
    {
        var name = id.ToString(CultureInfo.InvariantCulture) + ".json";
        _path = Path.Combine(LocalFiles.EnvironmentFolder, name);

        // Earlier builds kept one file for all environments.
        var old = Path.Combine(LocalFiles.Root, name);
        var from = File.Exists(old) ? old : _path;
        var read = (File.Exists(from) ? LocalFiles.Read<CurrentUserStorageData>(from) : null) ?? new CurrentUserStorageData();
        foreach (var property in typeof(CurrentUserStorageData).GetProperties())
        {
            property.SetValue(this, property.GetValue(read));
        }

        ID = id;
        SaveAll();
        if (from == old)
        {
            LocalFiles.Delete(old);
        }
    }

    public void SaveAll() => LocalFiles.Write<CurrentUserStorageData>(_path, this);
}
