namespace Velmora.Services;

/// <summary>
/// Ids of all messages. Those marked fixed are known to every client before it has read the list;
/// the others may change, which changes the digest and makes clients read the list anew.
/// </summary>
public static class MessageId
{
    public const ushort LoginappHello = 4; // fixed
    public const ushort LoginappImportClientMessages = 5; // fixed
    public const ushort LoginappLogin = 10;
    public const ushort LoginappClientActiveTick = 11;
    public const ushort LoginappImportServerErrors = 12;

    public const ushort BaseappHello = 200; // fixed
    public const ushort BaseappLogin = 201;
    public const ushort BaseappRelogin = 202;
    public const ushort BaseappClientActiveTick = 203;
    public const ushort EntityRemoteMethodCall = 204;
    public const ushort BaseappImportClientMessages = 207; // fixed
    public const ushort BaseappImportEntityDef = 208; // fixed

    public const ushort ClientAppActiveTickCB = 501;
    public const ushort ClientLoginFailed = 502;
    public const ushort ClientLoginSuccessfully = 503;
    public const ushort ClientLoginBaseappFailed = 504;
    public const ushort ClientReloginBaseappFailed = 505;
    public const ushort ClientReloginBaseappSuccessfully = 506;
    public const ushort ClientCreatedProxies = 507;
    public const ushort ClientUpdatePropertys = 508;
    public const ushort ClientRemoteMethodCall = 509;
    public const ushort ClientEntityDestroyed = 510;
    public const ushort ClientKicked = 511;
    public const ushort ClientImportServerErrorsDescr = 512;
    public const ushort ClientImportClientEntityDef = 513;
    public const ushort ClientImportClientMessages = 518; // fixed
    public const ushort ClientHelloCB = 521; // fixed
    public const ushort ClientScriptVersionNotMatch = 522; // fixed
    public const ushort ClientVersionNotMatch = 523; // fixed
}
