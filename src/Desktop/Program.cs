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

using var stage = new Stage();
stage.Device.LaunchLink = options.Link;
stage.Device.DataFolder = options.Data ?? Device.FolderFor("Velmora");
try
{
    using var window = new GameWindow(stage, new WindowOptions
    {
        Title = "Velmora",
        Drawing = options.Drawing,
        Steps = options.Frames,
        Picture = options.Screenshot,
    });
    stage.Assets.Add(AssetPack.Open("builtin", Path.Combine(PackedContent.Folder(), "builtin.pack")));
    stage.Device.Screens = new SceneScreens(stage);
    using var game = new GameRun(stage, options);
    window.Run();
    return 0;
}
catch (NoDisplayException error)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
