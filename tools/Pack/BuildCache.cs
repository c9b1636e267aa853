using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace Velmora.Pack;

/// <summary>Keeps what takes long to make (drawn pictures, pages, sounds) under the hash of what it was made from.</summary>
public sealed class BuildCache(string folder)
{
    private static readonly TimeSpan Kept = TimeSpan.FromDays(3);

    /// <summary>One folder for all copies of the repository on this machine: what one has drawn, the others need not.</summary>
    public static string SharedFolder =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "velmora-pack");

    /// <summary>Another one when the code that draws, or a package it uses, has changed.</summary>
    private static readonly string DrawingVersion =
        typeof(BuildCache).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(data => data.Key == nameof(DrawingVersion)).Value!;

    /// <summary>For drawn pictures, pages and letters.</summary>
    public static string Key(params ReadOnlySpan<string> sources) => Key(DrawingVersion, sources);

    /// <summary>For what else a type's program makes.</summary>
    public static string KeyFor(Type maker, params ReadOnlySpan<string> sources) => Key(maker.Module.ModuleVersionId.ToString(), sources);

    private static string Key(string version, ReadOnlySpan<string> sources)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(version));
        foreach (var source in sources)
            hash.AppendData(SHA256.HashData(Encoding.UTF8.GetBytes(source)));
        return Convert.ToHexString(hash.GetHashAndReset())[..32];
    }

    public byte[] Get(string key, Func<byte[]> make)
    {
        var file = Path.Combine(folder, key);
        if (File.Exists(file))
        {
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
            return File.ReadAllBytes(file);
        }
        var made = make();
        Directory.CreateDirectory(folder);
        // Two packs may hold the same picture and make it at the same time.
        var unfinished = $"{file}.{Guid.NewGuid():N}";
        File.WriteAllBytes(unfinished, made);
        File.Move(unfinished, file, overwrite: true);
        return made;
    }

    public void RemoveOld()
    {
        if (!Directory.Exists(folder))
            return;
        foreach (var file in Directory.GetFiles(folder))
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(file) > Kept)
                File.Delete(file);
    }
}
