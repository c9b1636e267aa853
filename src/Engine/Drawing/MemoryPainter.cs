using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Paints drawings into a surface in memory with several processors at once, each taking slices as long as there are any.</summary>
internal sealed class MemoryPainter : IDisposable
{
    private const int MostWorkers = 8;

    /// <summary>More slices than workers, so that none waits long for one that another program has stopped.</summary>
    private const int SlicesForAWorker = 3;

    private const int LeastSliceHeight = 24;

    /// <summary>Waking another worker costs about as much as painting these.</summary>
    private const long PixelsForAWorker = 120_000;

    private readonly SKPictureRecorder _recorder = new();
    private readonly SKPixmap _memory;
    private readonly Worker[] _workers;
    private readonly CountdownEvent _left = new(1);
    private readonly List<(SKPicture? Drawing, QuickPicture Quick)> _layers = [];
    private SKRectI _screen;
    private IReadOnlyList<SKRectI> _parts = [];
    private SKPointI _offset;
    private SKColor _ground;
    private int _slices;

    /// <summary>Slices that no worker has taken yet. One that comes late from the frame before takes its share of this one.</summary>
    private int _free;

    public MemoryPainter(SKSurface surface)
    {
        Surface = surface;
        _memory = surface.PeekPixels() ?? throw new ArgumentException("The surface does not lie in memory.", nameof(surface));
        _workers = new Worker[Math.Clamp(Environment.ProcessorCount, 1, MostWorkers)];
        for (var i = 0; i < _workers.Length; i++)
        {
            _workers[i] = new Worker(this);
        }
    }

    public SKSurface Surface { get; }

    public bool TakesQuick => _memory.ColorType == SKColorType.Bgra8888;

    public SKCanvas Begin(SKRectI screen)
    {
        _screen = screen;
        SpareThreads.Hold();
        return _recorder.BeginRecording(screen, useRTree: true);
    }

    /// <summary>Puts a picture over all that was drawn so far.</summary>
    /// <returns>The canvas for what lies above it.</returns>
    public SKCanvas Add(in QuickPicture picture)
    {
        Keep(_recorder.EndRecording());
        _layers.Add((null, picture));
        return Begin(_screen);
    }

    /// <summary>Shows what was drawn since <see cref="Begin"/>, in some parts only.</summary>
    public void End(IReadOnlyList<SKRectI> parts, SKPointI offset, SKColor ground)
    {
        Keep(_recorder.EndRecording());
        (_parts, _offset, _ground) = (parts, offset, ground);
        var pixels = 0L;
        for (var i = 0; i < parts.Count; i++)
        {
            pixels += (long)parts[i].Width * parts[i].Height;
        }

        var workers = (int)Math.Clamp(pixels / PixelsForAWorker, 1, _workers.Length);
        _slices = workers == 1 ? 1 : workers * SlicesForAWorker;
        _left.Reset(_slices);
        Volatile.Write(ref _free, _slices);
        for (var i = 1; i < workers; i++)
        {
            _workers[i].Wake();
        }

        _workers[0].Execute();
        _left.Wait();
        SpareThreads.LetGo();
        foreach (var (drawing, _) in _layers)
        {
            drawing?.Dispose();
        }

        _layers.Clear();
    }

    public void Dispose()
    {
        foreach (var worker in _workers)
        {
            worker.Dispose();
        }

        _recorder.Dispose();
        _memory.Dispose();
        _left.Dispose();
    }

    private void Keep(SKPicture drawing)
    {
        if (drawing.ApproximateOperationCount > 0)
        {
            _layers.Add((drawing, default));
        }
        else
        {
            drawing.Dispose();
        }
    }

    private sealed class Worker(MemoryPainter painter) : IDisposable
    {
        private readonly SKSurface _surface = SKSurface.Create(painter._memory);
        private readonly SemaphoreSlim _calls = new(0);
        private Thread? _thread;
        private volatile bool _isDone;

        /// <summary>Calls a thread of its own: those of the pool may be at work for others when a frame needs them.</summary>
        public void Wake()
        {
            if (_thread is null)
            {
                _thread = new Thread(Wait) { IsBackground = true, Name = "Painter" };
                _thread.Start();
            }

            _calls.Release();
        }

        public void Execute()
        {
            int slice;
            while ((slice = Interlocked.Decrement(ref painter._free)) >= 0)
            {
                try
                {
                    Paint(slice);
                }
                finally
                {
                    painter._left.Signal();
                }
            }
        }

        private void Paint(int slice)
        {
            var canvas = _surface.Canvas;
            var parts = painter._parts;
            for (var i = 0; i < parts.Count; i++)
            {
                var part = parts[i];
                var height = Math.Max(LeastSliceHeight, (part.Height + painter._slices - 1) / painter._slices);
                var top = part.Top + height * slice;
                if (top >= part.Bottom)
                {
                    continue;
                }

                part = new SKRectI(part.Left, top, part.Right, Math.Min(top + height, part.Bottom));
                canvas.Save();
                canvas.Translate(painter._offset.X, painter._offset.Y);
                canvas.ClipRect(part);
                canvas.Clear(painter._ground);
                foreach (var (drawing, quick) in painter._layers)
                {
                    if (drawing is not null)
                    {
                        canvas.DrawPicture(drawing);
                    }
                    else
                    {
                        Paint(quick, part);
                    }
                }

                canvas.Restore();
            }
        }

        /// <summary>Straight into the memory that the surface draws to.</summary>
        private unsafe void Paint(in QuickPicture quick, SKRectI part)
        {
            var memory = painter._memory;
            var stride = (nint)memory.RowBytes;
            quick.Paint((byte*)memory.GetPixels() + (stride * painter._offset.Y) + (4 * (nint)painter._offset.X), stride, part);
        }

        public void Dispose()
        {
            _isDone = true;
            _calls.Release();
            _thread?.Join();
            _calls.Dispose();
            _surface.Dispose();
        }

        private void Wait()
        {
            for (_calls.Wait(); !_isDone; _calls.Wait())
            {
                Execute();
            }
        }
    }
}
