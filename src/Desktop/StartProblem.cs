using Velmora.Engine;

namespace Velmora.Desktop;

/// <summary>Tells why the game cannot be played now, in a box and in the terminal.</summary>
internal static class StartProblem
{
    public static void Tell(Stage stage, string key, params ReadOnlySpan<object?> values)
    {
        if (stage.Texts.Languages.Contains(stage.Device.Facts.Language))
        {
            stage.Texts.Language = stage.Device.Facts.Language;
        }

        var text = stage.Texts.Format(key, "Device", values);
        Console.Error.WriteLine(text);
        GameWindow.Tell("Velmora", text);
    }
}
