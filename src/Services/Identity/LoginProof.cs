namespace Velmora.Services;

/// <summary>A kind of login ("di", "qx", "fb", "db") and the id it proves.</summary>
internal sealed record LoginProof(string Kind, string Id);
