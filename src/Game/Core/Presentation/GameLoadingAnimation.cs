namespace Velmora.Game;

/// <summary>An intro that holds the game back: the application's object is switched on when it ends.</summary>
public sealed class GameLoadingAnimation : Behaviour
{
    private SceneObject _core = null!;
    private Animator? _skeletonGraphic;
    private SceneObject? _logoTransform;
    private string _introClip = "";

    public void PlayStartAnimation() => StartRoutine(Intro());

    private IEnumerator<Wait> Intro()
    {
        yield return Wait.For(StartRoutine(CharacterIntro.Play(Stage, _skeletonGraphic, _logoTransform, _introClip)));
        _core.SetActive(true);
    }
}
