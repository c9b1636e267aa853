namespace Velmora.Game;

/// <summary>Who else is at the table: the magician who deals, and the professor who calls for another round.</summary>
public sealed partial class DailyBonusWindow
{
    private Puppet? _magician;
    private SceneObject? _professorAnim;
    private Box? _animationBackground;

    /// <summary>What the last pick brought: the card alone does not tell which statue it was.</summary>
    public TReward? Granted { get; private set; }

    /// <summary>The magician does something once, then goes on watching.</summary>
    public void Perform(string animation)
    {
        _magician?.Play(animation, loop: false);
        _magician?.Then("idle");
    }

    public void ShowProfessorRockerAnimation() => StartRoutine(Rock());

    private void KeepGrant(TReward reward)
    {
        if (reward.type is SettingRewardType.daily_bonus or SettingRewardType.daily_bonus_payed or SettingRewardType.paid_daily_bonus)
        {
            Granted = reward;
        }
    }

    private IEnumerator<Wait> Rock()
    {
        if (_professorAnim is not { } professor || _animationBackground is not { } shade)
        {
            yield break;
        }

        shade.Object.SetActive(true);
        Tween.Fade(shade, 0.65f, 0.3f).From(0);
        AudioController.Instance?.PlayOneShot("professor_rocker_appear_sfx");
        professor.SetActive(true);
        yield return Wait.Seconds(0.5);
        AudioController.Instance?.PlayOneShot("professor_rocker_audio_sfx");
        yield return Wait.Seconds(2.5);
        Tween.Fade(shade, 0, 0.2f);
        yield return Wait.Seconds(0.5);
        shade.Object.SetActive(false);
        professor.SetActive(false);
    }
}
