namespace Velmora.Game.Net;

/// <summary>A failure code as the server describes it.</summary>
public sealed record ServerErr(string name, string descr, ushort id);
