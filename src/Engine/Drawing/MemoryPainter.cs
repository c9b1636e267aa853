using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Paints drawings into a surface in memory with several processors at once, each taking a slice of every part.</summary>
internal sealed class MemoryPainter : IDisposable
{
    private const int MostWorkers = 6;

    private readonly SKPictureRecorder _recorder = new();
    private readonly SKPixmap _memory;
    private readonly Worker[] _workers;
    private readonly CountdownEvent _left = new(1);
    private SKPicture? _drawing;
    private IReadOnlyList<SKRectI> _parts = [];
    private SKPointI _offset;
    private SKColor _ground;

    public MemoryPainter(SKSurface surface)
    {
        Surface = surface;
        _memory = surface.PeekPixels() ?? throw new ArgumentException("The surface does not lie in memory.", nameof(surface));
        _workers = new Worker[Math.Clamp(Environment.ProcessorCount, 1, MostWorkers)];
        for (var i = 0; i < _workers.Length; i++)
        {
            _workers[i] = new Worker(this, i);
        }
    }

    public SKSurface Surface { get; }

    public SKCanvas Begin(SKRectI screen) => _recorder.BeginRecording(screen, useRTree: true);

    /// <summary>Shows what was drawn since <see cref="Begin"/>, in some parts only.</summary>
    public void End(IReadOnlyList<SKRectI> parts, SKPointI offset, SKColor ground)
    {
        _drawing = _recorder.EndRecording();
        (_parts, _offset, _ground) = (parts, offset, ground);
        _left.Reset(_workers.Length);
        for (var i = 1; i < _workers.Length; i++)
        {
            ThreadPool.UnsafeQueueUserWorkItem(_workers[i], preferLocal: false);
        }

        _workers[0].Execute();
        _left.Wait();
        _drawing.Dispose();
        _drawing = null;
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

    private sealed class Worker(MemoryPainter painter, int index) : IThreadPoolWorkItem, IDisposable
    {
        private readonly SKSurface _surface = SKSurface.Create(painter._memory);

        public void Execute()
        {
            try
            {
                var canvas = _surface.Canvas;
                var parts = painter._parts;
                var workers = painter._workers.Length;
                for (var i = 0; i < parts.Count; i++)
                {
                    var part = parts[i];
                    var top = part.Top + part.Height * index / workers;
                    var bottom = part.Top + part.Height * (index + 1) / workers;
                    if (top == bottom)
                    {
                        continue;
                    }

                    canvas.Save();
                    canvas.Translate(painter._offset.X, painter._offset.Y);
                    canvas.ClipRect(new SKRect(part.Left, top, part.Right, bottom));
                    canvas.Clear(painter._ground);
                    canvas.DrawPicture(painter._drawing!);
                    canvas.Restore();
                }
            }
            finally
            {
                painter._left.Signal();
            }
        }

        public void Dispose() => _surface.Dispose();
    }
}
