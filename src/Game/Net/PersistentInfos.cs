/*
 * Caches the server's message, entity and error descriptions on disk and gives them back to
 * EntityNetApp at the next start. The constructor runs loadAll and keeps the outcome in _isGood.
 * The digest file is read first, as its own name holds no digest; its content completes the names
 * of the four data files. When onServerDigest gets a new digest, the old files go and the new
 * digest is stored. The onImport methods must come after that, because they name their files by
 * _digest.
 */
using System.Text;

namespace Velmora.Game.Net;

/// <summary>
/// Keeps what the server described in files, so that the next start need not ask. They belong to the client's
/// versions, the login address and the server's digest of its definitions.
/// </summary>
public sealed class PersistentInfos
{
    /// <summary>
    /// The order matters: loadAll hands the bodies to the import by position and has a different
    /// rule for the last one.
    /// </summary>
    private static readonly string[] DataFiles =
        ["loginapp_clientMessages.", "baseapp_clientMessages.", "clientEntityDef.", "serverErrorsDescr."];

    private readonly string _persistentDataPath;
    private readonly EntityNetApp _app = EntityNetApp.getSingleton();
    /// <summary>
    /// Part of the data files' names, so delete the files of the old digest before changing it, or
    /// they can no longer be found.
    /// </summary>
    private string _digest = "";

    public PersistentInfos(string path)
    {
        _persistentDataPath = path;
        installEvents();
        _isGood = loadAll();
    }

    /// <summary>
    /// Settled at construction; later imports and deletions do not change it.
    /// </summary>
    public bool _isGood { get; }

    private string SuffixBase
    {
        get
        {
            var args = _app.getInitArgs();
            return $"{_app.clientVersion}.{_app.clientScriptVersion}.{args.ip}.{args.port}";
        }
    }

    private string DigestFile => "entitynet.digest." + SuffixBase;

    private string Suffix => _digest + "." + SuffixBase;

    public void installEvents()
    {
    }

    public void onServerDigest(string currserver, string serverProtocolMD5, string serverEntitydefMD5)
    {
        // The baseapp's digest is passed over. The two halves are compared as one string, so a
        // change in either is enough to renew the cache.
        if (currserver == "baseapp" || _digest == serverProtocolMD5 + serverEntitydefMD5)
        {
            return;
        }

        // Must come before the assignment: the deletion finds the old files by the old digest and
        // then empties it.
        clearMessageFiles();
        _digest = serverProtocolMD5 + serverEntitydefMD5;
        createFile(_persistentDataPath, DigestFile, Encoding.ASCII.GetBytes(_digest));
    }

    /// <summary>
    /// A server name other than "loginapp" files the messages as those of the baseapp.
    /// </summary>
    public void onImportClientMessages(string currserver, byte[] stream) => createFile(
        _persistentDataPath, (currserver == "loginapp" ? DataFiles[0] : DataFiles[1]) + Suffix, stream);

    public void onImportClientEntityDef(byte[] stream) => createFile(_persistentDataPath, DataFiles[2] + Suffix, stream);

    public void onImportServerErrorsDescr(byte[] stream) => createFile(_persistentDataPath, DataFiles[3] + Suffix, stream);

    public void onVersionNotMatch(string verInfo, string serVerInfo) => clearMessageFiles();

    public void onScriptVersionNotMatch(string verInfo, string serVerInfo) => clearMessageFiles();

    /// <summary>Forgets the definitions on the device and in memory.</summary>
    public void clearMessageFiles()
    {
        deleteFiles();
        _app.resetMessages();
    }

    /// <summary>
    /// Forgets the definitions on the device only: the running session still needs those in memory. The next login
    /// imports them again.
    /// </summary>
    public void deleteFiles()
    {
        deleteFile(_persistentDataPath, DigestFile);
        foreach (var name in DataFiles)
        {
            deleteFile(_persistentDataPath, name + Suffix);
        }

        // Comes last because Suffix needs the digest in the loop above. Once it is empty,
        // onServerDigest takes the next non-empty digest as new.
        _digest = "";
    }

    public void createFile(string path, string name, byte[] datas)
    {
        try
        {
            Dbg.DEBUG_MSG($"createFile: {path}/{name}");
            AtomicFile.Write(PathOf(path, name), datas);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A failed write is only logged, so the running session goes on with what it has in
            // memory.
            Dbg.ERROR_MSG($"createFile: {path}/{name}: {e.Message}; the next start will ask the server again");
        }
    }

    public byte[] loadFile(string path, string name, bool printerr)
    {
        try
        {
            var datas = File.ReadAllBytes(PathOf(path, name));
            Dbg.DEBUG_MSG($"loadFile: {path}/{name}, datasize={datas.Length}");
            return datas;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (printerr)
            {
                Dbg.ERROR_MSG($"loadFile: {path}/{name}");
                Dbg.ERROR_MSG(e.Message);
            }

            // A missing file and an empty one look the same to the caller, which is why loadAll
            // also asks File.Exists about the error descriptions.
            return [];
        }
    }

    public void deleteFile(string path, string name)
    {
        try
        {
            if (File.Exists(PathOf(path, name)))
            {
                File.Delete(PathOf(path, name));
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Dbg.ERROR_MSG($"deleteFile: {path}/{name}: {e.Message}");
        }
    }

    /// <summary>Names hold hosts and digests that servers chose: no character of them may lead out of the folder.</summary>
    private static string PathOf(string path, string name) => Path.Combine(
        path, string.Concat(name.Select(c => char.IsAsciiLetterOrDigit(c) || ".-_{}".Contains(c) ? c : '_')));

    private bool loadAll()
    {
        _digest = Encoding.ASCII.GetString(loadFile(_persistentDataPath, DigestFile, false));
        if (_digest.Length == 0)
        {
            clearMessageFiles();
            return false;
        }

        var bodies = DataFiles.Select(name => loadFile(_persistentDataPath, name + Suffix, false)).ToArray();
        // The first three bodies must have content. The error descriptions may be empty, but their
        // file must exist, or the set counts as incomplete.
        var complete = bodies[..3].All(body => body.Length > 0) && File.Exists(PathOf(_persistentDataPath, DataFiles[3] + Suffix));
        try
        {
            if (complete && _app.importMessagesFromMemoryStream(bodies[0], bodies[1], bodies[2], bodies[3]))
            {
                return true;
            }
        }
        catch (Exception e)
        {
            // An import that throws counts as an unusable cache, not as a failed start: control
            // falls through to the clearing below.
            Dbg.ERROR_MSG($"PersistentInfos::loadAll(): is error({e.Message})!");
        }

        // Resets the memory as well, where a failed import may have left part of the definitions.
        clearMessageFiles();
        return false;
    }
}
