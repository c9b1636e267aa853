/*
 * Makes the overlay's canvas and windows from templates and keeps them for reuse. LoadCanvas must
 * have finished before LoadWindow is called, since each window is put into one of the canvas's
 * containers. ResourceLoader delivers the templates; the manager instantiates them, leaves them
 * inactive and resolves the promise that callers hold. Opening them is up to the caller.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public interface IWindowManager
{
    /// <summary>None before its template has arrived.</summary>
    ICanvasWindow? Canvas { get; }

    IPromise<ICanvasWindow> LoadCanvas();

    /// <summary>The canvas must be there. Each window is made once and kept.</summary>
    IPromise<IWindow> LoadWindow(string name);

    IPromise<T> LoadWindow<T>(string name)
        where T : IWindow;

    bool ShouldLoginScreenBeSplitted(int authButtonsCount);
}

public sealed class WindowManager(ResourceLoader loader, Func<int, bool> isSplit) : IWindowManager
{
    private readonly Dictionary<string, Promise<IWindow>> _windows = [];
    private CanvasWindow? _canvas;
    private Promise<ICanvasWindow>? _canvasPromise;

    public ICanvasWindow? Canvas => _canvas;

    public IPromise<ICanvasWindow> LoadCanvas()
    {
        if (_canvasPromise is not null)
        {
            return _canvasPromise;
        }

        // Kept before loading begins, so a second call during the load gets the same promise and
        // no second canvas is made.
        _canvasPromise = new Promise<ICanvasWindow>();
        loader.LoadAsync(ViewNames.CANVAS).Done(template =>
        {
            if (template is not null)
            {
                _canvas = Make<CanvasWindow>(template, Stage.Current.Root);
                _canvasPromise.Resolve(_canvas);
            }
        });
        return _canvasPromise;
    }

    public IPromise<IWindow> LoadWindow(string name)
    {
        if (_windows.TryGetValue(name, out var known))
        {
            return known;
        }

        // Chosen before the load: the first request for a window fails here if there is no canvas
        // yet.
        var container = name switch
        {
            ViewNames.HEADER => _canvas!.HeaderContainer,
            ViewNames.LOADING_SCREEN or ViewNames.NO_CONNECTION or ViewNames.ERROR_WINDOW => _canvas!.ServiceWindowsContainer,
            _ => _canvas!.BodyContainer,
        };
        var promise = _windows[name] = new Promise<IWindow>();
        loader.LoadAsync(name).Done(template =>
        {
            // Without a template nothing is made and the promise stays open.
            if (template is not null)
            {
                promise.Resolve(Make<Window>(template, container));
            }
        });
        return promise;
    }

    /// <summary>
    /// Each call gets a new promise over the one window kept by name; the cast holds only if that
    /// window implements T.
    /// </summary>
    public IPromise<T> LoadWindow<T>(string name)
        where T : IWindow
    {
        var promise = new Promise<T>();
        LoadWindow(name).Done(window => promise.Resolve((T)window));
        return promise;
    }

    public bool ShouldLoginScreenBeSplitted(int authButtonsCount) => isSplit(authButtonsCount);

    // Hidden, but made: what connects its buttons has run.
    private static T Make<T>(Template template, SceneObject parent)
        where T : Window
    {
        var window = template.Instantiate<T>(parent);
        window.Object.SetActive(false);
        return window;
    }
}
