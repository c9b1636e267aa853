using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Velmora.Engine;
using Velmora.Game;
using Velmora.Services;

namespace Velmora.Tests;

public sealed partial class GameDriver
{
    private readonly AnswerGate _answers = new();
    private ServiceAddresses _addresses = new(0, 0, 0, 0);
    private TcpListener? _ports;

    /// <summary>The running services, or null while they are down.</summary>
    public ServiceHost? Services { get; private set; }

    public ConcurrentQueue<string> ServicesLog { get; } = new();

    /// <summary>Starts the services with the players they had, where they were before.</summary>
    public GameDriver StartServices()
    {
        var options = _options.Services(new ServiceHostOptions
        {
            DataFolder = Path.Combine(_folder, "services"),
            ContentFolder = PackedContent.Folder(),
            Clock = Clock,
            Seed = 1,
            TutorialsToCome = _options.TutorialsToCome,
            Log = ServicesLog.Enqueue,
            SendMail = (address, code) => Stage.Post(() => Stage.Device.ReceiveMail(address, code)),
            SaveFailed = () => Stage.Post(GameProgram.TellUnsaved),
            PreLoginPort = _addresses.PreLoginPort,
            LoginPort = _addresses.LoginPort,
            BasePort = _addresses.BasePort,
            WebPort = _addresses.WebPort,
        });

        var held = options with { Game = setup => new HeldAnswers(options.Game(setup), _answers) };

        // Off this thread: what the services await must not wait for a step of the game.
        Services = Task.Run(() => ServiceHost.Start(held)).GetAwaiter().GetResult();
        _addresses = Services.Addresses;
        return this;
    }

    /// <summary>Stops the services: connections break, new ones are refused.</summary>
    public GameDriver StopServices()
    {
        if (Services is { } running)
        {
            Services = null;
            LetAnswer();
            Task.Run(async () => await running.DisposeAsync()).GetAwaiter().GetResult();
        }

        return this;
    }

    /// <summary>From now on the services do what they are asked and say nothing, until <see cref="LetAnswer"/>.</summary>
    public GameDriver HoldAnswers()
    {
        _answers.Shut();
        return this;
    }

    public GameDriver LetAnswer()
    {
        _answers.Open();
        _silent = 0;
        return this;
    }

    /// <summary>
    /// Four ports to come back to after a stop. They lie below those that systems hand out, one of which could otherwise be taken
    /// meanwhile; and whoever holds the one before them keeps other tests off.
    /// </summary>
    private void ReservePorts()
    {
        const int Lowest = 20000;
        const int Highest = 32000;
        const int Needed = 5;
        while (true)
        {
            var first = Random.Shared.Next(Lowest / Needed, Highest / Needed) * Needed;
            var listeners = Enumerable.Range(first, Needed).Select(port => new TcpListener(IPAddress.Loopback, port)).ToArray();
            try
            {
                Array.ForEach(listeners, listener => listener.Start());
                _ports = listeners[0];
                _addresses = new(first + 1, first + 2, first + 3, first + 4);
                return;
            }
            catch (SocketException)
            {
                // Taken: others will do.
                listeners[0].Dispose();
            }
            finally
            {
                Array.ForEach(listeners[1..], listener => listener.Dispose());
            }
        }
    }
}
