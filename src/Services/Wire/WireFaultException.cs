namespace Velmora.Services;

/// <summary>What arrived does not follow the protocol; the connection it came by is closed.</summary>
public sealed class WireFaultException(string message) : Exception(message);
