/*
 * Lets code wait for an outcome through callbacks. Handlers are kept while the promise is pending,
 * run when Resolve or Reject settles it, and are then dropped. Promise<T> stores its result first
 * and then goes through the same settling, joining in by overriding TellResult and Forget. Nothing
 * here locks or changes threads: handlers run on whichever thread settles the promise or adds them
 * late.
 */
namespace Velmora.Game.VuvoVivovaRIR;

public enum PromiseState
{
    Pending = 0,
    Resolved = 1,
    Rejected = 2,
}

/// <summary>The end of something that takes its time. Handlers added after it run at once.</summary>
public interface IPromise
{
    void Done(Action handler);

    void Rejected(Action handler);
}

/// <summary>A promise that brings a result.</summary>
public interface IPromise<out T>
{
    void Done(Action<T> handler);
}

/// <summary>Settles once; whoever settles it again is ignored.</summary>
public class Promise : IPromise
{
    private Action? resolveHandlers;
    private Action? rejectHandlers;

    public PromiseState state { get; private set; }

    public virtual void Done(Action handler) => Add(ref resolveHandlers, handler, PromiseState.Resolved);

    public virtual void Rejected(Action handler) => Add(ref rejectHandlers, handler, PromiseState.Rejected);

    public void Resolve() => Settle(PromiseState.Resolved);

    public void Reject() => Settle(PromiseState.Rejected);

    /// <summary>Runs before the plain handlers of a resolved promise.</summary>
    private protected virtual void TellResult()
    {
    }

    private protected virtual void Forget() => resolveHandlers = rejectHandlers = null;

    /// <summary>
    /// A handler for the outcome that did not happen is dropped: Rejected on a resolved promise
    /// neither runs nor keeps it.
    /// </summary>
    private void Add(ref Action? handlers, Action handler, PromiseState when)
    {
        if (state == when)
        {
            handler();
        }
        else if (state == PromiseState.Pending)
        {
            handlers += handler;
        }
    }

    private void Settle(PromiseState end)
    {
        if (state != PromiseState.Pending)
        {
            return;
        }

        // Set before the handlers run, so that one of them may add another, which runs at once, or
        // settle again without effect.
        state = end;
        if (end == PromiseState.Resolved)
        {
            TellResult();
            resolveHandlers?.Invoke();
        }
        else
        {
            rejectHandlers?.Invoke();
        }

        // Releases the handlers and what they hold on to; the state stays, and late handlers need
        // nothing else.
        Forget();
    }
}

/// <inheritdoc cref="Promise"/>
public class Promise<T> : Promise, IPromise<T>
{
    private Action<T>? resolveGenericHandlers;

    /// <summary>Set when the promise is resolved.</summary>
    public T result { get; private set; } = default!;

    public virtual void Done(Action<T> handler)
    {
        if (state == PromiseState.Resolved)
        {
            handler(result);
        }
        else if (state == PromiseState.Pending)
        {
            resolveGenericHandlers += handler;
        }
    }

    public void Resolve(T value)
    {
        if (state == PromiseState.Pending)
        {
            // Has to come before Resolve, which passes the result to the handlers. The check above
            // keeps a second call from overwriting it.
            result = value;
            Resolve();
        }
    }

    private protected override void TellResult() => resolveGenericHandlers?.Invoke(result);

    private protected override void Forget()
    {
        base.Forget();
        resolveGenericHandlers = null;
    }
}
