using System.Runtime.InteropServices;
using Velmora.Desktop;
using Velmora.Engine;

Options options;
try
{
    if (args is ["--help"])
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
SingleProgram taken;
try
{
    taken = new SingleProgram(folder);
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    if (SingleProgram.CallForward(folder))
    {
        Console.WriteLine($"Velmora is running with {folder} already: its window comes forward.");
        return 0;
    }

    using var texts = new Stage();
    texts.Assets.Add(PackedContent.OpenBuiltin());
    StartProblem.Tell(texts, "Start.Folder", folder, error.Message);
    return 1;
}

using var single = taken;
using var log = new RunLog(folder, options.Verbose);
using var stage = new Stage();
stage.Device.LaunchLink = options.Link;
stage.Device.DataFolder = folder;
try
{
    // Pictures and services get ready while the window opens.
    var builtin = PackedContent.OpenBuiltin();
    _ = Task.Run(builtin.DecodePages);
    stage.Assets.Add(builtin);
    using var game = new GameRun(stage, options);
    using var window = new GameWindow(stage, new WindowOptions
    {
        Title = "Velmora",
        Icon = "startup/icon",
        Drawing = options.Drawing,
        Steps = options.Frames,
        Picture = options.Screenshot,
    });
    stage.Device.Screens = new SceneScreens(stage);
    single.OnCalled(window.ComeForward);

    // Ctrl+C in the terminal closes the game as the window's cross does: with everything saved.
    void Leave(PosixSignalContext signal)
    {
        signal.Cancel = true;
        window.Close();
    }

    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Leave);
    using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Leave);
    window.Run();
    return game.HasFailed ? 1 : 0;
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
