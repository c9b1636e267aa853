/*
 * Builds the list of login controllers for Android. Google and Google Play each enter when their
 * own setting is on, while Facebook is added without a condition, so the list has at least one
 * entry and Facebook stands last.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>The providers that this build offers, in the order of their buttons.</summary>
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

        controllers.Add(new FacebookLoginServiceController(overlay));
        return controllers;
    }
}
