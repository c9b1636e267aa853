using System.Runtime.InteropServices;

namespace Velmora.Engine;

/// <summary>Linux keeps much of what pictures have freed, unless it is asked not to. Other systems return it by themselves.</summary>
public static partial class SystemAllocator
{
    private const int MostArenas = -8;
    private const int MostKept = -1;
    private const int LeastMapped = -3;

    /// <summary>Of memory whose content nobody needs.</summary>
    private const int DontNeed = 4;

    private const int Piece = 1 << 20;

    /// <summary>Many threads decode pictures: they share two heaps instead of leaving holes in one each. For the start of the program.</summary>
    public static void ShareHeaps() => LinuxLibrary.Ask(static () =>
    {
        Option(MostArenas, 2);

        // A large picture gets pages of its own and gives them back at once. Left alone, the limit rises with the first that is freed.
        Option(LeastMapped, 1 << 20);

        // Layers and masks come and go with every frame: fetching their pages anew takes longer than painting them.
        Option(MostKept, 16 << 20);
    });

    /// <summary>Returns what lies free between other blocks.</summary>
    public static void Trim() => LinuxLibrary.Ask(static () => Trim(0));

    /// <summary>Returns the pages of a large block that is about to be freed. All at once they would hold up for milliseconds whoever wants memory meanwhile.</summary>
    internal static void Empty(nint block, long size) => LinuxLibrary.Ask(() =>
    {
        var page = Environment.SystemPageSize;
        for (var at = (block + page - 1) & -page; at + Piece <= block + size; at += Piece)
        {
            Advise(at, Piece, DontNeed);
        }
    });

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint left);

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint address, nuint length, int advice);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Option(int name, int value);
}
