/*
 * Times how the client's message reader handles two kinds of message, fed from memory without a
 * network. Run first teaches the reader the message ids, then the entity class, then creates one
 * entity; only after these can the measured messages find their target. Measure feeds a prepared
 * block over and over and lets the events run after each, so their handling counts too.
 */
using System.Diagnostics;
using Velmora.Engine;
using Velmora.Game.Net;
using MemoryStream = Velmora.Game.Net.MemoryStream;

namespace Velmora.Bench;

/// <summary>Has the game-server client read property updates and calls, and prints how fast and with how much garbage.</summary>
internal static class Messages
{
    private const int Batch = 1000;
    private const int Rounds = 1000;

    public static void Run(string[] args)
    {
        // Silenced before anything is read, since logging would add to both the time and the
        // garbage.
        Log.Enabled = false;
        Dbg.debugLevel = DEBUGLEVEL.NOLOG;
        var app = new EntityNetApp(new EntityNetArgs());
        var reader = new MessageReader(null);
        Feed(reader, Frame(518, Descriptions()));
        Feed(reader, Frame(1, Definitions()));
        Feed(reader, Frame(2, Write(s =>
        {
            s.writeUint64(1);
            s.writeInt32(7);
            s.writeString(nameof(BenchEntity));
        })));
        Event.processOutEvents();

        // 7 is the entity created above. The body must hold what Definitions declares: one ulong
        // here, and a ulong followed by a ushort for the call below.
        Measure("property updates", reader, i => Frame(3, Write(s =>
        {
            s.writeInt32(7);
            s.writeUint16(1);
            s.writeUint64(1000 + (ulong)i);
        })));
        Measure("calls", reader, i => Frame(4, Write(s =>
        {
            s.writeInt32(7);
            s.writeUint16(2);
            s.writeUint64(1000 + (ulong)i);
            s.writeUint16(3);
        })));
        app.destroy();
    }

    private static void Measure(string what, MessageReader reader, Func<int, byte[]> message)
    {
        // The messages are written before the clock starts, so building them is not measured. A
        // pass reads this block of 1000 messages 1000 times, a million in all.
        var bytes = Enumerable.Range(0, Batch).SelectMany(message).ToArray();
        for (var pass = 0; pass < 2; pass++)
        {
            // Counts this thread alone. The variable holds the starting value first and the
            // difference later.
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            var watch = Stopwatch.StartNew();
            for (var round = 0; round < Rounds; round++)
            {
                Feed(reader, bytes);
                Event.processOutEvents();
            }

            // The first pass only warms up.
            if (pass == 1)
            {
                const double count = (double)Batch * Rounds;
                allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
                Console.WriteLine($"{what}: {count / watch.Elapsed.TotalSeconds:N0} a second, {allocated / count:F0} bytes each");
            }
        }
    }

    private static void Feed(MessageReader reader, byte[] bytes) => reader.process(bytes, 0, bytes.Length);

    /// <summary>
    /// Puts the id and the length before the body, 16 bits each, so a body may have at most 65,535
    /// bytes.
    /// </summary>
    private static byte[] Frame(ushort id, byte[] body) => Write(s =>
    {
        s.writeUint16(id);
        s.writeUint16((ushort)body.Length);
        s.append(body);
    });

    private static byte[] Descriptions() => Write(s =>
    {
        // The order matters: each name gets its position plus one as its id, and Run sends its
        // frames under these ids, 1 for the definitions up to 4 for the calls.
        string[] names =
            ["Client_onImportClientEntityDef", "Client_onCreatedProxies", "Client_onUpdatePropertys", "Client_onRemoteMethodCall"];
        s.writeUint16((ushort)names.Length);
        for (var i = 0; i < names.Length; i++)
        {
            s.writeUint16((ushort)(i + 1));
            s.writeInt16(-1);
            s.writeString(names[i]);
            s.writeInt8(-1);
            s.writeUint8(0);
        }
    });

    /// <summary>No types of its own; one class with one property and one method.</summary>
    private static byte[] Definitions() => Write(s =>
    {
        s.writeUint16(0);
        s.writeString(nameof(BenchEntity));
        foreach (var number in (ushort[])[1, 1, 1, 0, 0, 1])
        {
            s.writeUint16(number);
        }

        s.writeUint32((uint)EntityDataFlags.ED_FLAG_BASE_AND_CLIENT);
        s.writeInt16(-1);
        s.writeString("coins");
        s.writeString("");
        s.writeUint16(5);
        s.writeUint16(2);
        s.writeInt16(-1);
        s.writeString(nameof(BenchEntity.onPaid));
        s.writeUint8(2);
        s.writeUint16(5);
        s.writeUint16(3);
    });

    private static byte[] Write(Action<MemoryStream> write)
    {
        var stream = new MemoryStream();
        write(stream);
        return stream.getbuffer();
    }

    /// <summary>
    /// The class, its property and its method are announced by name in Definitions, so a renamed
    /// member has to match there: nameof follows by itself, the text "coins" does not.
    /// </summary>
    public sealed class BenchEntity : Entity
    {
        public ulong Coins { get; private set; }

        public void set_coins(object old) => Coins = (ulong)getDefinedProperty("coins")!;

        /// <summary>
        /// Uses both arguments: the sixth call of a block brings 1005 and 3 and leaves 1008.
        /// </summary>
        public void onPaid(ulong coins, ushort reason) => Coins = coins + reason;
    }
}
