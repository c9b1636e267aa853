/*
 * Makes chosen POST requests of the identity client fail, so that tests can reach the error paths
 * of the account overlay. Insert puts a new TembricIdService over the running game with this
 * object as its factory, and the server client created here takes its requests from this object
 * too. Fail queues a fault; a wrapped POST uses up the first one for its path when it is sent, or
 * goes on to the real request if there is none. GET requests pass unwrapped, so they are neither
 * recorded nor refused.
 */
using Velmora.Engine;
using Velmora.Game.VuvoVivovaRIR;
using Velmora.Tests;

namespace Velmora.Game.Tests.Identity;

/// <summary>Stands between the identity service's client and its server: answers some requests itself, and lets the others through.</summary>
internal sealed class FaultyNetwork : ITembricIdFactory, IServerRequestFactory
{
    /// <summary>The answer of nobody: the request found no network.</summary>
    public const int Offline = -1;

    private readonly TembricIdFactory _real = new();
    private readonly TembricIdServerRequestFactory _requests = new();
    /// <summary>
    /// Kept in the order of the Fail calls. One request uses up one entry, so two faults for "init"
    /// hit the first two "init" requests and the third goes through.
    /// </summary>
    private readonly List<(string Path, int Code)> _faults = [];

    /// <summary>The paths of all requests, in their order.</summary>
    public List<string> Asked { get; } = [];

    public ISocialLoginFactory? Providers { get; init; }

    /// <summary>Starts the game's identity service anew, over this network.</summary>
    public static FaultyNetwork Insert(GameDriver game, ISocialLoginFactory? providers = null)
    {
        var network = new FaultyNetwork { Providers = providers };
        // The service must be replaced before Init, or the old one would be initialised and this
        // network would see no request.
        TembricId.OverrideService(new TembricIdService(network));
        TembricId.Init(game.Core.BackOfficeTembricIDTask);
        game.WaitUntil(() => TembricId.IsInitialized, "the identity service");
        return network;
    }

    /// <summary>Refuses the next request to a path with an error code.</summary>
    public void Fail(string path, int code) => _faults.Add((path, code));

    public TembricIdLocalStorage CreateLocalStorage(bool isProduction) => _real.CreateLocalStorage(isProduction);

    public TembricIdServer CreateServer(short applicationId, bool isProduction) => new(TembricIdConstants.PROD_SERVER_URL, applicationId, this);

    public ICanvasManager CreateCanvasManager() => _real.CreateCanvasManager();

    public IUserAppsService CreateUserAppsService() => _real.CreateUserAppsService();

    public ISocialLoginFactory CreateSocialLoginFactory() => Providers ?? _real.CreateSocialLoginFactory();

    public ITembricIdAnalytics CreateAnalyticsService() => _real.CreateAnalyticsService();

    public IServerRequest<T> CreateGetRequest<T>(string url) => _requests.CreateGetRequest<T>(url);

    /// <summary>
    /// A request is known by the last part of its URL: one ending in "v1/code" gets the path
    /// "code". Without a slash LastIndexOf gives -1, and the whole text is the path.
    /// </summary>
    public IServerRequest<TResponse> CreatePostRequest<TRequest, TResponse>(string url, TRequest body) =>
        new Request<TResponse>(this, url[(url.LastIndexOf('/') + 1)..], _requests.CreatePostRequest<TRequest, TResponse>(url, body));

    private sealed class Request<T>(FaultyNetwork network, string path, IServerRequest<T> real) : IServerRequest<T>
    {
        public IPromise<ServerResponse<T>> Send()
        {
            network.Asked.Add(path);
            // Looked up on sending, not on creation, so a fault added in between still counts.
            var at = network._faults.FindIndex(fault => fault.Path == path);
            if (at < 0)
            {
                return real.Send();
            }

            var code = network._faults[at].Code;
            network._faults.RemoveAt(at);
            var answer = new Promise<ServerResponse<T>>();
            // Resolving is handed to the stage instead of being done here, so that Send can return
            // the promise and the caller can attach its handlers.
            Stage.Current.Post(() => answer.Resolve(code == Offline
                ? ServerResponse<T>.CreateErrorResponse()
                : ServerResponse<T>.CreateInternalErrorResponse(new ErrorData { code = code, msg = "as asked" })));
            return answer;
        }
    }
}
