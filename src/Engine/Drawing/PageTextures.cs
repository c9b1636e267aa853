using SkiaSharp;

namespace Velmora.Engine;

/// <summary>The atlas pages that a stage shows: each as the present canvas draws it best, and in memory only while it is drawn.</summary>
internal sealed class PageTextures(Stage stage) : IDisposable
{
    private const int SweepEvery = 60;

    /// <summary>Frames that a page is kept for after the last that showed it: longer than glints and blinks take to return.</summary>
    private const int KeptFor = 900;

    /// <summary>Frames after which not even its small copy is remembered here.</summary>
    private const int KnownFor = 18_000;

    /// <summary>Frames after which freed memory is returned even while somebody plays.</summary>
    private const int LongestHoles = 3600;

    private readonly HashSet<AtlasPage> _known = [];
    private volatile bool _hasNews;
    private bool _hasHoles;
    private long _holesSince;

    /// <summary>Null for a canvas in memory.</summary>
    public GRContext? Gpu { get; private set; }

    public long Frame { get; private set; }

    /// <summary>A player would rather see a blurred picture for a moment than a frame that hangs. Off, every picture is sharp at once.</summary>
    public bool LoadsAhead { get; set; }

    /// <summary>What is drawn now does not show yet.</summary>
    public bool IsHidden { get; set; }

    /// <summary>Set when a picture was drawn blurred or not at all, because its page is still to come.</summary>
    public bool HasMissed { get; set; }

    /// <summary>Told before every frame what it is drawn on.</summary>
    public void Use(SKCanvas canvas)
    {
        var gpu = canvas.Context as GRContext;
        if (gpu?.Handle != Gpu?.Handle)
        {
            Clear();
            Gpu = gpu;
        }

        if (++Frame % SweepEvery == 0)
        {
            DropUnused(KeptFor);
        }
    }

    /// <summary>The page, ready to be drawn; null when its pack was taken away.</summary>
    public AtlasPage? Find(AtlasPage page)
    {
        if (page.Shown != this)
        {
            page.Shown = this;
            _known.Add(page);
        }

        return page.IsDisposed ? null : page;
    }

    /// <summary>Frees what was not drawn for some frames.</summary>
    public void DropUnused(int frames)
    {
        foreach (var pack in stage.Assets.Packs)
        {
            foreach (var page in pack.Pages)
            {
                Find(page);
            }
        }

        var isAny = false;
        foreach (var page in _known)
        {
            isAny |= page.DropUnused(Frame, Frame - frames);
        }

        _known.RemoveWhere(page =>
        {
            if (!page.IsDisposed && page.Used >= Frame - KnownFor)
            {
                return false;
            }

            page.DropTextures();
            page.Shown = null;
            return true;
        });
        if (isAny && !_hasHoles)
        {
            (_hasHoles, _holesSince) = (true, Frame);
        }

        // Returning memory to the system takes longer than a frame, and holds up whoever wants some: better while nobody plays.
        if (_hasHoles && (stage.Input.IsQuiet || Frame - _holesSince >= LongestHoles))
        {
            _hasHoles = false;
            ThreadPool.UnsafeQueueUserWorkItem(
                static isQuiet =>
                {
                    if (isQuiet)
                    {
                        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
                    }

                    SystemAllocator.Trim();
                },
                stage.Input.IsQuiet,
                preferLocal: false);
        }
    }

    /// <summary>A page has arrived that was shown blurred; any thread may tell.</summary>
    public void Tell()
    {
        _hasNews = true;
        stage.Post(stage.Invalidate);
    }

    /// <summary>True once after pages have arrived.</summary>
    public bool TakeNews() => Interlocked.Exchange(ref _hasNews, false);

    public void Dispose() => Clear();

    private void Clear()
    {
        foreach (var page in _known)
        {
            page.DropTextures();
        }
    }
}
