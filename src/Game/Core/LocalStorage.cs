/*
 * Loads the device's settings on construction, keeps them in the properties inherited from
 * LocalStorageData, and writes them back as one file. The setters change memory only, apart from
 * SwitchAutorizedType, which saves at once; the rest reaches the disk with SaveAll. The current
 * account's own file hangs on as user and is saved along with it.
 */
namespace Velmora.Game;

/// <summary>What this device remembers between runs, for one server environment.</summary>
public sealed partial class LocalStorage : LocalStorageData
{
    private const int MostSpinResults = 100;
    private const string FileName = "SettingsData.json";

    /// <summary>
    /// Fixed on construction, so the pre-login must have named the environment before this object
    /// is made.
    /// </summary>
    private readonly string _path = Path.Combine(LocalFiles.EnvironmentFolder, FileName);

    public LocalStorage()
    {
        // Earlier builds kept one file for all environments.
        var old = Path.Combine(LocalFiles.Root, FileName);
        if (File.Exists(old))
        {
            var read = LocalFiles.Read<LocalStorageData>(old);
            // An unreadable old file gives null here, and defaults are taken. The new file is
            // written before the old one is deleted, so a stop in between loses nothing.
            Take(read);
            cheatEnvironment = -1;
            Save();
            LocalFiles.Delete(old);
        }
        else
        {
            Take(File.Exists(_path) ? LocalFiles.Read<LocalStorageData>(_path) : null);
            Save();
        }
    }

    /// <summary>The file of the current identity account; null until that is known.</summary>
    public CurrentUserStorage? user { get; private set; }

    public void SaveAll()
    {
        // Does nothing for the user until SetUser has run.
        user?.SaveAll();
        Save();
    }

    /// <summary>Remembers how the player has just logged in.</summary>
    public void SwitchAutorizedType(AuthorizeType kind)
    {
        lastAuthorizeType = kind;
        if (kind == AuthorizeType.qx && TembricId.CurrentAccount is { } account)
        {
            // IsSwitchTo compares these with the next account. A login of another kind leaves them
            // as they were.
            lastQXToken = account.Token;
            lastQXID = account.Id;
            lastQXReg = account.IsRegistered;
        }

        SaveAll();
    }

    /// <summary>A guest who registered in place keeps the player; another account takes it along.</summary>
    public bool IsSwitchTo(VuvoVivovaRIR.Account account) => lastAuthorizeType != AuthorizeType.qx
        || (lastQXReg != account.IsRegistered && lastQXID != account.Id && lastQXID != 0);

    /// <summary>Opens the file of the current identity account.</summary>
    public void SetUser(long id)
    {
        // The former user is saved before he is replaced. The id passed in counts only while there
        // is no current identity account.
        user?.SaveAll();
        user = new CurrentUserStorage(TembricId.CurrentAccount?.Id ?? id);
    }

    public void SaveBankAutoOpenTriggersForAnalytic(bool autoOpen, string trigger, string source) =>
        (bankAutoOpen, bankOpentriggerId, bankOpentriggerSourceId) = (autoOpen, trigger, source);

    /// <summary>-1 when none is cached.</summary>
    public int GetLastBundleJsonVersion(EEnvironmentType environmentType) =>
        bundlesJSONs.Find(row => row.type == environmentType)?.lastBundlesJsonVersion ?? -1;

    public void SetLastBundleJsonVersion(EEnvironmentType environmentType, int version)
    {
        // An existing row is changed in place, which keeps one row for each type.
        if (bundlesJSONs.Find(row => row.type == environmentType) is { } known)
        {
            known.lastBundlesJsonVersion = version;
        }
        else
        {
            bundlesJSONs.Add(new BundlesJSON { type = environmentType, lastBundlesJsonVersion = version });
        }
    }

    /// <summary>-1 when none is cached.</summary>
    public int GetLastGameSettingsJsonVersion(EEnvironment environment) =>
        gameSettingsJSONs.Find(row => row.type == environment)?.lastGameSettingsJsonVersion ?? -1;

    public void SetLastGameSettingsJsonVersion(EEnvironment environment, int version)
    {
        if (gameSettingsJSONs.Find(row => row.type == environment) is { } known)
        {
            known.lastGameSettingsJsonVersion = version;
        }
        else
        {
            gameSettingsJSONs.Add(new GameSettingsJSON { type = environment, lastGameSettingsJsonVersion = version });
        }
    }

    private void Take(LocalStorageData? read)
    {
        if (read is null)
        {
            read = new LocalStorageData();
            Core.Instance.Stage.Device.Preferences.Set("IsSoundsOff", 0);
        }

        // Copies by reflection, so a new property of LocalStorageData is carried over without a
        // change here, but it needs a setter. The user is not among them, being declared in this
        // class.
        foreach (var property in typeof(LocalStorageData).GetProperties())
        {
            property.SetValue(this, property.GetValue(read));
        }

        // Made once: the constructor saves right after this, and later runs read the same id back.
        if (UIDForLogin.Length == 0)
        {
            UIDForLogin = Guid.NewGuid().ToString();
        }

        if (device_id.Length == 0)
        {
            device_id = Core.Instance.Stage.Device.Facts.Id;
        }
    }

    private void Save()
    {
        // Drops from the front of the list: of 103 results the first 3 go and 100 stay.
        if (spinSlotResults.Count > MostSpinResults)
        {
            spinSlotResults.RemoveRange(0, spinSlotResults.Count - MostSpinResults);
        }

        // The type argument limits the file to the properties of LocalStorageData and so keeps the
        // user out of it.
        LocalFiles.Write<LocalStorageData>(_path, this);
    }
}
