namespace Velmora.Game;

public sealed partial class Account
{
    /// <summary>Where a player was when asked to connect with Facebook.</summary>
    public enum FBConnectTrigger
    {
        MainScreen1 = 0,
        MainScreen2 = 1,
        Share = 2,
        Friends = 3,
        Settings = 4,
        Menu = 5,
        FBMigration = 6,
    }
}
