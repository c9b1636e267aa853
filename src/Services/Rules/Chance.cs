using System.Security.Cryptography;

namespace Velmora.Services;

/// <summary>A player's chance. Its whole state is one number that is saved, so a spin can be repeated.</summary>
internal static class Chance
{
    /// <summary>Each player's own, from the system: nobody can know another's, nor any from what he is shown.</summary>
    /// <param name="seed">For tests and tools, which play the same again.</param>
    public static ulong Begin(ulong dbid, int? seed = null) =>
        seed is { } known ? Mix(Mix((ulong)known) ^ dbid) : BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(ulong)));

    public static ulong Mix(ulong value)
    {
        value += 0x9E3779B97F4A7C15;
        value = (value ^ (value >> 30)) * 0xBF58476D1CE4E5B9;
        value = (value ^ (value >> 27)) * 0x94D049BB133111EB;
        return value ^ (value >> 31);
    }

    /// <summary>A number from 0 to below the limit, the same for the same words.</summary>
    public static int Of(int limit, params ReadOnlySpan<ulong> words)
    {
        ulong mixed = 0;
        foreach (var word in words)
        {
            mixed = Mix(mixed ^ word);
        }

        return (int)(mixed % (ulong)limit);
    }
}
