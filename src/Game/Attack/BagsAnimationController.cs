/*
 * Makes one bag hop every second or two, in a routine that runs on the first bag until Stop.
 */
namespace Velmora.Game;

/// <summary>While the player chooses, now this bag hops, now another.</summary>
public sealed class BagsAnimationController
{
    private List<RaidBagAnimations> bagAnimatorsList = [];
    private Routine? _routine;
    private int lastIndex = -1;

    public void Init(List<RaidBagAnimations> bags)
    {
        bagAnimatorsList = bags;
        StartJumpAnimations();
    }

    public void StartJumpAnimations()
    {
        Stop();
        // An empty list gives no bag to run on, and nothing starts.
        _routine = bagAnimatorsList.FirstOrDefault()?.StartRoutine(LockAnimations());
    }

    public void Stop() => _routine?.Stop();

    private IEnumerator<Wait> LockAnimations()
    {
        while (true)
        {
            var count = bagAnimatorsList.Count;
            var next = Random.Shared.Next(count);
            if (next == lastIndex && count > 1)
            {
                // A repeated draw moves to a neighbour: of three bags, 0 gives 1 and 2 gives 1.
                next = next == count - 1 ? count - 2 : next + 1;
            }

            lastIndex = next;
            bagAnimatorsList[next].ShowJumpAnimation();
            yield return Wait.Seconds(Random.Shared.Next(1, 3));
        }
    }
}
