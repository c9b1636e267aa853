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

    /// <summary>A pet that only looks in: it rejoices and is gone.</summary>
    public void ShowIntroPet()
    {
        currentPetAnimation = _petAnimations[0].Instantiate<PetAnimation>(_rootForPetAnimation);
        currentPetAnimation.ShowIntro(this);
    }

    public override void CloseWindow()
    {
        base.CloseWindow();
        gameManager?.windowsManager?.DestroyWindow<PetAnimationWindow>();
    }
}
