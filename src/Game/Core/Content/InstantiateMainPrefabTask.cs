/*
 * Replaces the main screen with a new instance of the template that LoadMainResourcesTask leaves
 * in the resource manager, so that task has to end first.
 */
namespace Velmora.Game;

/// <summary>Makes the main screen anew.</summary>
public sealed class InstantiateMainPrefabTask : AppTaskBase
{
    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value != State.inProgress)
        {
            return;
        }

        Log.Info($"The main screen took {DateTimeUtils.EndProfileDeltaTime()} ms to load.");
        // Checked before the old screen is destroyed: without a template the task fails and that
        // screen stays.
        if (core.resourceManager.mainScreenTemplate is not { } template)
        {
            error = "There is no main screen to make";
            Log.Error(error);
            state = State.fail;
            return;
        }

        core.DestroyMainScreen();
        core.mainScreenObject = template.Instantiate(core.Stage.Root);
        state = State.ended;
    }
}
