/*
 * Resets the adverts' impression counts first, then the next show times if local storage exists,
 * and refreshes the adverts' data last.
 */
namespace Velmora.Game;

/// <summary>Lets every place for adverts show one again.</summary>
public sealed class TestButton : Behaviour
{
    public FUETypes TutorialKey { get; set; }

    public void ClickOnTestButton()
    {
        var (core, adverts) = (Core.Instance, Core.Instance.ADSController);
        adverts.ResetPlacementsImpressionsNumber(force: true);
        core.localStorage?.ResetPlacementsNextShowTime();
        adverts.UpdateADSData();
    }
}
