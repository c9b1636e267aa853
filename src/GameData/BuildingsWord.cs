namespace Velmora.GameData;

/// <summary>
/// A village in one word: building i has its level in bits 4i to 4i+2 and is broken when bit 4i+3 is set.
/// </summary>
public static class BuildingsWord
{
    public const int Count = 5;

    public static int Level(uint word, int id) => (int)(word >> (4 * id)) & 7;

    public static bool IsBroken(uint word, int id) => (word >> ((4 * id) + 3) & 1) != 0;

    public static uint With(uint word, int id, int level, bool isBroken)
    {
        var cleared = word & ~(0xFu << (4 * id));
        return cleared | ((uint)(level & 7) << (4 * id)) | (isBroken ? 8u << (4 * id) : 0);
    }

    public static bool IsTop(uint word, int top) => All(word, (level, _) => level >= top);

    public static bool IsFinished(uint word, int top) => All(word, (level, isBroken) => level >= top && !isBroken);

    /// <summary>What a strike leaves: intact breaks, broken loses a level but never the last.</summary>
    public static uint Strike(uint word, int id)
    {
        var level = Level(word, id);
        return level == 0 ? word : With(word, id, IsBroken(word, id) && level > 1 ? level - 1 : level, isBroken: true);
    }

    private static bool All(uint word, Func<int, bool, bool> test)
    {
        for (var id = 0; id < Count; id++)
        {
            if (!test(Level(word, id), IsBroken(word, id)))
            {
                return false;
            }
        }

        return true;
    }
}
