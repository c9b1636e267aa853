/*
 * Sets the acceleration of the device by hand and checks that the scenery rests, drifts or stops
 * at its limit.
 */
using System.Numerics;

namespace Velmora.Game.Tests;

public sealed class SlotBackgroundParallaxTests
{
    [Fact]
    public void What_floats_around_the_machine_drifts_as_the_device_is_tilted()
    {
        using var player = new SlotPlayer();
        var game = player.Game;
        var scenery = game.Find("SlotsWindow/Scenery")!;
        var facts = game.Stage.Device.Facts;

        // Nobody holds a device quite still.
        facts.Acceleration = new Vector2(0.05f, -0.05f);
        game.Seconds(1);
        Assert.Equal(Vector2.Zero, scenery.LocalPosition);

        facts.Acceleration = new Vector2(0.4f, -0.2f);
        game.Seconds(5);
        // A tilt of 1 is worth 25, with Y reversed: 0.4 gives 10 and -0.2 gives 5.
        Assert.Equal(10, scenery.LocalPosition.X, 0.2f);
        Assert.Equal(5, scenery.LocalPosition.Y, 0.2f);

        // Its edges stay out of sight.
        facts.Acceleration = new Vector2(-3, 3);
        // Three times 25 would be 75, but the drift ends at 25 sideways and 18 in height.
        game.Seconds(10);
        Assert.Equal(new Vector2(-25, -18), scenery.LocalPosition);
    }
}
