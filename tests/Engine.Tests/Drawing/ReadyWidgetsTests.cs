/*
 * Checks the ready-made button with real pointer input. The template is put on the canvas, the
 * pointer is pressed and released in its middle, and steps carry the input to the button and move
 * its face.
 */
using System.Numerics;

namespace Velmora.Engine.Tests;

public sealed class ReadyWidgetsTests : IDisposable
{
    private readonly DrawingFixture _screen = new();

    [Fact]
    public void APressedButtonGivesWayInTheSameFrameAndSpringsBack()
    {
        var stage = _screen.Stage;
        var button = stage.Assets.Template("widgets/Button")!.Instantiate<Button>(_screen.Root);
        var clicks = 0;
        button.AddListener(() => clicks++);
        var face = button.Object.Find("Face")!;
        // Gives the new button a frame before the pointer comes.
        stage.Step();
        stage.Input.Move(new Vector2(50));
        stage.Input.Press();
        // A single step must both take the press and shrink the face, so the player sees the
        // answer without delay.
        stage.Step();
        Assert.True(face.LocalScale.Y < 0.99f);
        Assert.Contains(stage.Sound.Played, p => p.Name == "activation_buttons_sfx");

        stage.Input.Release();
        // Sixty steps give the face time to spring back. It must then be exactly at its old size,
        // not just near it, and the press and release must have made one click.
        for (var i = 0; i < 60; i++)
        {
            stage.Step();
        }

        Assert.Equal(1, clicks);
        Assert.Equal(Vector2.One, face.LocalScale);
    }

    public void Dispose() => _screen.Dispose();
}
