using HttpStatusCode = System.Net.HttpStatusCode;

namespace Velmora.Game;

/// <summary>Gets a text from the web and gives up when nothing arrives any more.</summary>
public sealed class WebRequestDownloaderUtil
{
    private readonly Behaviour _starter;
    private readonly string _url;
    private readonly float _timeDelay;
    private readonly Action<bool, string> _callback;
    private readonly Routine _downloadCoroutine;
    private WebRequest? _request;

    /// <param name="callback">Called once at the end with the text, or with false and what went wrong.</param>
    public WebRequestDownloaderUtil(Behaviour starter, string url, float timeDelay, Action<bool, string> callback)
    {
        (_starter, _url, _timeDelay, _callback) = (starter, url, timeDelay, callback);
        _downloadCoroutine = starter.StartRoutine(Download());
    }

    /// <summary>Ends the download without an answer.</summary>
    public void Stop()
    {
        _downloadCoroutine.Stop();
        if (_request is { IsDone: false })
        {
            _request.Abort();
        }
    }

    private IEnumerator<Wait> Download()
    {
        yield return _timeDelay > 0 ? Wait.Seconds(_timeDelay) : Wait.NextFrame;
        _request = _starter.Stage.Web.Get(_url);
        var stall = new StallCheck();
        while (!_request.IsDone && !stall.IsStalled)
        {
            yield return Wait.EndOfFrame;
            stall.Frame(_starter.Stage.Clock.RealDelta, _request.BytesReceived);
        }

        if (stall.IsStalled || _request.IsNetworkError)
        {
            var message = $"isNetworkError: {_request.IsNetworkError} || timeOutError: {stall.IsStalled}";
            Log.Error(message);
            _request.Abort();
            _callback(false, message);
        }
        else if (_request.Status != HttpStatusCode.OK)
        {
            // The body tells of the failure, even when it looks like a document.
            _callback(false, $"Cant parse json: the answer has status {(int)_request.Status}");
        }
        else
        {
            _callback(true, _request.Text);
        }
    }
}
