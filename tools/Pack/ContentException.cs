namespace Velmora.Pack;

/// <summary>A content file that cannot be packed, and why.</summary>
public sealed class ContentException(string file, string message, Exception? cause = null) : Exception(message, cause)
{
    public string File { get; } = file;
}
