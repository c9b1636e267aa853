namespace Velmora.Game;

/// <summary>Rattles one padlock of a screen after another.</summary>
public sealed class LockAnimationController : Behaviour
{
    private List<Animator> _lockAnimationsList = [];
    private Routine? _lockAnimationRoutine;

    public void StartLockAnimations()
    {
        _lockAnimationRoutine?.Stop();
        _lockAnimationRoutine = StartRoutine(Rattle());
    }

    protected override void OnStart() => StartLockAnimations();

    private IEnumerator<Wait> Rattle()
    {
        while (true)
        {
            if (_lockAnimationsList.Count > 0)
            {
                _lockAnimationsList[Random.Shared.Next(_lockAnimationsList.Count)].Play("Lock_Animation");
            }

            yield return Wait.Seconds(3);
        }
    }
}
