/*
 * From OnStart on, a routine picks a padlock at random every three seconds and plays its
 * animation, so the same one may come twice running.
 */
namespace Velmora.Game;

/// <summary>Rattles one padlock of a screen after another.</summary>
public sealed class LockAnimationController : Behaviour
{
    private const string Padlock = "Lock";

    private List<Animator> _lockAnimationsList = [];
    private Routine? _lockAnimationRoutine;

    /// <summary>Where padlocks come and go; in place of the list.</summary>
    private SceneObject? _places;

    /// <summary>
    /// Searched anew each round, so padlocks that have come or gone since count; the fixed list
    /// serves only without _places.
    /// </summary>
    private List<Animator> Shown =>
        _places?.GetAllInChildren<Animator>(includeInactive: false).FindAll(animator => animator.Object.Name == Padlock) ?? _lockAnimationsList;

    public void StartLockAnimations()
    {
        // Keeps a repeated call from running two loops.
        _lockAnimationRoutine?.Stop();
        _lockAnimationRoutine = StartRoutine(Rattle());
    }

    protected override void OnStart() => StartLockAnimations();

    private IEnumerator<Wait> Rattle()
    {
        while (true)
        {
            if (Shown is { Count: > 0 } locks)
            {
                locks[Random.Shared.Next(locks.Count)].Play("Lock_Animation");
            }

            yield return Wait.Seconds(3);
        }
    }
}
