/*
 * Puts the main screen's template and the spine data into the resource manager, in a routine that
 * spreads the work over frames and reports progress between them.
 */
namespace Velmora.Game;

/// <summary>Loads the main screen and the characters before the game opens.</summary>
public sealed class LoadMainResourcesTask : AppTaskBase
{
    public const string MainScreen = "Velmora";

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value != State.inProgress)
        {
            return;
        }

        // A template from an earlier run is reused: the task ends at once, without progress
        // messages or a restart of the profile timer.
        if (core.resourceManager.mainScreenTemplate is not null)
        {
            state = State.ended;
            return;
        }

        core.StartRoutine(Load());
    }

    private static void Report(float progress) =>
        Messages.Send(MsgName.LOAD_MAIN_PREFAB_PROGRESS, progress, core.Stage.Texts.Get("LoadingProgressText.Alternative"));

    private IEnumerator<Wait> Load()
    {
        DateTimeUtils.StartProfileDeltaTime();
        Report(0f);
        // Gives up the frame so that the progress just sent can be drawn before loading holds up
        // the next one.
        yield return Wait.NextFrame;
        var resources = core.resourceManager;
        resources.mainScreenTemplate = resources.GetResource<Template>(MainScreen);
        if (resources.mainScreenTemplate is null)
        {
            error = $"The main screen \"{MainScreen}\" is missing";
            Log.Error(error);
            state = State.fail;
            yield break;
        }

        Report(1f);
        yield return Wait.NextFrame;
        resources.spineData = resources.GetResource<UploadedSpineData>("UploadedSpineData");
        // Unlike the template, spine data may be missing: the task still ends normally.
        resources.spineData?.LoadSpineData();
        state = State.ended;
    }
}
