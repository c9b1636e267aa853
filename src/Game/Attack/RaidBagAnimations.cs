namespace Velmora.Game;

/// <summary>What a bag can do.</summary>
public sealed class RaidBagAnimations : Behaviour
{
    private Animator Animator => Object.Get<Animator>()!;

    public void ShowJumpAnimation() => Animator.SetTrigger("jumpTrigger");

    public void ShowOpenAnimation() => Animator.SetTrigger("openTrigger");

    public void ShowHideAnimation() => Animator.SetTrigger("HideTrigger");

    /// <summary>It shows what it held without being chosen.</summary>
    public void ShowRevealAnimation() => Animator.SetTrigger("revealTrigger");

    /// <summary>There is nothing in it.</summary>
    public void ShowEmptyAnimation() => Animator.SetTrigger("emptyTrigger");
}
