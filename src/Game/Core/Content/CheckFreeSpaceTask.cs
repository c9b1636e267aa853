/*
 * Decides within the call that enters inProgress whether the task ends or fails. The decision
 * rests on lastBuildVersionWithSuccessBundles, which DowndloadBundlesTask writes after each bundle
 * it has loaded.
 */
namespace Velmora.Game;

/// <summary>Throws away the bundles of an older build and makes sure that the new ones fit on the device.</summary>
public sealed class CheckFreeSpaceTask : AppTaskBase
{
    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            StartCheck();
        }
    }

    private static void DeleteOldBundles()
    {
        try
        {
            core.Stage.Bundles.Clear();
            Log.Error("Dell old Bundles!!");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Exception(failure, "Old bundles stay on the device");
        }
    }

    private void StartCheck()
    {
        var storage = core.localStorage!;
        // The value -1 means there is nothing old to delete. With 41 stored and build 42 running,
        // the bundles are cleared, -1 is stored and the free space is measured; with 42 stored,
        // both steps are skipped.
        if (storage.lastBuildVersionWithSuccessBundles != core.gs.buildVersion && storage.lastBuildVersionWithSuccessBundles != -1)
        {
            DeleteOldBundles();
            storage.lastBuildVersionWithSuccessBundles = -1;
        }

        // Without a list of bundles the needed size counts as 0.
        var fits = storage.lastBuildVersionWithSuccessBundles == core.gs.buildVersion
            || core.Stage.Device.Facts.FreeBytes >= (core.BundlesSettings?.GetTotalSiseOfBundles() ?? 0);
        state = fits ? State.ended : State.fail;
    }
}
