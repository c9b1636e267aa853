/*
 * Checks how a short tune description becomes a full score. Tune writes the JSON with one piece
 * exchanged at a time, Recipe.Read turns it into sections and parts, and the tests read the notes
 * back as text or let Arranger render them to compare the length.
 */
using Velmora.Synth;

namespace Velmora.Engine.Tests.Synth;

public class ComposerTests
{
    /// <summary>
    /// A motif gives scale steps with lengths in sixteenths, 2 if none is named. In D major 3:4
    /// becomes F#5:4 and a bare 5 becomes A5:2; steps 0 and -1 go on below the keynote, to C#5 and
    /// B4.
    /// </summary>
    private static string Tune(string motif = "3:4 5 3 1:4 2:4 | 3:4 1 0 -1:8", string band = "isles", string groove = "stroll", string chords = "D Bm G A D F#m G,A D") => $$"""
        { "tune": { "band": "{{band}}", "key": "D major", "bpm": 96, "groove": "{{groove}}",
          "chords": "{{chords}}", "bridge": "G D Em A7 Bm F#m G A7", "motif": "{{motif}}", "players": { "lead": "whistle" } } }
        """;

    [Fact]
    public void A_theme_begins_with_its_motif_agrees_with_the_chords_and_comes_home()
    {
        var score = Recipe.Read(Tune()).Music!;
        Assert.Equal("whistle", score.Tracks["lead"].Play);
        var lead = score.Sections["A"].Parts["lead"];
        Assert.StartsWith("F#5:4 A5:2 F#5:2 D5:4 E5:4 F#5:4 D5:2 C#5:2 B4:8 ", lead);
        Assert.EndsWith(" D5:8 -:4", lead);

        // A bar such as G,A holds two chords; only the first matters, as notes are compared at the
        // start of a bar.
        var chords = score.Sections["A"].Chords.Split(' ').Select(c => Pitch.Chord(c.Split(',')[0]).Notes).ToArray();
        var at = 0;
        foreach (var note in lead.Split(' ').Select(n => n.Split(':')))
        {
            if (at % 16 == 0)
            {
                // The remainder by 12 compares the notes without regard to octave.
                Assert.Contains(chords[at / 16], n => (Pitch.Note(note[0]) - n) % 12 == 0);
            }

            at += int.Parse(note[1]);
        }
        Assert.Equal(8 * 16, at);

        // The last round is the fullest.
        Assert.Superset(score.Sections["A"].Parts.Keys.ToHashSet(), score.Sections["A3"].Parts.Keys.ToHashSet());
    }

    [Theory]
    [InlineData("stroll")]
    [InlineData("waltz")]
    [InlineData("seven")]
    public void Every_part_of_a_groove_fills_its_bars(string groove)
    {
        var bar = groove switch { "waltz" => 12, "seven" => 14, _ => 16 };
        var recipe = Recipe.Read(Tune($"1:{bar} | 2:{bar}", groove: groove));
        // A sixteenth lasts 15 / 96 seconds at 96 beats a minute. In stroll 4 x 8 bars of 16
        // sixteenths give 80 seconds; a part too long or too short for its bars would change that.
        Assert.Equal(4 * 8 * bar * 15 / 96f, new Arranger(recipe).Music(recipe.Music!).Length, 2);
    }

    [Fact]
    public void What_a_tune_lacks_is_said()
    {
        Assert.Contains("band \"choirboys\"", Assert.Throws<FormatException>(() => Recipe.Read(Tune(band: "choirboys"))).Message);
        // These eight sixteenths don't even fill one bar.
        Assert.Contains("two or four bars", Assert.Throws<FormatException>(() => Recipe.Read(Tune(motif: "1:4 2:4"))).Message);
        Assert.Contains("not 2", Assert.Throws<FormatException>(() => Recipe.Read(Tune(chords: "D A"))).Message);
    }
}
