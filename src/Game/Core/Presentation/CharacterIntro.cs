namespace Velmora.Game;

/// <summary>The characters come on, then the game's logo pops up: shared by the screens that open the game.</summary>
internal static class CharacterIntro
{
    private const string SoundsOffKey = "IsSoundsOff";

    public static IEnumerator<Wait> Play(Stage stage, Animator? characters, SceneObject? logo, string clip)
    {
        yield return Wait.Seconds(0.25);
        if (stage.Device.Preferences.GetInt(SoundsOffKey) == 0)
        {
            AudioController.Instance?.PlaySpecificClip(stage.Sound.Clip(clip), 1.5f);
        }

        if (characters is not null)
        {
            characters.Object.SetActive(true);
            characters.Play("Start");
            yield return Wait.Seconds(characters.Duration("Start"));
            characters.Play("Idle");
        }

        if (logo is not null)
        {
            Tween.Scale(logo, 1, 0.35f).Ease(Ease.OutBack);
        }

        yield return Wait.Seconds(0.75);
    }
}
