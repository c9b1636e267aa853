using System.Runtime.InteropServices;
using Velmora.Desktop;
using Velmora.Engine;

Options options;
try
{
    if (args.Contains("--help"))
    {
        Console.WriteLine(Options.Usage);
        return 0;
    }

    options = Options.Read(args);
}
catch (FormatException error)
{
    Console.Error.WriteLine(error.Message);
    Console.Error.WriteLine(Options.Usage);
    return 2;
}

SystemAllocator.ShareHeaps();
var folder = options.Data ?? Device.FolderFor("Velmora");
SingleProgram? taken;
try
{
    taken = SingleProgram.Take(folder, options.Link);
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    using var texts = new Stage();
    texts.Assets.Add(PackedContent.OpenBuiltin());
    StartProblem.Tell(texts, "Start.Folder", folder, error);
    return 1;
}

if (taken is null)
{
    Console.WriteLine($"Velmora is running with {folder} already: its window comes forward.");
    return 0;
}

GameWindow? opened = null;
using var single = taken;
using var log = new RunLog(folder, options.Verbose);
using var stage = new Stage();

// Another start may come before there is a window. It opens in front of all others, so there is nothing to bring forward then.
single.OnCalled(link =>
{
    if (link.Length > 0)
    {
        stage.Post(() => stage.Device.FollowLink(link));
    }

    Volatile.Read(ref opened)?.ComeForward();
});
stage.Device.LaunchLink = options.Link;
stage.Device.DataFolder = folder;
try
{
    // Services get ready while the window opens.
    var builtin = PackedContent.OpenBuiltin();
    stage.Assets.Add(builtin);
    StaleContent.Watch(stage, PackedContent.Folder());
    using var game = new GameRun(stage, options);
    using var window = new GameWindow(stage, new WindowOptions
    {
        Title = "Velmora",
        Icon = "games/velmora",
        Drawing = options.Drawing,
        Steps = options.Frames,
        Picture = options.Screenshot,
    });
    stage.Device.Screens = new SceneScreens(stage) { OffersFaults = options.Debug };
    Volatile.Write(ref opened, window);

    // Once the size of the window tells which copies of them it needs.
    _ = Task.Run(() => builtin.DecodePages(stage));

    // Ctrl+C in the terminal, or the terminal's own end, closes the game as the window's cross does: with everything saved.
    // While a notice tells why there is no game, the window can't close, and there is nothing to save.
    void Leave(PosixSignalContext signal)
    {
        signal.Cancel = !game.HasFailed;
        window.Close();
    }

    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
    using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
    using var abandoned = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Leave);
    window.Run();
    single.IgnoreCalls();
    return game.HasFailed || window.HasFailed ? 1 : 0;
}
catch (Exception error) when (error is NoDisplayException or MissingContentException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
