/*
 * Picks one job from the first argument, hands it the remaining arguments, and returns the job's
 * number as the exit code. A first argument that is no known switch is taken as a template's name
 * and goes to TemplateView. Options may stand anywhere among the arguments, since Option searches
 * for them by name and falls back to a default. Size turns the text of such an option into the
 * width and height of the picture.
 */
using System.Globalization;
using System.Numerics;
using Velmora.Look;

if (args.Length < 2)
{
    Console.Error.WriteLine("""
        Look TEMPLATE OUT.png        draws a template by itself [--steps 60] [--back #2B5F9E]
        Look --play SCREEN OUT.png   plays the game to a screen or popup
        Look --sheet FOLDER          pictures of all screens and popups, and a sheet of them for each shape [--only PART]
        Look --tutorial FOLDER       plays a newcomer's tutorials, with a picture of each thing he is shown [--only Helper]
        Look --cover OUT.webp        the picture that opens the README
        Look --idle PART|all         processor time of screens at rest, and what keeps them awake [--steps 240]
        Look --location w0l3 OUT.png draws all that a location's description makes, without packing
        Look --location puzzles OUT.png  draws the pictures of the worlds' puzzles
        Look --villages OUT.png      draws locations as the game shows them, without packing [--only w0l3,w2] [--stages empty,half,finished,struck] [--zoom 0.2]
        All but the locations' and puzzles' take [--size 1080x1920] [--lang RU].
        """);
    return 2;
}

var language = Option("--lang", "EN");
var size = Option("--size", "");
switch (args[0])
{
    case "--play":
        return Player.Save(args[1], args[2], Size(size, "1080x1920"), language);
    case "--sheet":
        // A given --size leaves a single shape. Otherwise the four run one after another, and the
        // exit code is the sum of their results.
        string[] shapes = size.Length > 0 ? [size] : ["1080x1920", "1080x2400", "1536x2048", "1920x1080"];
        return shapes.Sum(shape => Sheet.Save(args[1], shape, Size(shape, shape), language, Option("--only", "")));
    case "--cover":
        return Cover.Save(args[1], language);
    case "--tutorial":
        return Newcomer.Play(args[1], Option("--only", ""), Size(size, "1080x1920"), language);
    case "--idle":
        return Idle.Measure(args[1], Size(size, "547x972"), language, int.Parse(Option("--steps", "240"), CultureInfo.InvariantCulture));
    case "--location":
        return LocationSheet.Save(args[1], args[2]);
    case "--villages":
        return LocationSheet.SaveVillages(args[1], Option("--only", ""), Option("--stages", "finished"), Size(size, "1080x1920"), float.Parse(Option("--zoom", "0.2"), CultureInfo.InvariantCulture));
    default:
        var steps = int.Parse(Option("--steps", "60"), CultureInfo.InvariantCulture);
        return TemplateView.Save(args[0], args[1], Size(size, "1080x1920"), language, steps, Option("--back", "#2B5F9E"));
}

string Option(string name, string otherwise)
{
    var at = Array.IndexOf(args, name);
    // The first occurrence counts. A name that stands last has no value after it, so the default
    // is returned: with "--steps" at the end, the steps are 60.
    return at >= 0 && at + 1 < args.Length ? args[at + 1] : otherwise;
}

static Vector2 Size(string text, string otherwise)
{
    // "1080x1920" splits into 1080 and 1920. Text without an "x" yields a single side, and reading
    // the second throws.
    var sides = (text.Length > 0 ? text : otherwise).Split('x').Select(side => int.Parse(side, CultureInfo.InvariantCulture)).ToArray();
    return new Vector2(sides[0], sides[1]);
}
