using System.Globalization;
using System.Numerics;
using System.Reflection;
using SkiaSharp;
using Velmora.Engine;

// A template to a picture, as a player's screen would show it.
if (args.Length < 2)
{
    Console.Error.WriteLine("Look TEMPLATE OUT.png [--size 1080x1920] [--steps 60] [--lang RU] [--back #204060]");
    return 2;
}

var size = Option("--size", "1080x1920").Split('x').Select(n => int.Parse(n, CultureInfo.InvariantCulture)).ToArray();
var steps = int.Parse(Option("--steps", "60"), CultureInfo.InvariantCulture);
using var stage = new Stage { ScreenSize = new Vector2(size[0], size[1]) };
stage.MakeThisTheMainThread();
stage.Assets.Add(PackedContent.OpenBuiltin());
foreach (var bundle in PackedContent.OpenBundles("hd"))
{
    stage.Assets.Add(bundle);
}

BehaviourTypes.AddFrom(Assembly.Load("Velmora.Game"));
stage.Texts.Language = Option("--lang", "EN");
if (stage.Assets.Template(args[0]) is not { } template)
{
    return 1;
}

foreach (var problem in template.Check(stage))
{
    Console.Error.WriteLine(problem);
}

// A screen that brings no canvas of its own gets one.
var canvas = new SceneObject(stage, "Canvas");
canvas.Add<Canvas>();
template.Instantiate(canvas);
for (var i = 0; i < steps; i++)
{
    stage.Step();
}

using var surface = SKSurface.Create(new SKImageInfo(size[0], size[1]));
surface.Canvas.Clear(SKColor.Parse(Option("--back", "#2B5F9E")));
stage.Renderer.Draw(surface.Canvas);
using var image = surface.Snapshot();
using var png = image.Encode(SKEncodedImageFormat.Png, 100);
using var file = File.Create(args[1]);
png.SaveTo(file);
return 0;

string Option(string name, string otherwise)
{
    var at = Array.IndexOf(args, name);
    return at >= 0 && at + 1 < args.Length ? args[at + 1] : otherwise;
}
