namespace Velmora.Game;

/// <summary>Brings the bundle of the location that the session opens on.</summary>
public sealed class CheckCurrentLocationBundleTask : AppTaskBase
{
    public override void Close()
    {
    }

    protected override void Init()
    {
    }

    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value != State.inProgress)
        {
            return;
        }

        var resources = core.resourceManager;
        var (world, location) = GameManager.account!.ShownLocation;
        var bundle = resources.GetLocationBundleName(world, location);
        core.Stage.Device.Preferences.Set(DownloadRuntimeBundlesTask.LastLocationKey, bundle);
        if (resources.IsBundleCached(bundle))
        {
            state = State.ended;
        }
        else
        {
            resources.LoadBundleImidiatly(bundle, () => state = State.ended);
            if (!core.DownloadRuntimeBundlesTask.IsRequested(bundle))
            {
                // Nobody will ever bring it: better a notice and another try than a start-up without end.
                error = "Nobody loads " + bundle;
                Log.Error(error);
                state = State.fail;
            }
        }
    }
}
