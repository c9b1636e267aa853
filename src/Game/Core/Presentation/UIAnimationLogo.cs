/*
 * Plays the logo as a timed sequence: Run waits for startDelay, calls the methods named in
 * startActions, waits for duration and calls those in finishActions. The methods are found by name
 * at run time, so a search for their callers may find none. LogoAnimEnded lets the start-up go on
 * and destroys the parent object.
 */
namespace Velmora.Game;

/// <summary>The maker's logo: waits, runs its start actions, lasts its time, runs its finish actions.</summary>
public sealed class UIAnimationLogo : Behaviour
{
    private const string SoundsOffKey = "IsSoundsOff";

    [FromTemplate] private Canvas scaler = null!;
    private bool autoStart = true;
    private float startDelay;
    private float duration = 2;
    private string splashAudio = "";

    /// <summary>Names of public methods of this class.</summary>
    private List<string> startActions = [];

    private List<string> finishActions = [];

    public void Do() => StartRoutine(Run());

    public void PlaySplashAudio()
    {
        if (Stage.Device.Preferences.GetInt(SoundsOffKey) == 0)
        {
            Stage.Sound.PlayOnce(splashAudio);
        }
    }

    public void LogoAnimStarted()
    {
    }

    /// <summary>The start-up waits for this.</summary>
    public void LogoAnimEnded()
    {
        Messages.Send(MsgName.LOGO_ENDED);
        Object.Parent!.Destroy();
    }

    protected override void OnCreated() => CanvasAdaptation.Adapt(scaler);

    protected override void OnStart()
    {
        // With autoStart off, nothing plays until Do is called.
        if (autoStart)
        {
            Do();
        }
    }

    private IEnumerator<Wait> Run()
    {
        yield return Wait.Seconds(startDelay);
        Call(startActions);
        yield return Wait.Seconds(duration);
        Call(finishActions);
    }

    private void Call(List<string> actions)
    {
        foreach (var action in actions)
        {
            // Finds public methods only and passes no arguments. A name that matches none throws
            // here, and the actions after it do not run, so renaming a method means changing the
            // lists too.
            GetType().GetMethod(action)!.Invoke(this, null);
        }
    }
}
