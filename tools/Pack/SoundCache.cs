using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Velmora.Pack;

/// <summary>Keeps rendered sounds by the hash of their recipe, for making one takes much longer than reading it.</summary>
public sealed class SoundCache(string folder)
{
    private readonly ConcurrentDictionary<string, Lazy<byte[]>> _wavs = new();

    public byte[] Get(string recipePath)
    {
        var recipe = File.ReadAllBytes(recipePath);
        var key = Convert.ToHexString(SHA256.HashData([.. typeof(SoundCache).Module.ModuleVersionId.ToByteArray(), .. recipe]))[..32];
        return _wavs.GetOrAdd(key, k => new Lazy<byte[]>(() => ReadOrRender(recipePath, recipe, Path.Combine(folder, k + ".wav")))).Value;
    }

    /// <summary>Tidies up after a full build, when every sound that exists has been asked for.</summary>
    public void RemoveUnused(bool allUsed)
    {
        if (!allUsed || !Directory.Exists(folder))
            return;
        foreach (var file in Directory.GetFiles(folder))
            if (!_wavs.ContainsKey(Path.GetFileNameWithoutExtension(file)))
                File.Delete(file);
    }

    private static byte[] ReadOrRender(string recipePath, byte[] recipe, string cached)
    {
        if (File.Exists(cached))
            return File.ReadAllBytes(cached);
        var wav = Sound.Synthesiser.Render(recipePath, recipe);
        Directory.CreateDirectory(Path.GetDirectoryName(cached)!);
        File.WriteAllBytes(cached + ".new", wav);
        File.Move(cached + ".new", cached, overwrite: true);
        return wav;
    }
}
