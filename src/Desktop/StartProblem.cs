using Velmora.Engine;
using Velmora.Game;
using Velmora.Services;

namespace Velmora.Desktop;

/// <summary>Tells why the game cannot be played now, in a box and in the terminal.</summary>
internal static class StartProblem
{
    /// <param name="key">The text for a cause that has none of its own; it names the folder and the cause.</param>
    public static void Tell(Stage stage, string key, string folder, Exception error)
    {
        if (stage.Texts.Languages.Contains(stage.Device.Facts.Language))
        {
            stage.Texts.Language = stage.Device.Facts.Language;
        }

        var text = error is NewerFileException ? stage.Texts.Get("Start.Newer", "Device")
            : DeviceFacts.FreeBytesFor(folder) < GameProgram.RoomToSave ? stage.Texts.Get("OutOfMemory.Description")
            : stage.Texts.Format(key, "Device", folder, error.Message);
        Console.Error.WriteLine(text);
        GameWindow.Tell("Velmora", text);
    }
}
