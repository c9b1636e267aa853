using System.ComponentModel;
using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

public sealed unsafe partial class GameWindow
{
    private bool _awake = true;

    private void ConnectDevice()
    {
        var device = _stage.Device;
        device.Clipboard = new SystemClipboard();
        device.LinkOpener = address =>
        {
            if (SDL_OpenURL(address))
            {
                return true;
            }

            Log.Warning($"The system does not open {address}: {SDL_GetError()}");
            return false;
        };
        device.Notifications.Show = ShowNotification;

        // The system library keeps a screen awake by itself; here the game decides.
        UpdateAwake();
    }

    private void UpdateAwake()
    {
        if (_awake != _stage.Device.KeepAwake)
        {
            _awake = _stage.Device.KeepAwake;
            _ = _awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        }
    }

    private static void ShowNotification(LocalNotification notification)
    {
        var start = OperatingSystem.IsLinux() ? new ProcessStartInfo("notify-send", ["--", notification.Title, notification.Text])
            : OperatingSystem.IsMacOS() ? new ProcessStartInfo(
                "osascript",
                ["-e", "on run argv", "-e", "display notification (item 2 of argv) with title (item 1 of argv)", "-e", "end run", notification.Title, notification.Text])
            : null;
        try
        {
            if (start is not null)
            {
                start.RedirectStandardError = true;
                using var shown = Process.Start(start);
                return;
            }
        }
        catch (Win32Exception)
        {
            // Many desktops lack the helper; the log line below says what was missed.
        }

        Log.Info($"Notification: {notification.Title}: {notification.Text}");
    }

    private sealed class SystemClipboard : IClipboard
    {
        public string Text
        {
            get => SDL_GetClipboardText() ?? "";
            set => SDL_SetClipboardText(value);
        }
    }
}
