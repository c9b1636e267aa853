using System.IO.Hashing;
using System.Security.Cryptography;
using System.Text;

namespace Velmora.Engine;

/// <summary>
/// Bundles of content from the web, kept on disk by path, version and checksum. Who serves them does not matter: the same
/// bundle from another host or port is the same file.
/// </summary>
public sealed class BundleCache
{
    private readonly Stage _stage;

    internal BundleCache(Stage stage) => _stage = stage;

    /// <summary>The folder can be used.</summary>
    public bool IsReady => true;

    public string Folder => Path.Combine(_stage.Device.DataFolder, "Bundles");

    public bool Has(string address, uint version, uint crc) => File.Exists(FileOf(address, version, crc));

    /// <summary>Throws all kept bundles away; loaded ones stay in use.</summary>
    public void Clear()
    {
        if (Directory.Exists(Folder))
        {
            Directory.Delete(Folder, recursive: true);
        }
    }

    /// <summary>Deletes every kept bundle but these.</summary>
    public void KeepOnly(IEnumerable<(string Address, uint Version, uint Crc)> wanted)
    {
        var files = wanted.Select(bundle => FileOf(bundle.Address, bundle.Version, bundle.Crc)).ToHashSet();
        try
        {
            foreach (var file in Directory.Exists(Folder) ? Directory.GetFiles(Folder) : [])
            {
                if (!files.Contains(file))
                {
                    File.Delete(file);
                }
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, "Old bundles stay on the disk");
        }
    }

    /// <summary>Brings a bundle from disk, or from the web when the disk has no sound copy.</summary>
    /// <param name="crc">CRC-32 of its file; 0 takes any content.</param>
    public BundleRequest Load(string address, uint version, uint crc)
    {
        var request = new BundleRequest(address);
        using var main = _stage.MakeThisTheMainThread();
        Run(request, FileOf(address, version, crc), crc);
        return request;
    }

    private static string NameOf(string address) => address[(address.LastIndexOf('/') + 1)..];

    private static string KeyOf(string address)
    {
        var path = Uri.TryCreate(address, UriKind.Absolute, out var known) ? known.PathAndQuery : address;
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(path)).AsSpan(0, 16));
    }

    private string FileOf(string address, uint version, uint crc) => Path.Combine(Folder, $"{KeyOf(address)}-{version}-{crc:x8}");

    private async void Run(BundleRequest request, string file, uint crc)
    {
        AssetPack? pack = null;
        var error = "";
        try
        {
            pack = await _stage.Background.Run(() => FromDisk(request.Address, file, crc));
            if (pack is null && request.IsAborted)
            {
                error = "Request aborted";
            }
            else if (pack is null)
            {
                request.Download = _stage.Web.Get(request.Address);
                var answer = await request.Download.Completion;
                if (answer.Succeeded)
                {
                    pack = await _stage.Background.Run(() => FromWeb(request.Address, file, crc, answer.Bytes));
                }
                else
                {
                    error = answer.Error;
                }
            }
        }
        catch (Exception failure)
        {
            error = failure.Message;
        }

        _stage.Post(() => request.End(pack, error));
    }

    private AssetPack? FromDisk(string address, string file, uint crc)
    {
        if (!File.Exists(file))
        {
            return null;
        }

        try
        {
            using var kept = File.OpenRead(file);
            if (IsSound(kept, crc))
            {
                return Open(AssetPack.Open(NameOf(address), file));
            }

            Log.Warning($"The kept bundle {NameOf(address)} is damaged and comes from the web again.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Exception(error, $"The kept bundle {NameOf(address)} comes from the web again");
        }

        return null;
    }

    private AssetPack FromWeb(string address, string file, uint crc, byte[] bytes)
    {
        if (!IsSound(new MemoryStream(bytes), crc))
        {
            throw new InvalidDataException($"CRC mismatch: expected {crc:x8}, got {Crc32.HashToUInt32(bytes):x8}");
        }

        var pack = new AssetPack(NameOf(address), new MemoryStream(bytes));
        try
        {
            AtomicFile.Write(file, bytes);

            // From the disk it takes no memory but for what is shown.
            var kept = AssetPack.Open(pack.Name, file);
            pack.Dispose();
            pack = kept;
            foreach (var old in Directory.EnumerateFiles(Folder, KeyOf(address) + "-*").Where(f => f != file))
            {
                File.Delete(old);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, $"The bundle {pack.Name} is used but not kept");
        }

        return Open(pack);
    }

    private AssetPack Open(AssetPack pack)
    {
        if (_stage.Renderer.Pages.LoadsAhead)
        {
            // Its first pictures may be asked for before they are all ready: then they come at once.
            ThreadPool.UnsafeQueueUserWorkItem(opened => opened.DecodePages(_stage), pack, preferLocal: false);
        }

        return pack;
    }

    private static bool IsSound(Stream content, uint crc)
    {
        if (crc == 0)
        {
            return true;
        }

        var check = new Crc32();
        check.Append(content);
        return check.GetCurrentHashAsUInt32() == crc;
    }
}
