namespace Velmora.Services;

/// <summary>Bytes that a client has sent and the services have dealt with, and bytes that they have sent it.</summary>
public readonly record struct Traffic(long Heard, long Told);
