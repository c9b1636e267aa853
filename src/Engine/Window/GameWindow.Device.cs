using System.ComponentModel;
using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

public sealed unsafe partial class GameWindow
{
    private bool _awake = true;

    /// <summary>It made the window ask for the player, who has not come yet.</summary>
    private LocalNotification? _asksFor;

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

    /// <summary>Beside the system's own notice, where it has one, the window's place in the taskbar glows until the player comes.</summary>
    private void ShowNotification(LocalNotification notification)
    {
        if (_minimised || !Has(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS))
        {
            _asksFor = notification;
            SDL_FlashWindow(_window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
        }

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

    /// <summary>Whoever comes to a window that asked for him has followed the notice.</summary>
    private void AnswerNotification()
    {
        if (_asksFor is { } notification)
        {
            _asksFor = null;
            _stage.Device.Notifications.Click(notification);
        }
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
