/*
 * Switches between the hand and the default cursor only when IsOverButton changes; the hand is
 * created at first need, kept in _hand and destroyed in Dispose.
 */
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

public sealed unsafe partial class GameWindow
{
    private SDL_Cursor* _hand;
    private bool _showsHand;

    /// <summary>A hand where a click presses something.</summary>
    private void ShowPointer()
    {
        if (_showsHand == _stage.Input.IsOverButton)
        {
            return;
        }

        _showsHand = !_showsHand;
        if (_hand is null)
        {
            _hand = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER);
        }

        SDL_SetCursor(_showsHand ? _hand : SDL_GetDefaultCursor());
    }
}
