/*
 * Decides which login providers each kind of platform offers. Each factory reads the switches it
 * needs from the shared settings and returns a new list of controllers bound to the given overlay.
 * Facebook is in every list without a condition, so no list is empty.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The providers that a phone of this kind offers, in the order of their buttons.</summary>
public sealed class AndroidSocialLoginService : ISocialLoginFactory
{
    public IReadOnlyList<ILoginServiceController> CreateLoginControllers(OverlayController overlay)
    {
        var settings = TembricSettings.Instance;
        var controllers = new List<ILoginServiceController>();
        if (settings.isGoogleAuthAndroidEnabled)
        {
            controllers.Add(new GoogleLoginServiceController(overlay, new GoogleSignInService()));
        }

        if (settings.isGoolePlayAuthEnabled)
        {
            controllers.Add(new GooglePlayLoginServiceController(overlay, new GooglePlayLoginService()));
        }

        // Comes after the optional providers: with both switches on the order is Google, Google
        // Play, Facebook, and with both off Facebook stands alone.
        controllers.Add(new FacebookLoginServiceController(overlay));
        return controllers;
    }
}

/// <inheritdoc cref="AndroidSocialLoginService"/>
public sealed class IosSocialLoginService : ISocialLoginFactory
{
    public IReadOnlyList<ILoginServiceController> CreateLoginControllers(OverlayController overlay)
    {
        var settings = TembricSettings.Instance;
        var controllers = new List<ILoginServiceController>();
        if (settings.isAppleAuthEnabled)
        {
            // The manager is given here, so Login of this service does not take its
            // unsupported-device path.
            controllers.Add(new AppleLoginServiceController(overlay, new AppleSignInService(new AppleAuthManager())));
        }

        // Facebook stands between the two optional providers, so the full order is Apple,
        // Facebook, Google.
        controllers.Add(new FacebookLoginServiceController(overlay));
        if (settings.isGoogleAuthIosEnabled)
        {
            controllers.Add(new GoogleLoginServiceController(overlay, new GoogleSignInService()));
        }

        return controllers;
    }
}

/// <summary>Elsewhere there is only Facebook.</summary>
public sealed class EditorSocialLoginService : ISocialLoginFactory
{
    public IReadOnlyList<ILoginServiceController> CreateLoginControllers(OverlayController overlay) => [new FacebookLoginServiceController(overlay)];
}
