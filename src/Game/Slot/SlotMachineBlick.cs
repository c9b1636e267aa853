/*
 * OnStart launches one endless routine that shows the glint for _activeTime seconds, then hides it
 * for a random pause.
 */
namespace Velmora.Game;

/// <summary>A glint that runs over the machine now and then.</summary>
public sealed class SlotMachineBlick : Behaviour
{
    private const float _activeTime = 4;

    [FromTemplate] public SceneObject _blickGO { get; set; } = null!;

    protected override void OnStart() => StartRoutine(Glint());

    private IEnumerator<Wait> Glint()
    {
        while (true)
        {
            _blickGO.SetActive(true);
            yield return Wait.Seconds(_activeTime);
            _blickGO.SetActive(false);
            // The upper bound is exclusive: 5 to 10 whole seconds.
            yield return Wait.Seconds(Random.Shared.Next(5, 11));
        }
    }
}
