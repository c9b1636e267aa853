/*
 * Checks that StepPacer turns frame times into a steady 60 steps a second, with a fresh pacer in
 * each test because it carries leftover time from frame to frame.
 */
namespace Velmora.Engine.Tests.Window;

public class StepPacerTests
{
    [Theory]
    [InlineData(60, 60)]
    [InlineData(59.94, 60)]
    [InlineData(144, 60)]
    [InlineData(240, 60)]
    [InlineData(30, 60)]
    [InlineData(10, 40)] // too slow to keep up: the game slows down
    public void Sixty_steps_a_second_whatever_the_monitor_does(double framesASecond, int steps)
    {
        var pacer = new StepPacer();
        var made = 0;
        for (var frame = 0; frame < Math.Round(framesASecond); frame++)
        {
            // At 10 frames a second each 0.1 s is worth six steps but yields four, so ten frames
            // give 40.
            made += pacer.StepsFor(1 / framesASecond);
        }

        // One step may still be pending when rounding leaves the last frame a hair short.
        Assert.InRange(made, steps - 1, steps);
    }

    [Fact]
    public void A_jittering_60_hertz_monitor_gets_one_step_a_frame()
    {
        var pacer = new StepPacer();
        for (var frame = 0; frame < 600; frame++)
        {
            Assert.Equal(1, pacer.StepsFor((1 / 60.0) + ((frame % 3) - 1) * 0.001));
        }
    }

    [Fact]
    public void A_long_halt_is_not_made_up_for()
    {
        var pacer = new StepPacer();
        Assert.Equal(4, pacer.StepsFor(20));
        Assert.Equal(1, pacer.StepsFor(1 / 60.0));
    }
}
