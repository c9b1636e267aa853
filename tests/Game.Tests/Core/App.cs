/*
 * Runs a real Core in a temporary folder against a local ContentHost, so that tests can run single
 * tasks. The constructor and Restart both go through Start, which builds a new Stage and Core over
 * the same folder and host; files and recorded requests therefore outlive a restart, while objects
 * taken from the old Core do not carry over. Run hands a task to Core, and WaitUntil drives frames
 * through Step until the task has ended or failed.
 */
using System.Diagnostics;
using System.IO.Compression;
using System.Text;
using Velmora.Engine;

namespace Velmora.Game.Tests;

/// <summary>The application without its phases: a test starts the tasks itself.</summary>
internal sealed class App : IDisposable
{
    /// <summary>
    /// Real time, not game time. It bounds the whole wait in WaitUntil and also each single pause
    /// between two steps.
    /// </summary>
    private static readonly TimeSpan Limit = TimeSpan.FromSeconds(20);

    private readonly string _folder = Directory.CreateTempSubdirectory("velmora-app-").FullName;

    /// <summary>
    /// The initialiser of Host has run by now, so its address is known when Start writes it into
    /// the settings.
    /// </summary>
    public App() => Start();

    public ContentHost Host { get; } = new();

    public Core Core { get; private set; } = null!;

    /// <summary>Lets time run without regard to anyone who may still answer.</summary>
    public bool IsHurried { get; set; }

    public string Folder => _folder;

    public string Environment => Path.Combine(_folder, "local");

    /// <summary>A pack that holds these data tables.</summary>
    public static byte[] Pack(params (string Name, string Text)[] tables)
    {
        var bytes = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block must close before
        // the bytes are read; leaveOpen keeps the stream usable until then.
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, text) in tables)
            {
                using var entry = zip.CreateEntry($"tables/{name}.json").Open();
                entry.Write(Encoding.UTF8.GetBytes(text));
            }
        }

        return bytes.ToArray();
    }

    /// <summary>Ends the program without a word to it and starts it anew with the files it left.</summary>
    public void Restart()
    {
        Core.Stage.Dispose();
        Start();
    }

    public T Run<T>(T task)
        where T : AppTaskBase
    {
        Core.AddTask(task);
        task.Run();
        // A failure ends the wait just as success does, so the caller has to check the state.
        WaitUntil(() => task.state is State.ended or State.fail);
        return task;
    }

    public void WaitUntil(Func<bool> holds)
    {
        var time = Stopwatch.StartNew();
        while (!holds())
        {
            Assert.True(time.Elapsed < Limit, "It never came to an end.");
            Step();

            // Game time would run ahead of sockets and files, and they count as stalled.
            SpinWait.SpinUntil(() => IsHurried || holds() || Core.Stage.Background.Underway == 0, Limit);
        }
    }

    public void Step()
    {
        Core.Stage.Step();
        // Count is read anew in each round, so tasks that are added during a frame are reached as
        // well.
        for (var i = 0; i < Core.Tasks.Count; i++)
        {
            Core.Tasks[i].OnFrame();
        }
    }

    public void Dispose()
    {
        // The stage goes first, before its data folder is deleted.
        Core.Stage.Dispose();
        Host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private void Start()
    {
        var stage = new Stage();
        stage.Device.DataFolder = _folder;
        // With two dollar signs only double braces are filled in, so {0} and {3} reach the program
        // as they stand. The bundle list names "late" before "early" although its priority is
        // higher, which lets a test tell sorting from mere list order.
        stage.Assets.Add(new AssetPack("builtin", new MemoryStream(Pack(
            ("GeneralSettings", $$"""
                {
                  "buildVersion": 3,
                  "environmentTypes": [{ "bundlesURL": "{{Host.Address}}", "bundlesJsonURL": "{{Host.Address}}/list/{3}", "qsdkURL": "{{Host.Address}}/" }],
                  "Environments": [{ "GameSettingsJsonURL": "/settings/{0}" }]
                }
                """),
            ("TembricSettings", """{ "applicationId": 31, "remoteConfigsPassPhrase": "Kq8mZt2LxP4wRn5B", "initialisationVector": "Jx7Rk2Wq9Lm4Tz8B" }"""),
            ("BundleNamesSO", """
                { "HDbundlesList": [
                  { "bundleName": "late", "priority": 5, "isStatic": true }, { "bundleName": "early", "priority": 2, "isStatic": true },
                  { "bundleName": "w0l0", "priority": 9 }, { "bundleName": "w0l1", "priority": 9 }
                ] }
                """)))));
        Core = new SceneObject(stage, "Core").Add<Core>();
        Core.Enabled = false;
        // The versions set next show up in what the tests serve and look for: 7 in /list/7, 4 in
        // /settings/4 and game_settings_4.json.
        Core.environmentSettings.environment = EEnvironment.local;
        (Core.environmentSettings.bundlesJSONVersion, Core.environmentSettings.gameSettingsJSONVersion) = (7, 4);
        Core.CreateLocalStorage();
    }
}
