/*
 * Drains the queue of SDL events and turns each into a call on the stage, on its input, or into a
 * flag that the main loop reads. Run calls TakeEvents at the start of each pass, before the steps,
 * so a step sees what came in just before it. Take sorts the events and hands key presses to
 * TakeKey. ShowTextEntry runs after the steps instead, and turns the system's text input on or off
 * to follow the stage's input.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

public sealed unsafe partial class GameWindow
{
    /// <summary>
    /// What SDL was last told, so that text input starts and stops only on a change.
    /// </summary>
    private bool _typing;

    private void TakeEvents()
    {
        // SDL_PollEvent may not return while the window is dragged. Run holds _isTakingEvents true
        // around this call, which lets GoOn draw frames from inside it.
        SDL_Event happened;
        while (SDL_PollEvent(&happened))
        {
            Take(in happened);
        }
    }

    private void Take(in SDL_Event happened)
    {
        var input = _stage.Input;
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                // Only a flag: Run leaves its loop at the next check, and Step makes no further
                // steps.
                _closing = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
                FitScreen();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                // The stage may be unchanged, and without this Show would then draw nothing.
                _mustShow = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                Minimise(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            // A minimised window can come back maximised; for one that was not minimised,
            // Minimise(false) does nothing.
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                Minimise(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOVED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                NotePlace();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                input.Leave();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                _stage.Focus(true);
                AnswerNotification();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                _stage.Focus(false);
                break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY:
                _stage.LowMemory();
                break;

            // Fingers arrive as the mouse too: the first one down is the pointer.
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                input.Move(ToStage(happened.motion.x, happened.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                // The press counts where the pointer is, so it is moved first; a finger may come
                // down without any motion before.
                input.Move(ToStage(happened.button.x, happened.button.y));
                input.Press();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                input.Move(ToStage(happened.button.x, happened.button.y));
                input.Release();
                // A lifted finger points nowhere, so nothing may stay hovered. Leave comes after
                // Release, so that the release still has its position.
                if (happened.button.which == SDL_TOUCH_MOUSEID)
                {
                    input.Leave();
                }

                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                input.Wheel(new Vector2(happened.wheel.x, happened.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                if (happened.text.GetText() is { Length: > 0 } text)
                {
                    input.Type(text);
                }

                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                TakeKey(in happened.key);
                break;
            // Passed on even while a text is typed, so a key held since before typing began does
            // not stay pressed.
            case SDL_EventType.SDL_EVENT_KEY_UP when IsMain(happened.key.key):
                input.Release(ShortcutKey.Main);
                break;
        }
    }

    private static bool IsMain(SDL_Keycode key) => key is SDL_Keycode.SDLK_SPACE or SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER;

    private void TakeKey(in SDL_KeyboardEvent pressed)
    {
        switch (pressed.key)
        {
            case SDL_Keycode.SDLK_ESCAPE when !pressed.repeat:
                _stage.PressBack();
                return;
            // While a field is typed in, this case is passed over: Enter goes on to Key.Enter
            // below, and a space comes as text.
            case var key when IsMain(key) && !pressed.repeat && _stage.Input.Typing is null:
                _stage.Input.Press(ShortcutKey.Main);
                return;
            case SDL_Keycode.SDLK_TAB:
                _stage.Input.PressTab((pressed.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0);
                return;
            case SDL_Keycode.SDLK_F12 when !pressed.repeat:
                _stage.Input.Press(ShortcutKey.Debug);
                // Released at once, since Take handles key-up for the main keys only.
                _stage.Input.Release(ShortcutKey.Debug);
                return;
            case SDL_Keycode.SDLK_F11 when !pressed.repeat:
                SDL_SetWindowFullscreen(_window, !Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
                return;
        }

        // Ctrl and the GUI key (Command on a Mac) count alike on every system.
        var command = (pressed.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        Key? typed = pressed.key switch
        {
            SDL_Keycode.SDLK_LEFT => Key.Left,
            SDL_Keycode.SDLK_RIGHT => Key.Right,
            SDL_Keycode.SDLK_UP => Key.Up,
            SDL_Keycode.SDLK_DOWN => Key.Down,
            SDL_Keycode.SDLK_HOME => Key.Home,
            SDL_Keycode.SDLK_END => Key.End,
            SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
            SDL_Keycode.SDLK_DELETE => Key.Delete,
            SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
            SDL_Keycode.SDLK_A when command => Key.SelectAll,
            SDL_Keycode.SDLK_C when command => Key.Copy,
            SDL_Keycode.SDLK_X when command => Key.Cut,
            SDL_Keycode.SDLK_V when command => Key.Paste,
            _ => null,
        };
        // Other keys end here; their characters come as text events. Repeats are let through, so a
        // held Backspace goes on deleting.
        if (typed is { } known)
        {
            _stage.Input.Press(known, (pressed.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0);
        }
    }

    private void Minimise(bool minimised)
    {
        // Acts on a real change only, so the stage is paused and the sound stopped once, however
        // many events tell of it.
        if (_minimised != minimised)
        {
            _minimised = minimised;
            _mustShow = true;
            _stage.Pause(minimised);
            _sound?.Run(!minimised);
        }
    }

    /// <summary>Shows the system's input method while a text field takes what is typed.</summary>
    private void ShowTextEntry()
    {
        var typing = _stage.Input.Typing is not null;
        if (typing == _typing)
        {
            return;
        }

        _typing = typing;
        if (typing)
        {
            // The reverse of ToStage: from pixels of the view to the window's points, which SDL
            // expects. With a density of 2 and a view that starts at 100, pixel 300 becomes (300 +
            // 100) / 2 = 200.
            var point = (_stage.Input.Pixel + new Vector2(_view.Left, _view.Top)) / SDL_GetWindowPixelDensity(_window);
            var area = new SDL_Rect { x = (int)point.X, y = (int)point.Y, w = 1, h = 24 };
            SDL_SetTextInputArea(_window, &area, 0);
            SDL_StartTextInput(_window);
        }
        else
        {
            SDL_StopTextInput(_window);
        }
    }

    /// <summary>
    /// SDL gives points of the window; the stage counts pixels from the view's corner, inside the
    /// dark bars. Positions on the bars come out negative or beyond the view.
    /// </summary>
    private Vector2 ToStage(float x, float y) => (new Vector2(x, y) * SDL_GetWindowPixelDensity(_window)) - new Vector2(_view.Left, _view.Top);
}
