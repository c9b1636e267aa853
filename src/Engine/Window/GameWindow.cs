using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>The program's window: steps the stage, shows it, and tells it what the player and the system do.</summary>
public sealed unsafe partial class GameWindow : IDisposable
{
    /// <summary>Outside these shapes (width over height) the game keeps its own and leaves dark bars.</summary>
    private const float Narrowest = 0.4f;
    private const float Widest = 2.4f;

    /// <summary>The icon waits for its pictures, so that the first frame does not.</summary>
    private const int IconStep = 40;

    private static readonly SKColor Bars = new(0x1E, 0x0E, 0x2E);

    private readonly Stage _stage;
    private readonly WindowOptions _options;
    private readonly StepPacer _pacer = new();
    private SDL_Window* _window;
    private IWindowCanvas _canvas = null!;
    private SoundDevice? _sound;
    private SKRectI _view;
    private long _shown = -1;
    private bool _mustShow = true;
    private bool _minimised;
    private int _steps;
    private ulong _last;
    private volatile bool _closing;

    /// <exception cref="NoDisplayException">There is no screen.</exception>
    public GameWindow(Stage stage, WindowOptions options)
    {
        _stage = stage;
        _options = options;
        if (OperatingSystem.IsLinux())
        {
            // Some drivers end the process on the older GLX road.
            SDL_SetHint(SDL_HINT_VIDEO_FORCE_EGL, "1"u8);
        }

        // A click that brings the window forward is meant for the button below it, too.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        SDL_SetHint(SDL_HINT_APP_NAME, options.Title);
        SDL_SetHint(SDL_HINT_APP_ID, options.Title);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            throw new NoDisplayException(SDL_GetError() ?? "the system gives no reason");
        }

        Open();
        FitScreen();
        _sound = SoundDevice.TryOpen(stage.Sound);
        ConnectDevice();
        FindBalance();
        stage.Renderer.IsPlain = IsPlain;
        stage.Renderer.Pages.LoadsAhead = !IsPlain;
    }

    /// <summary>The picture that was asked for could not be saved.</summary>
    public bool HasFailed { get; private set; }

    private bool IsPlain => _options.Drawing == WindowDrawing.Plain;

    /// <summary>Rises when the window has something new to show.</summary>
    private long Newest => IsPlain ? _steps : _stage.Version;

    /// <summary>Closes the window after the current step; any thread may call it.</summary>
    public void Close() => _closing = true;

    /// <summary>Runs until the window is closed.</summary>
    public void Run()
    {
        _stage.MakeThisTheMainThread();
        _last = SDL_GetTicksNS();
        WatchHeldLoop(true);
        while (!_closing)
        {
            _isTakingEvents = true;
            TakeEvents();
            _isTakingEvents = false;
            if (_minimised)
            {
                _last = SDL_GetTicksNS();
                _stage.Rest();
                SDL_Delay(50);
                continue;
            }

            Step();
            ShowTextEntry();
            ShowPointer();
            UpdateAwake();
            Feel();
            var isShown = Show();

            // After a painted frame the next step may be due already. A card has waited for the screen, and the whole step is ahead.
            var left = !isShown ? _pacer.Wait : _canvas is MemoryCanvas ? 0 : StepPacer.Step;
            if (!Leftovers.Collect(left) && !isShown)
            {
                SDL_DelayNS((ulong)(left * 1e9));
            }
        }

        WatchHeldLoop(false);

        if (_options.Picture is { } file)
        {
            try
            {
                Save(file);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                HasFailed = true;
                Log.Exception(error, $"What the window shows can't be saved as {file}");
            }
        }

        KeepPlace();
        if (!_minimised)
        {
            _stage.Pause(true);
        }

        _stage.Quit();
    }

    public void Dispose()
    {
        _sound?.Dispose();
        _sound = null;
        _canvas?.Dispose();
        LeaveBalance();
        SDL_DestroyCursor(_hand);
        if (_window is not null)
        {
            SDL_DestroyWindow(_window);
            _window = null;
        }

        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Makes the steps that are due.</summary>
    private void Step()
    {
        var now = SDL_GetTicksNS();
        var passed = (now - _last) / 1e9;
        _last = now;
        for (var due = _pacer.StepsFor(passed); due > 0 && !_closing; due--)
        {
            _stage.Step();
            _steps++;
            if (_steps == IconStep)
            {
                ShowIcon();
            }

            _closing |= _steps == _options.Steps || _stage.IsCloseRequested;
        }
    }

    private void Open()
    {
        SDL_Rect free = default;
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free))
        {
            free = new SDL_Rect { w = 800, h = 1000 };
        }

        // Room for a title bar, and no taller than a comfortable look takes.
        var height = Math.Clamp((int)(free.h * 0.9f), 320, 1400);

        // Rounded up: a hair narrower, and the game takes it for a narrow screen.
        var width = Math.Min(((height * 9) + 15) / 16, free.w);

        // Hidden until it is certain that this window stays.
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        if (_options.Drawing is WindowDrawing.Best or WindowDrawing.Card)
        {
            GlCanvas.Prepare();
            _window = SDL_CreateWindow(_options.Title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
            if (_window is null)
            {
                Log.Info($"No window for the graphics card: {SDL_GetError()}.");
            }
            else if (GlCanvas.TryMake(_window, evenPlayed: _options.Drawing == WindowDrawing.Card) is { } drawn)
            {
                _canvas = drawn;
            }
            else
            {
                SDL_DestroyWindow(_window);
                _window = null;
            }
        }

        if (_window is null)
        {
            // One pixel a point: on a dense screen the processor would have four times the work.
            _window = SDL_CreateWindow(_options.Title, width, height, flags);
            if (_window is null)
            {
                throw new NoDisplayException(SDL_GetError() ?? "the system gives no reason");
            }

            _canvas = new MemoryCanvas(_window);
            Log.Info("Drawing on the processor.");
        }

        SDL_SetWindowMinimumSize(_window, 240, 400);
        SDL_SetWindowAspectRatio(_window, Narrowest, 0);
        ReturnToPlace();
        SDL_ShowWindow(_window);
    }

    private (int Width, int Height) PixelSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        return (Math.Max(1, width), Math.Max(1, height));
    }

    private void FitScreen()
    {
        var (width, height) = PixelSize();
        var shape = Math.Clamp((float)width / height, Narrowest, Widest);
        var viewWidth = Math.Min(width, (int)MathF.Round(height * shape));
        var viewHeight = Math.Min(height, (int)MathF.Round(width / shape));
        _view = SKRectI.Create((width - viewWidth) / 2, (height - viewHeight) / 2, viewWidth, viewHeight);
        _stage.ScreenSize = new Vector2(viewWidth, viewHeight);
        _stage.Device.Facts.SafeArea = FindSafeArea();
        _mustShow = true;
    }

    /// <summary>Draws and presents when something has changed; false when what is shown is still right.</summary>
    private bool Show()
    {
        if (_shown == Newest && !_mustShow)
        {
            return false;
        }

        var everything = _mustShow;
        _mustShow = false;
        var (width, height) = PixelSize();
        var surface = _canvas.Begin(width, height);
        if (IsPlain || _canvas is not MemoryCanvas)
        {
            if (!IsPlain && _stage.Renderer.MayStay(everything))
            {
                return false;
            }

            Draw(surface.Canvas);
            _canvas.Present([]);
        }
        else
        {
            var parts = _stage.Renderer.DrawChanges(surface, _view, Bars, everything);
            if (parts.Count > 0)
            {
                _canvas.Present(everything ? [] : [.. parts.Select(OnWindow)]);
            }

            // It waits with small changes, and some pictures change while they are drawn.
            if (_stage.Renderer.NeedsDraw)
            {
                return parts.Count > 0;
            }
        }

        _shown = Newest;
        return true;
    }

    /// <summary>A part of the stage's screen on the window.</summary>
    private SKRectI OnWindow(SKRectI part)
    {
        part.Offset(_view.Left, _view.Top);
        return SKRectI.Intersect(part, _view);
    }

    private void Draw(SKCanvas canvas)
    {
        canvas.Clear(Bars);
        canvas.Save();
        canvas.ClipRect(_view);
        canvas.Translate(_view.Left, _view.Top);
        _stage.Renderer.Draw(canvas);
        canvas.Restore();
    }

    private void Save(string file)
    {
        var (width, height) = PixelSize();
        var surface = _canvas.Begin(width, height);
        if (_mustShow || _canvas is not MemoryCanvas)
        {
            Draw(surface.Canvas);
        }

        using var picture = surface.Snapshot();
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        png.SaveTo(stream);
    }
}
