using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Velmora.Services;

/// <summary>All that is asked over HTTP: content, identity, users and their links, and a few small answers.</summary>
internal sealed class WebHost : IAsyncDisposable
{
    private const long MostRequestBytes = 64 * 1024;

    /// <summary>The client reports errors in the address, stack traces included.</summary>
    private const int MostAddressBytes = 512 * 1024;

    private readonly WebApplication _app;

    private WebHost(WebApplication app) => _app = app;

    public int Port { get; private set; }

    public static async Task<WebHost> Start(
        int port, ContentFiles content, IdentityApi identity, UsersApi users, ReportedLines reported, Action<string> log)
    {
        // Empty: no settings files, no variables, no console. The program around us has its own.
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(IPAddress.Loopback, port);
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = MostRequestBytes;
            kestrel.Limits.MaxRequestLineSize = MostAddressBytes;
        });
        builder.Services.AddRoutingCore();
        builder.Services.AddHostFiltering(names => (names.AllowedHosts, names.IncludeFailureMessage) = (["127.0.0.1", "localhost"], false));
        builder.Services.AddSingleton<IHostLifetime, NoLifetime>();

        var app = builder.Build();
        app.Use(async (context, next) =>
        {
            try
            {
                await next(context).ConfigureAwait(false);
            }
            catch (Exception error) when (error is not (OperationCanceledException or BadHttpRequestException))
            {
                log($"web: {context.Request.Method} {context.Request.Path} failed: {error}");
                if (!context.Response.HasStarted)
                {
                    context.Response.StatusCode = StatusCodes.Status500InternalServerError;
                }
            }
        });

        // A web page can give this machine a host name of its own, and its requests would then pass for those of the game. Whoever only reads
        // is welcome.
        app.UseWhen(static context => !HttpMethods.IsGet(context.Request.Method), static asked => asked.UseHostFiltering());
        app.UseRouting();
        content.Map(app);
        identity.Map(app);
        users.Map(app);

        app.MapPost("/push/register", () => "OK");
        app.MapPost("/segment", () => Results.Text("""{"inuse":false}""", "application/json"));
        reported.Map(app);

        await app.StartAsync().ConfigureAwait(false);
        var addresses = app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!;
        identity.Port = new Uri(addresses.Addresses.First()).Port;
        return new(app) { Port = identity.Port };
    }

    public async ValueTask DisposeAsync()
    {
        // Open downloads are cut: whoever stops the services does not want to wait for them.
        await _app.StopAsync(new CancellationToken(canceled: true)).ConfigureAwait(false);
        await _app.DisposeAsync().ConfigureAwait(false);
    }

    /// <summary>The web host must not take over the program's signals.</summary>
    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
