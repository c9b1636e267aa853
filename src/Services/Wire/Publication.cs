/*
 * Builds, once when the class is first used, the byte blocks that describe the protocol to a
 * client. The message tables feed MessageList, FailureTexts feeds ErrorList, and AccountInterface
 * feeds Definition, which writes the type aliases first and then uses their ids for properties and
 * methods. The digests are taken over the finished blocks, so a changed message, error text or
 * definition changes the matching digest. Static initializers run from top to bottom: the tables
 * must stay above the blocks, and the blocks above the digests.
 */
using System.Security.Cryptography;
using Velmora.GameData;

namespace Velmora.Services;

/// <summary>
/// What a client is told about the protocol: lists of messages, error texts, the entity definition,
/// and the digests by which it knows that its copy is still good.
/// </summary>
public static class Publication
{
    /// <summary>
    /// Neither version is part of the published blocks, so changing one leaves both digests as they
    /// are.
    /// </summary>
    public const string ClientVersion = "1.3.12";
    public const string ScriptVersion = "0.1.0";

    private const byte UInt16Type = 3;
    private const byte UInt64Type = 5;
    private const byte Int32Type = 8;
    private const byte StringType = 1;
    /// <summary>
    /// Lies above the ids that IdOf gives to the plain kinds, the highest being 14, so an alias
    /// can't be mistaken for one of them.
    /// </summary>
    private const ushort FirstAliasId = 21;
    private const short NoAlias = -1;

    /// <summary>
    /// MessageList appends these to the messages of either app. An entry of fixed length states the
    /// size of its arguments: 2 for one UInt16, 4 for one Int32.
    /// </summary>
    private static readonly MessageInfo[] ToClient =
    [
        new(MessageId.ClientAppActiveTickCB, "Client_onAppActiveTickCB", 0),
        new(MessageId.ClientLoginFailed, "Client_onLoginFailed", MessageInfo.Variable),
        new(MessageId.ClientLoginSuccessfully, "Client_onLoginSuccessfully", MessageInfo.Variable),
        new(MessageId.ClientLoginBaseappFailed, "Client_onLoginBaseappFailed", 2, UInt16Type),
        new(MessageId.ClientReloginBaseappFailed, "Client_onReloginBaseappFailed", 2, UInt16Type),
        new(MessageId.ClientReloginBaseappSuccessfully, "Client_onReloginBaseappSuccessfully", MessageInfo.Variable),
        new(MessageId.ClientCreatedProxies, "Client_onCreatedProxies", MessageInfo.Variable, UInt64Type, Int32Type, StringType),
        new(MessageId.ClientUpdatePropertys, "Client_onUpdatePropertys", MessageInfo.Variable),
        new(MessageId.ClientRemoteMethodCall, "Client_onRemoteMethodCall", MessageInfo.Variable),
        new(MessageId.ClientEntityDestroyed, "Client_onEntityDestroyed", 4, Int32Type),
        new(MessageId.ClientKicked, "Client_onKicked", 2, UInt16Type),
        new(MessageId.ClientImportServerErrorsDescr, "Client_onImportServerErrorsDescr", MessageInfo.Variable),
        new(MessageId.ClientImportClientEntityDef, "Client_onImportClientEntityDef", MessageInfo.Variable),
        new(MessageId.ClientImportClientMessages, "Client_onImportClientMessages", MessageInfo.Variable),
        new(MessageId.ClientHelloCB, "Client_onHelloCB", MessageInfo.Variable),
        new(MessageId.ClientScriptVersionNotMatch, "Client_onScriptVersionNotMatch", MessageInfo.Variable),
        new(MessageId.ClientVersionNotMatch, "Client_onVersionNotMatch", MessageInfo.Variable),
    ];

    public static IReadOnlyList<MessageInfo> ToLoginApp { get; } =
    [
        new(MessageId.LoginappHello, "Loginapp_hello", MessageInfo.Variable),
        new(MessageId.LoginappImportClientMessages, "Loginapp_importClientMessages", 0),
        new(MessageId.LoginappLogin, "Loginapp_login", MessageInfo.Variable),
        new(MessageId.LoginappClientActiveTick, "Loginapp_onClientActiveTick", 0),
        new(MessageId.LoginappImportServerErrors, "Loginapp_importServerErrorsDescr", 0),
    ];

    public static IReadOnlyList<MessageInfo> ToBaseApp { get; } =
    [
        new(MessageId.BaseappHello, "Baseapp_hello", MessageInfo.Variable),
        new(MessageId.BaseappLogin, "Baseapp_loginBaseapp", MessageInfo.Variable),
        new(MessageId.BaseappRelogin, "Baseapp_reloginBaseapp", MessageInfo.Variable),
        new(MessageId.BaseappClientActiveTick, "Baseapp_onClientActiveTick", 0),
        new(MessageId.EntityRemoteMethodCall, "Entity_onRemoteMethodCall", MessageInfo.Variable),
        new(MessageId.BaseappImportClientMessages, "Baseapp_importClientMessages", 0),
        new(MessageId.BaseappImportEntityDef, "Baseapp_importClientEntityDef", 0),
    ];

    public static byte[] LoginAppMessages { get; } = MessageList(ToLoginApp);

    public static byte[] BaseAppMessages { get; } = MessageList(ToBaseApp);

    public static byte[] ErrorTexts { get; } = ErrorList();

    public static byte[] EntityDefinition { get; } = Definition();

    /// <summary>
    /// Covers the lists of both apps, so a client gets the same digest from either. The entity
    /// definition is left out and has its own.
    /// </summary>
    public static string ProtocolDigest { get; } = Digest([.. LoginAppMessages, .. BaseAppMessages, .. ErrorTexts]);

    public static string DefinitionDigest { get; } = Digest(EntityDefinition);

    // Both lists carry every message to the client: it keeps one table for the two apps.
    private static byte[] MessageList(IReadOnlyList<MessageInfo> toApp)
    {
        var writer = new WireWriter();
        // Counts both tables: 5 + 17 = 22 messages for the login app, 7 + 17 = 24 for the base
        // app.
        writer.WriteUInt16((ushort)(toApp.Count + ToClient.Length));
        foreach (var message in toApp.Concat(ToClient))
        {
            writer.WriteUInt16(message.Id);
            writer.WriteInt16(message.Length);
            writer.WriteString(message.Name);
            // Only a variable length without types gives -1. Client_onLoginFailed is such a
            // message; Client_onCreatedProxies is variable too but lists three types, so it gets
            // 0.
            writer.WriteInt8(message.ArgsType);
            writer.WriteUInt8((byte)message.TypeIds.Length);
            writer.WriteBytes(message.TypeIds);
        }

        return writer.ToArray();
    }

    private static byte[] ErrorList()
    {
        var writer = new WireWriter();
        writer.WriteUInt16((ushort)FailureTexts.All.Count);
        foreach (var (code, text) in FailureTexts.All)
        {
            writer.WriteUInt16((ushort)code);
            // The name of the enum member itself is sent, so renaming a member changes this block
            // and ProtocolDigest.
            writer.WriteUnicode(code.ToString());
            writer.WriteUnicode(text);
        }

        return writer.ToArray();
    }

    private static byte[] Definition()
    {
        var writer = new WireWriter();
        // Must come first: it puts the aliases at the head of the block and returns the lookup
        // that the properties and arguments below need.
        var typeIds = WriteAliases(writer);

        writer.WriteString(AccountInterface.EntityName);
        writer.WriteUInt16(1);
        // The counts stand in the order in which the lists follow. Nothing separates the lists, so
        // a reader depends on these numbers to find where each ends.
        writer.WriteUInt16((ushort)AccountInterface.Properties.Count);
        writer.WriteUInt16((ushort)AccountInterface.ClientMethods.Count);
        writer.WriteUInt16((ushort)AccountInterface.BaseMethods.Count);
        writer.WriteUInt16(0);

        for (var i = 0; i < AccountInterface.Properties.Count; i++)
        {
            var property = AccountInterface.Properties[i];
            writer.WriteUInt16(AccountIds.IdAt(i));
            writer.WriteUInt32(property.Flags);
            writer.WriteInt16(NoAlias);
            writer.WriteString(property.Name);
            writer.WriteString(property.Default);
            writer.WriteUInt16(typeIds(property.Type));
        }

        WriteMethods(AccountInterface.ClientMethods);
        WriteMethods(AccountInterface.BaseMethods);
        return writer.ToArray();

        void WriteMethods(IReadOnlyList<WireMethod> methods)
        {
            for (var i = 0; i < methods.Count; i++)
            {
                // Numbering starts at 1 again for each list, so a client method and a base method
                // can have the same id. AccountIds.BaseMethod turns the base ones back into
                // methods.
                writer.WriteUInt16(AccountIds.IdAt(i));
                writer.WriteInt16(NoAlias);
                writer.WriteString(methods[i].Name);
                writer.WriteUInt8((byte)methods[i].Arguments.Count);
                foreach (var argument in methods[i].Arguments)
                {
                    writer.WriteUInt16(typeIds(argument.Type));
                }
            }
        }
    }

    private static Func<WireType, ushort> WriteAliases(WireWriter writer)
    {
        var aliases = new Dictionary<WireType, ushort>();
        writer.WriteUInt16((ushort)AccountInterface.Types.All.Count);
        foreach (var type in AccountInterface.Types.All)
        {
            // The dictionary grows by one with each type, so the first gets 21, the second 22, and
            // so on in the order of Types.All.
            var id = (ushort)(FirstAliasId + aliases.Count);
            // Entered before its parts are written, so a type may refer to itself. Any other array
            // or record it uses must stand earlier in Types.All, or IdOf throws
            // KeyNotFoundException.
            aliases.Add(type, id);
            writer.WriteUInt16(id);
            writer.WriteString(type.Kind == WireKind.Array ? "ARRAY" : "FIXED_DICT");
            writer.WriteString(type.Name);
            if (type.Item is { } item)
            {
                // An array's entry ends with the id of its item type; the field count and fields
                // below belong to records only.
                writer.WriteUInt16(IdOf(item));
                continue;
            }

            writer.WriteUInt8((byte)type.Fields.Count);
            writer.WriteString("");
            foreach (var field in type.Fields)
            {
                writer.WriteString(field.Name);
                writer.WriteUInt16(IdOf(field.Type));
            }
        }

        return IdOf;

        // Bool shares id 2 with UInt8, in step with WireValues, which writes it as one byte.
        // Arrays and records reach the last arm and are found by their alias.
        ushort IdOf(WireType type) => type.Kind switch
        {
            WireKind.UInt8 or WireKind.Bool => 2,
            WireKind.UInt16 => UInt16Type,
            WireKind.UInt32 => 4,
            WireKind.UInt64 => UInt64Type,
            WireKind.Int8 => 6,
            WireKind.Int16 => 7,
            WireKind.Int32 => Int32Type,
            WireKind.Int64 => 9,
            WireKind.Unicode => 12,
            WireKind.Float => 13,
            WireKind.Double => 14,
            _ => aliases[type],
        };
    }

    /// <summary>
    /// Gives 32 lower-case hex digits, two for each of the 16 bytes of the hash.
    /// </summary>
    private static string Digest(byte[] published) => Convert.ToHexStringLower(MD5.HashData(published));
}
