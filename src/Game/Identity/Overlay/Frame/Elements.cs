/*
 * Switches small parts of the overlay between two looks. GroupSwitcher keeps no flag of its own:
 * it sets two lists of objects to opposite states and reads its state back from the objects.
 * AnimatedElement and LoaderView only write a flag of their Animator, so how the change looks is
 * up to that animator.
 */
namespace Velmora.Game.VuvoVivovaRIR;

/// <summary>Shows one group of objects or the other.</summary>
public sealed class GroupSwitcher : Behaviour
{
    public List<SceneObject> GroupActive { get; set; } = [];

    public List<SceneObject> GroupDeactive { get; set; } = [];

    /// <summary>
    /// The first object of GroupActive that is not destroyed speaks for the group; with none left,
    /// Find gives null and this is false.
    /// </summary>
    public bool IsActive => GroupActive.Find(IsThere)?.ActiveSelf == true;

    public void Switch(bool isActive)
    {
        GroupActive.Where(IsThere).ToList().ForEach(one => one.SetActive(isActive));
        GroupDeactive.Where(IsThere).ToList().ForEach(one => one.SetActive(!isActive));
    }

    private static bool IsThere(SceneObject one) => !one.IsDestroyed;
}

/// <summary>Comes and goes by the flag "Visible" of its animator.</summary>
public sealed class AnimatedElement : Behaviour
{
    public const string ANIMATION_PARAMETER_NAME_VISIBLE = "Visible";

    [FromTemplate] public Animator Animator { get; set; } = null!;

    public void Show() => Animator.SetFlag(ANIMATION_PARAMETER_NAME_VISIBLE, true);

    public void Hide() => Animator.SetFlag(ANIMATION_PARAMETER_NAME_VISIBLE, false);
}

/// <summary>Turns while something is waited for.</summary>
public sealed class LoaderView : Behaviour
{
    public const string ANIMATOR_PARAMETER_NAME_LOADING = "Loading";

    [FromTemplate] public Animator Animator { get; set; } = null!;

    public void ShowLoader() => Animator.SetFlag(ANIMATOR_PARAMETER_NAME_LOADING, true);

    public void HideLoader() => Animator.SetFlag(ANIMATOR_PARAMETER_NAME_LOADING, false);
}
