using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace Velmora.Pack;

/// <summary>Keeps what takes long to make (drawn pictures, pages, sounds) under the hash of what it was made from.</summary>
public sealed class BuildCache(string folder)
{
    private const string LockFile = "lock";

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
        {
            hash.AppendData(SHA256.HashData(Encoding.UTF8.GetBytes(source)));
        }

        return Convert.ToHexString(hash.GetHashAndReset())[..32];
    }

    public byte[] Get(string key, Func<byte[]> make)
    {
        using var stored = Open(key, make);
        var bytes = new byte[stored.Length];
        stored.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>For what is too large to be held until it is needed.</summary>
    public FileStream Open(string key, Func<byte[]> make)
    {
        var file = Path.Combine(folder, key);
        if (File.Exists(file))
        {
            File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
        }
        else
        {
            Directory.CreateDirectory(folder);
            // Two packs may hold the same picture and make it at the same time.
            var unfinished = $"{file}.{Guid.NewGuid():N}";
            File.WriteAllBytes(unfinished, make());
            File.Move(unfinished, file, overwrite: true);
        }
        return Open(key);
    }

    /// <summary>What is known to be there.</summary>
    public FileStream Open(string key) => new(Path.Combine(folder, key), FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);

    /// <summary>
    /// Waits until no other build packs: two at once would want twice the memory and draw the same things,
    /// the second one finds them done.
    /// </summary>
    public IDisposable Lock()
    {
        Directory.CreateDirectory(folder);
        for (var wait = 0; ; wait++)
        {
            try
            {
                return new FileStream(Path.Combine(folder, LockFile), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            // As long as it takes: the system frees the file of a build that ends, however it ends.
            catch (IOException) when (File.Exists(Path.Combine(folder, LockFile)))
            {
                if (wait == 100)
                {
                    Console.WriteLine("Waiting for another build to finish packing");
                }

                Thread.Sleep(50);
            }
        }
    }

    public void RemoveOld()
    {
        if (!Directory.Exists(folder))
        {
            return;
        }

        foreach (var file in Directory.GetFiles(folder))
        {
            if (Path.GetFileName(file) != LockFile && DateTime.UtcNow - File.GetLastWriteTimeUtc(file) > Kept)
            {
                File.Delete(file);
            }
        }
    }
}
