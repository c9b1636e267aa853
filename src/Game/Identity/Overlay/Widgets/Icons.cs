/*
 * Fetches application icons from the web and shows them in rows. ApplicationIconView asks
 * IconsManager, which keeps one LoadImageRequest for each address, so views with the same icon
 * share one download and its result. The view remembers the address it was last given and compares
 * it when an answer comes.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public sealed record LoadImageResponse(string url, Sprite texture);

/// <summary>Downloads a picture; rejected when none comes.</summary>
public sealed class LoadImageRequest(string url) : Promise<LoadImageResponse>
{
    private const float Timeout = 60;

    public async void Load()
    {
        var request = await Stage.Current.Web.Get(url, Timeout).Completion;
        // Bytes that arrive but cannot be decoded reject the promise just as a failed transfer
        // does.
        if (request.Succeeded && ImageLoader.Decode(request.Bytes, url) is { } picture)
        {
            Resolve(new LoadImageResponse(url, picture));
        }
        else
        {
            Reject();
        }
    }
}

/// <summary>Keeps the icons of applications; one that failed is asked for again.</summary>
public sealed class IconsManager : Behaviour
{
    private readonly Dictionary<string, LoadImageRequest> _requests = [];

    public static IconsManager Instance => TembricIdEngineComponent.Instance.Object.GetOrAdd<IconsManager>();

    public IPromise<LoadImageResponse> LoadIcon(string url)
    {
        if (!_requests.TryGetValue(url, out var request))
        {
            _requests[url] = request = new LoadImageRequest(url);
            // Attached before Load starts, so a failure takes the request out of the table and the
            // next call begins a new one. A resolved request stays and is handed to later callers.
            request.Rejected(() => _requests.Remove(url));
            request.Load();
        }

        return request;
    }
}

/// <summary>An application's icon, from the web.</summary>
public sealed class ApplicationIconView : Behaviour
{
    private string? _iconUrl;

    [FromTemplate] public Picture RawImage { get; set; } = null!;

    [FromTemplate] public AnimatedElement Element { get; set; } = null!;

    public void SetIconUrl(string? url)
    {
        _iconUrl = url;
        // Hidden first, so a reused row does not keep its former icon while the new one loads;
        // without an address it stays hidden.
        Element.Hide();
        if (url is not null)
        {
            IconsManager.Instance.LoadIcon(url).Done(Show);
        }
    }

    // A slower answer to an earlier question changes nothing.
    private void Show(LoadImageResponse loaded)
    {
        if (loaded.url == _iconUrl && !IsDestroyed)
        {
            RawImage.Sprite = loaded.texture;
            Element.Show();
        }
    }
}
