namespace Velmora.Game.VuvoVivovaRIR;

public interface ICanvasManager
{
    IWindowManager GetCurrentWindowManager();
}

/// <summary>Keeps one set of windows for upright screens and one for wide ones.</summary>
public sealed class CanvasManager : ICanvasManager
{
    private IWindowManager? landscape;
    private IWindowManager? portrait;

    private static float Aspect => Stage.Current.Aspect;

    public IWindowManager GetCurrentWindowManager() => Aspect < 1
        ? portrait ??= new WindowManager(new ResourceLoader(new ResourceMapperPortrait()), IsPortraitLoginSplit)
        : landscape ??= new WindowManager(new ResourceLoader(new ResourceMapperLandscape()), IsLandscapeLoginSplit);

    // The more buttons of providers there are, the taller a screen must be to hold them below the e-mail field.
    private static bool IsPortraitLoginSplit(int buttons) => buttons switch
    {
        1 => Aspect > 0.6f,
        2 => Aspect > 0.53f,
        3 => Aspect > 0.48f,
        _ => true,
    };

    private static bool IsLandscapeLoginSplit(int buttons) => buttons switch
    {
        1 => Aspect > 1.5f,
        2 => Aspect > 1.35f,
        _ => true,
    };
}
