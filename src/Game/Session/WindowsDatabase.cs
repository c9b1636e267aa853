namespace Velmora.Game;

/// <summary>The templates of the windows that open over the strip; each is named like its window's class.</summary>
public sealed class WindowsDatabase
{
    public List<string> windowsList { get; set; } = [];

    public string? Find(Type window) => windowsList.Find(name => name[(name.LastIndexOf('/') + 1)..] == window.Name);
}
