using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

public sealed unsafe partial class GameWindow
{
    /// <summary>Shows a text in a box of the system's own, for what happens while there is no game to tell it. Returns when it was read.</summary>
    public static void Tell(string title, string text)
    {
        if (!SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null))
        {
            Log.Info($"The system shows no message box: {SDL_GetError()}");
        }
    }

    /// <summary>Brings the window before all others, also a minimised one; any thread may call it.</summary>
    public void ComeForward() => SDL_RunOnMainThread(&Raise, (nint)_window, false);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Raise(nint window)
    {
        SDL_RestoreWindow((SDL_Window*)window);
        SDL_RaiseWindow((SDL_Window*)window);
    }
}
