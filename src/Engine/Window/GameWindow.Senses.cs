using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>What only some machines have: a notch, a keyboard of glass, a sense of how they are held.</summary>
public sealed unsafe partial class GameWindow
{
    /// <summary>How strongly a pointer that crosses the window in a second seems to tilt it, in g.</summary>
    private const float PointerPull = 4;

    /// <summary>The part of a pull that comes through at once; the rest follows.</summary>
    private const float PullAtOnce = 0.12f;
    private const float LeastPull = 0.01f;

    private SDL_Sensor* _balance;
    private Vector2 _pointerAt;
    private Vector2 _pull;

    private void FindBalance()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_SENSOR))
        {
            return;
        }

        using var sensors = SDL_GetSensors();
        for (var i = 0; i < sensors?.Count && _balance is null; i++)
        {
            if (SDL_GetSensorTypeForID(sensors[i]) == SDL_SensorType.SDL_SENSOR_ACCEL)
            {
                _balance = SDL_OpenSensor(sensors[i]);
            }
        }
    }

    private void LeaveBalance()
    {
        SDL_CloseSensor(_balance);
        _balance = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_SENSOR);
    }

    private void Feel()
    {
        var facts = _stage.Device.Facts;
        facts.IsKeyboardShown = SDL_ScreenKeyboardShown(_window);
        var values = stackalloc float[3];
        facts.Acceleration = _balance is not null && SDL_GetSensorData(_balance, values, 3)
            ? new Vector2(values[0], values[1]) / -SDL_STANDARD_GRAVITY
            : PointerTilt();
    }

    /// <summary>Where nothing can be tilted the pointer does it: what is far away gives way to it a little, and rests when it does.</summary>
    private Vector2 PointerTilt()
    {
        var moved = (_stage.Input.Pixel - _pointerAt) / _stage.ScreenSize;
        _pointerAt = _stage.Input.Pixel;

        // From somewhere else, as a finger comes, is not a way.
        var target = moved.Length() < 0.2f ? moved * new Vector2(-1, 1) * PointerPull / (float)StepPacer.Step : Vector2.Zero;
        _pull += (target - _pull) * PullAtOnce;
        if (_pull.Length() < LeastPull)
        {
            _pull = Vector2.Zero;
        }

        return _pull;
    }

    /// <summary>Null where nothing covers the window.</summary>
    private SKRect? FindSafeArea()
    {
        SDL_Rect free;
        if (!SDL_GetWindowSafeArea(_window, &free))
        {
            return null;
        }

        var density = SDL_GetWindowPixelDensity(_window);
        var area = SKRect.Create(free.x * density, free.y * density, free.w * density, free.h * density);
        area.Intersect(_view);
        return area == (SKRect)_view ? null : SKRect.Create(area.Left - _view.Left, _view.Bottom - area.Bottom, area.Width, area.Height);
    }
}
