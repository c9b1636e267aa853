namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>One load of a template. Resolves in a later step, with nothing when there is no such template.</summary>
public sealed class ResourceLoadAsyncRequest<T>(string path) : Promise<T?>
    where T : class
{
    public void Load() => Stage.Current.Post(() => Resolve(Stage.Current.Assets.Template(path) as T));
}

/// <summary>Loads each template once.</summary>
public sealed class ResourceLoader(IResourceMapper mapper)
{
    private readonly Dictionary<string, ResourceLoadAsyncRequest<Template>> _requests = [];

    public IPromise<Template?> LoadAsync(string key)
    {
        if (!_requests.TryGetValue(key, out var request))
        {
            _requests[key] = request = new ResourceLoadAsyncRequest<Template>(mapper.GetResourcePath(key));
            request.Load();
        }

        return request;
    }
}
