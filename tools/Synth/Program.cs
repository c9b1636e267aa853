/*
 * Makes one recipe into a WAV file and prints its length and loudness. It exits with 0 when done,
 * 1 for what IsFault accepts, 2 for wrong arguments.
 */
using Velmora.Synth;

if (args.Length != 2)
{
    Console.Error.WriteLine("usage: Velmora.Synth RECIPE.json OUT.wav");
    return 2;
}

try
{
    var recipe = Recipe.Read(File.ReadAllText(args[0]));
    var sound = Synthesiser.Make(recipe);
    File.WriteAllBytes(args[1], Wav.Write(sound, Recipe.Rate));
    Console.WriteLine($"{sound.Length / (float)Recipe.Rate:0.0} s, {Loudness.Measure(sound, Recipe.Rate, Synthesiser.Stretch(recipe)):0.0} dB");
    return 0;
}
catch (Exception e) when (Synthesiser.IsFault(e))
{
    Console.Error.WriteLine($"{args[0]}: {e.Message}");
    return 1;
}
