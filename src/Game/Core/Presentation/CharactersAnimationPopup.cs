namespace Velmora.Game;

/// <summary>The characters and the game's logo, behind the loading bar and all start-up notices.</summary>
public sealed class CharactersAnimationPopup : Popup
{
    private const float FlightSeconds = 0.32f;

    private Text? buildVersion;
    private Animator? skeleton;
    private SceneObject? logoTransform;
    private SceneObject? backgroundTR;
    private SceneObject? portalLight;
    private string introClip = "";
    private Routine? _intro;

    public override void Init()
    {
        Messages.Subscribe(MsgName.LOGO_SHOWSPINE, this, PlayStartAnimation);
        Messages.Subscribe(MsgName.PRELOGIN_END, this, SetBuildVersion);
        CanvasAdaptation.CoverNarrowScreen(backgroundTR);
        SetBuildVersion(Core.Instance.environmentSettings.GetBuildVersion());
        base.Init();
    }

    public void SetBuildVersion(string text)
    {
        if (buildVersion is not null)
        {
            buildVersion.Value = text;
        }
    }

    /// <summary>Runs on the application, so that it starts anew wherever it was.</summary>
    public void PlayStartAnimation()
    {
        _intro?.Stop();
        _intro = Core.Instance.StartRoutine(CharacterIntro.Play(Stage, skeleton, logoTransform, introClip));
    }

    public override void Close()
    {
        _intro?.Stop();
        base.Close(DestroyPopup);
    }

    /// <summary>The game is ready: the player flies in through the portal.</summary>
    public override void Leave()
    {
        _intro?.Stop();
        group!.TakesInput = false;
        if (portalLight is not { } light)
        {
            Object.Destroy();
            return;
        }

        light.SetActive(true);
        AudioController.Instance?.PlayOneShot("clouds_out");
        Tween.Scale(Object, 1.25f, FlightSeconds).Ease(Ease.InQuad);
        foreach (var child in Object.Children.SkipWhile(child => child != light).Skip(1))
        {
            Tween.Fade(child.GetOrAdd<CanvasGroup>(), 0, FlightSeconds).Ease(Ease.InQuad);
        }

        Tween.Scale(light, 1, FlightSeconds).Ease(Ease.InCubic).OnComplete(() =>
        {
            // The light hides all now: only it fades before the game.
            foreach (var child in Object.Children)
            {
                child.SetActive(child == light);
            }

            Tween.Fade(group, 0, FlightSeconds).Ease(Ease.OutQuad).OnComplete(Object.Destroy);
        });
    }

    protected override void OnDestroyed() => _intro?.Stop();
}
