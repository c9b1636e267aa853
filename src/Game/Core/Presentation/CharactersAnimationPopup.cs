namespace Velmora.Game;

/// <summary>The characters and the game's logo, behind the loading bar and all start-up notices.</summary>
public sealed class CharactersAnimationPopup : Popup
{
    private Text? buildVersion;
    private Animator? skeleton;
    private SceneObject? logoTransform;
    private SceneObject? backgroundTR;
    private string introClip = "";
    private Routine? _intro;

    public override void Init()
    {
        Messages.Subscribe(MsgName.LOGO_SHOWSPINE, this, nameof(PlayStartAnimation));
        Messages.Subscribe(MsgName.PRELOGIN_END, this, nameof(SetBuildVersion));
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
        base.Close(() => DestroyPopup(CoreUIEnum.CharacterAnimationPopup));
    }

    public override void DestroyPopup(CoreUIEnum type)
    {
        Messages.Unsubscribe(MsgName.LOGO_SHOWSPINE, this, nameof(PlayStartAnimation));
        base.DestroyPopup(type);
    }

    protected override void OnDestroyed()
    {
        _intro?.Stop();
        Messages.deregister(this);
    }
}
