using System.Globalization;

namespace Velmora.Engine;

public enum SignInStatus
{
    Success,
    Cancelled,
    Failed,
    NoNetwork,
}

/// <summary>The answer to a sign-in; the texts are filled when it succeeded.</summary>
public sealed record SignInAnswer(SignInStatus Status, string Token = "", string UserId = "", string Name = "", int ErrorCode = 0);

/// <summary>
/// A stand-in for a service that knows the player. The same installation is always the same person there,
/// and the token names that person: "trial.PROVIDER.USERID".
/// </summary>
public sealed class SignInProvider
{
    private const int Unavailable = 17;

    private readonly Device _device;

    internal SignInProvider(Device device, string name) => (_device, Name) = (device, name);

    public string Name { get; }

    /// <summary>The last successful sign-in, until the player signs out.</summary>
    public SignInAnswer? Current { get; private set; }

    public bool IsSignedIn => Current is not null;

    /// <summary>Lets the player sign in; the answer comes in a later step.</summary>
    public void SignIn(Action<SignInAnswer> answered) =>
        _device.Screens.Ask(new DeviceQuestion(DeviceQuestionKind.SignIn, Name), answer => answered(Take(answer)));

    public void SignOut() => Current = null;

    private SignInAnswer Take(DeviceAnswer answer)
    {
        switch (answer)
        {
            case DeviceAnswer.Accept:
                var id = UserId();
                return Current = new SignInAnswer(SignInStatus.Success, $"trial.{Name}.{id}", id, "Player " + id[^4..]);
            case DeviceAnswer.Fail:
                return new SignInAnswer(SignInStatus.Failed, ErrorCode: Unavailable);
            case DeviceAnswer.Offline:
                return new SignInAnswer(SignInStatus.NoNetwork);
            default:
                return new SignInAnswer(SignInStatus.Cancelled);
        }
    }

    private string UserId() => _device.Preferences.GetOrMake(
        $"SignIn.{Name}.Id",
        static () => Random.Shared.NextInt64(100_000_000_000_000, 999_999_999_999_999).ToString(CultureInfo.InvariantCulture));
}
