namespace Velmora.Game;

/// <summary>The local settings file of the device.</summary>
public sealed class LocalStorage
{
    public AuthorizeType lastAuthorizeType { get; set; } = AuthorizeType.NAN;

    public void SaveAll()
    {
    }
}
