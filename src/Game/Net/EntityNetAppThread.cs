/*
 * Runs the client's processing steps on a background thread until breakProcess() is called. The
 * base constructor calls initialize(), which starts the thread, so it is already running when
 * construction ends. destroy() signals the break, waits for the thread and only then takes the
 * session down.
 */
namespace Velmora.Game.Net;

/// <summary>The client on a thread of its own.</summary>
public class EntityNetAppThread(EntityNetArgs args) : EntityNetApp(args)
{
    private const int MostMsToEnd = 5000;

    /// <summary>
    /// Has to be set by a field initializer: those run before the base constructor, which already
    /// starts the thread that reads it.
    /// </summary>
    private readonly ManualResetEventSlim _break = new();
    private Thread? _t;
    private EntityNetThread? netthread;
    private DateTimeOffset _lasttime;

    public static int threadUpdateHZ { get; private set; } = 10;

    /// <summary>Milliseconds of one step.</summary>
    public static float threadUpdatePeriod { get; private set; } = 1000f / 10;

    public override bool initialize(EntityNetArgs args)
    {
        // Comes first because the thread uses the network interface made there.
        base.initialize(args);
        // At least 1, which avoids a division by zero: 20 gives a period of 50 ms, 0 gives 1000
        // ms.
        threadUpdateHZ = Math.Max(1, args.threadUpdateHZ);
        threadUpdatePeriod = 1000f / threadUpdateHZ;
        _lasttime = args.clock.GetUtcNow();
        netthread = new EntityNetThread(this);
        _t = new Thread(netthread.run) { IsBackground = true, Name = "EntityNet" };
        _t.Start();
        return true;
    }

    public void breakProcess() => _break.Set();

    public bool isbreak() => _break.IsSet;

    public override void reset()
    {
        _lasttime = getInitArgs().clock.GetUtcNow();
        base.reset();
    }

    public override void destroy()
    {
        Dbg.WARNING_MSG("EntityNetAppThread::destroy()");
        // Also wakes the thread from its wait, so Join normally lasts no longer than the current
        // step.
        breakProcess();
        if (_t?.Join(MostMsToEnd) == false)
        {
            // A thread cannot be killed; without its connection it has nothing left to do but end.
            Dbg.ERROR_MSG("EntityNetAppThread::destroy(): the thread does not end, it is left behind without its connection");
            networkInterface().close(false);
        }

        _t = null;
        base.destroy();
    }

    public override void process(int subState)
    {
        while (!isbreak())
        {
            base.process(subState);
            // A step of 30 ms in a period of 100 leaves 70; one of 130 leaves 0. A break ends the
            // wait early.
            _break.Wait(SleepTime(threadUpdatePeriod, getInitArgs().clock.GetUtcNow() - _lasttime));
            _lasttime = getInitArgs().clock.GetUtcNow();
        }

        Dbg.WARNING_MSG("EntityNetAppThread::process(): break!");
    }

    /// <summary>What is left of the period after a step; only the millisecond part of its length counts.</summary>
    internal static int SleepTime(float period, TimeSpan step) => (int)Math.Max(0, period - step.Milliseconds);

    private sealed class EntityNetThread(EntityNetApp app_)
    {
        public void run()
        {
            Dbg.INFO_MSG("EntityNetThread::run()");
            try
            {
                // Returns only after the break, since process() holds the whole loop.
                app_.process(0);
            }
            catch (Exception e)
            {
                Dbg.ERROR_MSG(e.ToString());
            }

            Dbg.INFO_MSG("EntityNetThread::end()");
        }
    }
}
