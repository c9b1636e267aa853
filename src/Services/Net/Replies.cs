namespace Velmora.Services;

/// <summary>The short messages of both apps, ready to send.</summary>
internal static class Replies
{
    public static byte[] Heartbeat { get; } = Fixed(MessageId.ClientAppActiveTickCB, _ => { });

    public static byte[] Kicked(FailureCode code) => Failure(MessageId.ClientKicked, code);

    public static byte[] Failure(ushort message, FailureCode code) =>
        Fixed(message, writer => writer.WriteUInt16((ushort)code));

    public static byte[] Returned(ulong uuid) =>
        Variable(MessageId.ClientReloginBaseappSuccessfully, writer => writer.WriteUInt64(uuid));

    public static byte[] Raw(ushort message, byte[] body) => Variable(message, writer => writer.WriteBytes(body));

    /// <summary>Our versions and digests, or what does not fit.</summary>
    public static byte[] Hello(ReadOnlyMemory<byte> body, int componentType)
    {
        var reader = new WireReader(body.Span);
        var clientVersion = reader.ReadString();
        var scriptVersion = reader.ReadString();
        reader.ReadBlob();
        reader.ExpectEnd();
        if (clientVersion != Publication.ClientVersion)
        {
            return Variable(MessageId.ClientVersionNotMatch, writer => writer.WriteString(Publication.ClientVersion));
        }

        if (scriptVersion != Publication.ScriptVersion)
        {
            return Variable(MessageId.ClientScriptVersionNotMatch, writer => writer.WriteString(Publication.ScriptVersion));
        }

        return Variable(MessageId.ClientHelloCB, writer =>
        {
            writer.WriteString(Publication.ClientVersion);
            writer.WriteString(Publication.ScriptVersion);
            writer.WriteString(Publication.ProtocolDigest);
            writer.WriteString(Publication.DefinitionDigest);
            writer.WriteInt32(componentType);
        });
    }

    public static byte[] Variable(ushort message, Action<WireWriter> write)
    {
        var writer = new WireWriter();
        var start = writer.Begin(message);
        write(writer);
        writer.End(start);
        return writer.ToArray();
    }

    private static byte[] Fixed(ushort message, Action<WireWriter> write)
    {
        var writer = new WireWriter();
        writer.WriteUInt16(message);
        write(writer);
        return writer.ToArray();
    }
}
