using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>
/// Windows and macOS hold the loop, inside the call that takes events, for as long as the window is dragged or resized. They
/// ask for a new picture meanwhile, and only who watches events hears it: then the game goes on from there.
/// </summary>
public sealed unsafe partial class GameWindow
{
    private GCHandle _self;
    private bool _isTakingEvents;

    private void WatchHeldLoop(bool watches)
    {
        if (watches)
        {
            _self = GCHandle.Alloc(this);
            SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(_self));
        }
        else
        {
            SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(_self));
            _self.Free();
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint self, SDL_Event* happened)
    {
        // The number says that it comes from a held loop.
        if (happened->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && happened->window.data1 == 1)
        {
            ((GameWindow)GCHandle.FromIntPtr(self).Target!).GoOn();
        }

        return true;
    }

    private void GoOn()
    {
        if (!_isTakingEvents || _minimised || _closing)
        {
            return;
        }

        // What is drawn may itself make the system ask again.
        _isTakingEvents = false;
        try
        {
            FitScreen();
            Step();
            Show();
        }
        catch (Exception error)
        {
            // Nothing may be thrown through the system's own loop.
            Log.Exception(error, "A frame was left out while the window was held");
        }

        _isTakingEvents = true;
    }
}
