/*
 * Appends chosen calls of a native class to a JSON lines file in the "reports" folder. The
 * caller's thread only queues a call in Add; a thread started at the first one runs Write, which
 * takes all that waits and writes it in one go. Every Begin on the shared Background is matched by
 * one End, whether the call is written, refused or thrown away after a disk error. Dispose closes
 * the queue and waits for the writer to empty it.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json;

namespace Velmora.Engine;

/// <summary>
/// Writes calls down, a line each: time, method, arguments. Who calls never waits for the disk, and the file is complete when the
/// device closes.
/// </summary>
internal sealed class CallFile : IDisposable
{
    /// <summary>
    /// Beyond this Add drops the call with a warning, instead of blocking the caller or using ever
    /// more memory.
    /// </summary>
    private const int MostWaiting = 10_000;

    /// <summary>Then the file becomes the old one, and another begins.</summary>
    private const int MostBytes = 4 << 20;

    private readonly Device _device;
    private readonly Background _background;
    private readonly string _name;
    private readonly BlockingCollection<(DateTimeOffset Time, NativeCall Call)> _waiting = new(MostWaiting);
    /// <summary>
    /// Null until the first kept call, so a class that is told nothing costs neither thread nor
    /// file.
    /// </summary>
    private Thread? _writer;

    public CallFile(Device device, Background background, string name, NativeClass told, string[] methods)
    {
        (_device, _background, _name) = (device, background, name);
        told.Called += call =>
        {
            if (methods.Contains(call.Method))
            {
                Add(call);
            }
        };
    }

    public void Dispose()
    {
        // The order matters: closing the queue lets the writer finish, Join waits for that, and
        // only then may the queue it reads from go.
        _waiting.CompleteAdding();
        _writer?.Join();
        _waiting.Dispose();
    }

    private void Add(NativeCall call)
    {
        if (_writer is null)
        {
            _writer = new Thread(Write) { IsBackground = true, Name = _name, Priority = ThreadPriority.BelowNormal };
            // The path is settled here once; a DataFolder set later does not move the file.
            _writer.Start(Path.Combine(_device.DataFolder, "reports", _name + ".jsonl"));
        }

        // Begin comes before the call is queued, or the writer could reach its End first.
        _background.Begin();
        if (!_waiting.TryAdd((_device.Notifications.Time.GetUtcNow(), call)))
        {
            // A refused call never reaches the writer, so its End is due here.
            _background.End();
            Log.Warning($"{_name}: the disk is too slow for its reports; {call.Method} is left out.");
        }
    }

    private void Write(object? path)
    {
        var file = (string)path!;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            // Completed means closed and empty, so calls still queued at Dispose are written too.
            while (!_waiting.IsCompleted)
            {
                // Checked between batches, so a file can outgrow the 4,194,304 bytes by its last
                // batch.
                if (new FileInfo(file) is { Exists: true, Length: > MostBytes })
                {
                    // "NAME.jsonl" replaces any earlier "NAME.old.jsonl", so at most these two
                    // remain.
                    File.Move(file, Path.ChangeExtension(file, ".old.jsonl"), overwrite: true);
                }

                WriteWaiting(file);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, $"{_name}: reports are not kept for the rest of this run");
            foreach (var _ in _waiting.GetConsumingEnumerable())
            {
                // Taken away, so that the queue never fills.
                _background.End();
            }
        }
    }

    /// <summary>Sleeps until there is something, then writes all there is.</summary>
    private void WriteWaiting(string path)
    {
        // False comes only once the queue is closed and empty; the loop in Write then ends.
        if (!_waiting.TryTake(out var next, Timeout.Infinite))
        {
            return;
        }

        List<(DateTimeOffset Time, NativeCall Call)> calls = [next];
        // Without a timeout this returns at once, so the batch is what waits now and the file is
        // opened once for it.
        while (_waiting.TryTake(out next))
        {
            calls.Add(next);
        }

        try
        {
            using var file = new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite);
            calls.ForEach(made => Write(file, made.Time, made.Call));
        }
        finally
        {
            // Runs after the file is closed, and also when writing fails, so that a lost batch
            // does not count as work forever.
            _background.End(calls.Count);
        }
    }

    private static void Write(FileStream file, DateTimeOffset time, NativeCall call)
    {
        // Disposing the writer flushes it but leaves the stream open; this must happen before the
        // line break is written.
        using (var json = new Utf8JsonWriter(file))
        {
            json.WriteStartArray();
            // UTC in whole seconds, without a zone mark.
            json.WriteStringValue(time.UtcDateTime.ToString("s", CultureInfo.InvariantCulture));
            json.WriteStringValue(call.Method);
            foreach (var argument in call.Arguments)
            {
                Write(json, argument);
            }

            json.WriteEndArray();
        }

        file.WriteByte((byte)'\n');
    }

    /// <summary>
    /// Only null, doubles and string maps keep their JSON form. The rest become strings: an int 5
    /// is written as "5" and true as "True".
    /// </summary>
    private static void Write(Utf8JsonWriter json, object? value)
    {
        switch (value)
        {
            case null:
                json.WriteNullValue();
                break;
            case double number:
                json.WriteNumberValue(number);
                break;
            case IEnumerable<KeyValuePair<string, string>> map:
                json.WriteStartObject();
                foreach (var (key, text) in map)
                {
                    json.WriteString(key, text);
                }

                json.WriteEndObject();
                break;
            default:
                json.WriteStringValue(Convert.ToString(value, CultureInfo.InvariantCulture));
                break;
        }
    }
}
