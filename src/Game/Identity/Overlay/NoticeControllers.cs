/*
 * Runs the two notice windows, one showing an error and one offering a retry. Each controller
 * serves a single showing: its constructor opens and fills the window and subscribes, and the
 * player's click unsubscribes, closes the window and resolves a promise. AskToRetry loads the
 * retry window and turns the choice into one of two calls.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public enum WindowCallbackType
{
    Close = 0,
    Retry = 1,
}

/// <summary>Shows a refusal until the player closes it.</summary>
public sealed class ErrorWindowController
{
    private readonly IErrorWindow _window;
    private readonly Promise _closed = new();

    public ErrorWindowController(IErrorWindow window, ErrorData error)
    {
        _window = window;
        window.Open();
        window.UpdateText(error.code, error.msg);
        window.CloseButtonClickEvent += Close;
    }

    public IPromise Closed => _closed;

    private void Close()
    {
        // WindowManager keeps the window for later use, so a handler left on it would answer the
        // next showing's click too.
        _window.CloseButtonClickEvent -= Close;
        _window.Close();
        _closed.Resolve();
    }
}

/// <summary>Tells that nothing came through, and offers to try again.</summary>
public sealed class NoConnectionWindowController
{
    private readonly INoConnectionWindow _window;
    private readonly Promise<WindowCallbackType> _chosen = new();

    public NoConnectionWindowController(INoConnectionWindow window, bool cancelable)
    {
        _window = window;
        window.Open();
        window.SetCancelable(cancelable);
        window.RetryButtonClickEvent += Retry;
        window.CloseButtonClickEvent += Close;
    }

    public IPromise<WindowCallbackType> Chosen => _chosen;

    private void Retry() => Choose(WindowCallbackType.Retry);

    private void Close() => Choose(WindowCallbackType.Close);

    private void Choose(WindowCallbackType choice)
    {
        // Both handlers go whichever button was pressed, so one showing yields one choice.
        _window.RetryButtonClickEvent -= Retry;
        _window.CloseButtonClickEvent -= Close;
        _window.Close();
        _chosen.Resolve(choice);
    }
}

public static class WindowManagerExtensions
{
    /// <summary>
    /// Does not wait for the player: retry or giveUp runs after the click, once the window has been
    /// told to close.
    /// </summary>
    public static void AskToRetry(this IWindowManager windows, bool cancelable, Action retry, Action giveUp) =>
        windows.LoadWindow<INoConnectionWindow>(ViewNames.NO_CONNECTION).Done(window =>
            new NoConnectionWindowController(window, cancelable).Chosen.Done(choice => (choice == WindowCallbackType.Retry ? retry : giveUp)()));
}
