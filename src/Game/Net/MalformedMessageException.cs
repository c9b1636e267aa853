namespace Velmora.Game.Net;

/// <summary>Bytes from the server that cannot be what they claim to be. The connection they came by is closed.</summary>
public sealed class MalformedMessageException(string message) : Exception(message);
