namespace Velmora.Game;

/// <summary>A pet that keeps the player company on the way to an attack.</summary>
public sealed class PetAnimationWindow : Window
{
    [FromTemplate] public SceneObject _rootForPetAnimation { get; set; } = null!;

    [FromTemplate] public List<Template> _petAnimations { get; set; } = [];

    public PetAnimation? currentPetAnimation { get; private set; }

    /// <summary>Brings one of the pets, never that of the last attack.</summary>
    /// <returns>Which one came.</returns>
    public int ShowRandomPet(int lastPetID)
    {
        var pets = Enumerable.Range(0, _petAnimations.Count).Where(id => id != lastPetID).ToArray();
        var chosen = pets[Random.Shared.Next(pets.Length)];
        currentPetAnimation = _petAnimations[chosen].Instantiate<PetAnimation>(_rootForPetAnimation);
        currentPetAnimation.Show(this);
        return chosen;
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        gameManager?.windowsManager?.DestroyWindow<PetAnimationWindow>();
    }
}
