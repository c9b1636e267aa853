namespace Velmora.Services;

/// <param name="Length">Body length, or <see cref="Variable"/> when a length field precedes the body.</param>
/// <param name="TypeIds">Types of a typed message's arguments; none for a raw body.</param>
public sealed record MessageInfo(ushort Id, string Name, short Length, params byte[] TypeIds)
{
    public const short Variable = -1;

    /// <summary>Negative tells the client to hand the raw body to its handler.</summary>
    public sbyte ArgsType => Length == Variable && TypeIds.Length == 0 ? (sbyte)-1 : (sbyte)0;
}
