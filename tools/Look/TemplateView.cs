/*
 * Renders one named template on a bare stage and writes it as a PNG, returning 1 if the template
 * is not found and 0 once the file is written. Assets, behaviour types and language are set before
 * the template is looked up and instantiated, and the stage is stepped before it is drawn.
 */
using System.Numerics;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Game;

namespace Velmora.Look;

/// <summary>A template by itself, without a game around it.</summary>
internal static class TemplateView
{
    public static int Save(string name, string file, Vector2 size, string language, int steps, string back)
    {
        using var stage = new Stage { ScreenSize = size };
        stage.MakeThisTheMainThread();
        stage.Assets.Add(PackedContent.OpenBuiltin());
        foreach (var bundle in PackedContent.OpenBundles("hd"))
        {
            stage.Assets.Add(bundle);
        }

        BehaviourTypes.AddFrom(typeof(Core).Assembly);
        stage.Texts.Language = language;
        if (stage.Assets.Template(name) is not { } template)
        {
            return 1;
        }

        // Problems are only reported: the template is still drawn, and the result stays 0.
        foreach (var problem in template.Check(stage))
        {
            Console.Error.WriteLine(problem);
        }

        // A screen that brings no canvas of its own gets one.
        var canvas = new SceneObject(stage, "Canvas");
        canvas.Add<Canvas>();
        template.Instantiate(canvas);
        // Runs after instantiation, so that canvases brought by the template are adapted as well
        // as the added one.
        foreach (var each in stage.Root.GetAllInChildren<Canvas>())
        {
            CanvasAdaptation.Adapt(each);
        }

        // With zero steps the stage is drawn without having been stepped at all.
        for (var i = 0; i < steps; i++)
        {
            stage.Step();
        }

        using var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        surface.Canvas.Clear(SKColor.Parse(back));
        stage.Renderer.Draw(surface.Canvas);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        png.SaveTo(stream);
        return 0;
    }
}
