namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The maker's other applications on this device.</summary>
public interface IUserAppsService
{
    bool IsAppInstalled(UserApplicationData app);

    /// <summary>Opens the application, or its page in the store where it is not installed.</summary>
    void OpenApp(UserApplicationData app);
}

public sealed class UserAppsAndroidService : IUserAppsService
{
    public bool IsAppInstalled(UserApplicationData app) => NativeManager.IsAppInstalled(app.platformId);

    public void OpenApp(UserApplicationData app)
    {
        if (IsAppInstalled(app))
        {
            NativeManager.OpenInstalledApp(app.platformId);
        }
        else
        {
            Stage.Current.Device.OpenLink($"market://details?id={app.platformId}");
        }
    }
}

/// <summary>This kind of phone tells nobody which applications it has.</summary>
public sealed class UserAppsIosService : IUserAppsService
{
    public bool IsAppInstalled(UserApplicationData app) => true;

    public void OpenApp(UserApplicationData app)
    {
    }
}

public sealed class UserAppsEditorService : IUserAppsService
{
    public bool IsAppInstalled(UserApplicationData app) => false;

    public void OpenApp(UserApplicationData app) => Stage.Current.Device.OpenLink("page:Games");
}
