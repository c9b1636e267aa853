/*
 * Obtains a signed proof of the Game Center player from the platform. GameCenterIdentityRequest
 * subscribes to the shared receiver, then calls the native class with the name of the receiver's
 * object; the platform's text comes back as a message, which the receiver raises as an event. The
 * text is parsed into a signature or an error, and the promise resolves in both cases. All waiting
 * requests hear the same events and no message says which request it belongs to, so requests have
 * to run one after another.
 */
using System.Globalization;

namespace Velmora.Game.VuvoVivovaRIR;

/// <param name="signature">Set on success.</param>
public sealed record GameCenterIdentityResponse(GameCenterSignature? signature, string? error = null, long errorCode = 0, bool isNetworkError = false);

/// <summary>The platform's answer: "method;player;key;signature;salt;time".</summary>
public sealed record GCIdentity(string methodType, string playerId, string publicKey, string signature, string salt, ulong timestamp)
{
    /// <summary>None when the text is no identity.</summary>
    public static GCIdentity? Read(string text) =>
        text.Split(';') is [var method, var player, var key, var signature, var salt, var time, ..]
        && ulong.TryParse(time, CultureInfo.InvariantCulture, out var timestamp)
            ? new(method, player, key, signature, salt, timestamp)
            : null;
}

/// <summary>The platform's refusal: "code;description", or only a description.</summary>
public sealed record GCIdentityError(long code, string description)
{
    private const long NotConnected = -1009;
    private const long ConnectionLost = -1005;

    /// <summary>
    /// These two codes become a network error, for which the login offers a retry; other codes
    /// count as a refusal by the platform.
    /// </summary>
    public bool IsNetworkError => code is NotConnected or ConnectionLost;

    /// <summary>
    /// "-1009;Offline" gives code -1009 and "Offline". "abc;Offline" gives code 0, because the
    /// number cannot be read, and a text without a semicolon gives code 0 with the whole text as
    /// description.
    /// </summary>
    public static GCIdentityError Read(string text) => text.Split(';') is [var code, var description, ..]
        ? new(long.TryParse(code, CultureInfo.InvariantCulture, out var number) ? number : 0, description)
        : new(0, text);
}

/// <summary>Asks the platform to prove who plays. The answer comes as a message to the receiver's object.</summary>
public sealed class GameCenterIdentityRequest : Promise<GameCenterIdentityResponse>
{
    public GameCenterIdentityRequest(bool useDeprecatedMethod)
    {
        var receiver = GameCenterIdentityReceiver.Instance;
        // Subscribed before GenerateIdentity is called, so that an answer arriving during that
        // call is not missed.
        receiver.IdentitySuccess += Take;
        receiver.IdentityError += Fail;
        // The receiver outlives the request, so a finished request must let go of it or it would
        // go on hearing the answers to later ones.
        Done(() =>
        {
            receiver.IdentitySuccess -= Take;
            receiver.IdentityError -= Fail;
        });
        GameCenter.GenerateIdentity(receiver.Object.Name, useDeprecatedMethod);
    }

    private void Take(string text)
    {
        // An identity needs at least six fields and an unsigned number in the sixth; further
        // fields are ignored. Anything else is treated as a refusal although it came as a success
        // message.
        if (GCIdentity.Read(text) is not { } identity)
        {
            // It may hold half a signature, which is nothing for the log.
            Refuse(text);
            return;
        }

        TembricIdDebug.LogDebug("The Game Center identity was received");
        Resolve(new(new()
        {
            playerId = identity.playerId,
            publicKey = identity.publicKey,
            signature = identity.signature,
            salt = identity.salt,
            timestamp = identity.timestamp,
        }));
    }

    private void Fail(string text)
    {
        TembricIdDebug.LogError($"GCIdentity error = {text}");
        Refuse(text);
    }

    private void Refuse(string text)
    {
        var error = GCIdentityError.Read(text);
        // A null signature is what marks failure for the caller; the network flag is worked out
        // from the code.
        Resolve(new(null, error.description, error.code, error.IsNetworkError));
    }
}

/// <summary>Hears the platform's messages.</summary>
public sealed class GameCenterIdentityReceiver : Behaviour
{
    public event Action<string>? IdentitySuccess;

    public event Action<string>? IdentityError;

    public static GameCenterIdentityReceiver Instance => TembricIdEngineComponent.Instance.Object.GetOrAdd<GameCenterIdentityReceiver>();

    /// <summary>
    /// The platform finds this method and OnIdentityError by name through a message, so renaming
    /// either breaks the link with the native side.
    /// </summary>
    public void OnIdentitySuccess(string text) => IdentitySuccess?.Invoke(text);

    public void OnIdentityError(string text) => IdentityError?.Invoke(text);
}

/// <summary>The platform's Game Center, as far as it has one.</summary>
public static class GameCenter
{
    public const string NativeClassName = "velmora.gamecenter.Identity";

    public static bool IsAuthenticated => Native.CallStatic<bool>("isAuthenticated");

    public static string? UserName => Native.CallStatic<string>("getUserName");

    private static NativeClass Native => Stage.Current.Device.Native(NativeClassName);

    /// <param name="receiver">The name of the object that hears the answer.</param>
    public static void GenerateIdentity(string receiver, bool useDeprecatedMethod)
    {
        // Where the device has no such native call, the refusal travels the same way as a real
        // one. It has no semicolon, so it is read as code 0 and is not a network error.
        if (Native.Answers.ContainsKey("generateIdentity"))
        {
            Native.CallStatic("generateIdentity", receiver, useDeprecatedMethod);
        }
        else
        {
            Stage.Current.SendMessage(receiver, nameof(GameCenterIdentityReceiver.OnIdentityError), "Platform is not supported");
        }
    }
}
