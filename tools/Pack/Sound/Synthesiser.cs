/*
 * Throws for each recipe, so SoundCache can return only WAVs already stored.
 */
namespace Velmora.Pack.Sound;

public static class Synthesiser
{
    public static byte[] Render(string path, byte[] recipe) => throw new ContentException(path, "sounds cannot be rendered yet");
}
