/*
 * Keeps the window's bounds and the way it fills the screen as five numbers in one preference.
 * Open calls ReturnToPlace before the window is shown, move and resize events reach NotePlace, and
 * Run calls KeepPlace once its loop has ended.
 */
using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>Where the window was and how large, from run to run.</summary>
public sealed unsafe partial class GameWindow
{
    private const string PlaceKey = "WindowPlace";

    /// <summary>A title bar of this width can still be caught with the mouse.</summary>
    private const int LeastSeen = 100;

    /// <summary>Of the window itself, while it neither fills the screen nor hides.</summary>
    private SDL_Rect _place;

    /// <summary>
    /// True if any one of several combined flags is set.
    /// </summary>
    private bool Has(SDL_WindowFlags flag) => (SDL_GetWindowFlags(_window) & flag) != 0;

    private void ReturnToPlace()
    {
        var kept = _stage.Device.Preferences.GetString(PlaceKey).Split(' ');
        // "100 80 720 1280 1" means 720 by 1280 at (100, 80), maximised; anything but five whole
        // numbers is ignored.
        if (kept.Length == 5 && kept.All(k => int.TryParse(k, CultureInfo.InvariantCulture, out _)))
        {
            var numbers = kept.Select(k => int.Parse(k, CultureInfo.InvariantCulture)).ToArray();
            var place = new SDL_Rect { x = numbers[0], y = numbers[1], w = numbers[2], h = numbers[3] };
            if (IsOnAScreen(place))
            {
                SDL_SetWindowSize(_window, place.w, place.h);
                SDL_SetWindowPosition(_window, place.x, place.y);
                _place = place;
            }

            // Applied even when the place was refused.
            switch ((Filling)numbers[4])
            {
                case Filling.Desktop:
                    SDL_MaximizeWindow(_window);
                    break;
                case Filling.Screen:
                    SDL_SetWindowFullscreen(_window, true);
                    break;
            }
        }
    }

    private void NotePlace()
    {
        // A filled or hidden window leaves the last ordinary bounds in _place.
        if (!Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
        {
            SDL_Rect place;
            SDL_GetWindowPosition(_window, &place.x, &place.y);
            SDL_GetWindowSize(_window, &place.w, &place.h);
            _place = place;
        }
    }

    private void KeepPlace()
    {
        // Without noted bounds, what was stored before stays.
        if (_place.w > 0)
        {
            var filling = Has(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) ? Filling.Screen
                : Has(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) ? Filling.Desktop
                : Filling.None;
            _stage.Device.Preferences.Set(PlaceKey, string.Create(CultureInfo.InvariantCulture, $"{_place.x} {_place.y} {_place.w} {_place.h} {(int)filling}"));
        }
    }

    /// <summary>The screen it was on may be gone, or smaller.</summary>
    private static bool IsOnAScreen(SDL_Rect place)
    {
        // Only the top row counts, for the window is dragged from there.
        var title = place with { h = 1 };
        SDL_Rect screen, seen;
        // On a screen from 0 to 1920, a window 800 wide is refused at x 1850, where 70 are seen,
        // and accepted at 1800, where 120 are.
        return place is { w: > 0, h: > 0 }
            && SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&title), &screen)
            && place.w <= screen.w && place.h <= screen.h
            && SDL_GetRectIntersection(&title, &screen, &seen)
            && seen.w >= Math.Min(LeastSeen, place.w);
    }

    /// <summary>
    /// Stored by number, so the order must stay.
    /// </summary>
    private enum Filling
    {
        None,
        Desktop,
        Screen,
    }
}
