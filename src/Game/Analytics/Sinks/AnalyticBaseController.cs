using Velmora.Engine;

namespace Velmora.Game;

/// <summary>Passes analytics events on to somebody outside, until it is closed.</summary>
public abstract class AnalyticBaseController : IOwner
{
    public Lifetime Lifetime { get; } = new();

    public abstract void Init();

    public virtual void Close() => Lifetime.Dispose();

    protected void registerEvent(AnalyticsEvent name, Action handler) => AnalyticsMessages.Subscribe(name, this, handler);

    protected void registerEvent<T>(AnalyticsEvent<T> name, Action<T> handler) => AnalyticsMessages.Subscribe(name, this, handler);
}
