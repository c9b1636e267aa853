namespace Velmora.Engine;

/// <summary>Everything loaded by name: pictures, templates, sounds, tables, texts, from the built-in pack and from bundles.</summary>
public sealed class Assets(Stage stage) : IDisposable
{
    private readonly List<AssetPack> _packs = [];

    public IReadOnlyList<AssetPack> Packs => _packs;

    /// <summary>Adds a pack; what it holds is found before equal names in packs added earlier.</summary>
    public void Add(AssetPack pack)
    {
        _packs.Add(pack);
        stage.Invalidate();
        if (pack.Entries("texts/").Any())
        {
            stage.Texts.Reload();
        }
    }

    /// <summary>Takes a pack away and frees its pictures.</summary>
    public void Remove(AssetPack pack)
    {
        if (_packs.Remove(pack))
        {
            pack.Dispose();
            stage.Invalidate();
        }
    }

    /// <summary>Takes a pack away whose pictures may still be shown; they are freed with the last that shows them.</summary>
    public void Release(AssetPack pack)
    {
        if (_packs.Remove(pack))
        {
            stage.Invalidate();
        }
    }

    /// <summary>Frees the memory of pictures that nothing shows any more; they come back when something does.</summary>
    public void ReleaseUnused()
    {
        stage.Renderer.Pages.DropUnused(frames: 1);
        Leftovers.CollectAll();
    }

    public AssetPack? Pack(string name) => _packs.Find(p => p.Name == name);

    public Sprite? FindSprite(string name) => Find(p => p.Sprite(name));

    /// <summary>A picture by name; a missing one is logged and comes back as null, which draws nothing.</summary>
    public Sprite? Sprite(string name) => FindSprite(name) ?? Missing<Sprite>("picture", name);

    public Template? FindTemplate(string name) => Find(p => p.Template(name));

    public Template? Template(string name) => FindTemplate(name) ?? Missing<Template>("template", name);

    /// <summary>The text of a data table.</summary>
    public string? Table(string name) => Text($"tables/{name}.json");

    /// <summary>The text of any entry.</summary>
    public string? Text(string path) => Find(p => p.Text(path));

    /// <summary>Raw bytes of any entry.</summary>
    public byte[]? Bytes(string path) => Find(p => p.Bytes(path));

    public void Dispose()
    {
        foreach (var pack in _packs)
        {
            pack.Dispose();
        }

        _packs.Clear();
    }

    private static T? Missing<T>(string kind, string name)
        where T : class
    {
        Log.Error($"No {kind} is named \"{name}\".");
        return null;
    }

    private T? Find<T>(Func<AssetPack, T?> look)
        where T : class
    {
        for (var i = _packs.Count - 1; i >= 0; i--)
        {
            if (look(_packs[i]) is { } found)
            {
                return found;
            }
        }

        return null;
    }
}
