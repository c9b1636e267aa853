/*
 * Opens the pet's window, starts its intro there, and finishes once that window is destroyed;
 * being closed is not enough.
 */
namespace Velmora.Game;

/// <summary>A pet of the crew looks in.</summary>
public sealed class ShowIntroPetNode : ActionNode
{
    protected override void Start()
    {
        var window = Windows.GetWindow<PetAnimationWindow>();
        Windows.OpenWindow<PetAnimationWindow>(autoOpen: true);
        window.ShowIntroPet();
        Await(() => window.IsDestroyed, Finish, "the pet's farewell");
    }
}
