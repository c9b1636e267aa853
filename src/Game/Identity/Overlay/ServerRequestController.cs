namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>
/// Sends a request of a state. The player reads what went wrong, and may try again where the network failed;
/// only then does the state see the one final answer.
/// </summary>
public sealed class ServerRequestController<T>
{
    private readonly OverlayController _overlay;
    private readonly IWindowManager _windows;
    private readonly IServerRequest<T> _request;
    private readonly bool cancelable;

    public ServerRequestController(OverlayController overlay, IServerRequest<T> request, bool cancelable)
    {
        _overlay = overlay;
        _windows = overlay.CurrentWindowManager;
        _request = request;
        this.cancelable = cancelable;
        Send();
    }

    public Promise<ServerResponse<T>> ResultPromise { get; } = new();

    /// <summary>Stays pending when the request succeeds.</summary>
    public Promise<ServerResponse<T>> ErrorPromise { get; } = new();

    private void Send() => _request.Send().Done(Take);

    private void Take(ServerResponse<T> response)
    {
        if (!_overlay.IsOpen)
        {
            return; // The player closed the overlay meanwhile: nobody waits any more.
        }

        if (!response.isError)
        {
            ResultPromise.Resolve(response);
        }
        else if (response.internalClientError is { } error)
        {
            ErrorPromise.Resolve(response);
            _windows.LoadWindow<IErrorWindow>(ViewNames.ERROR_WINDOW).Done(window =>
                new ErrorWindowController(window, error).Closed.Done(() => ResultPromise.Resolve(response)));
        }
        else
        {
            _windows.AskToRetry(cancelable, Send, () =>
            {
                ErrorPromise.Resolve(response);
                ResultPromise.Resolve(response);
            });
        }
    }
}
