/*
 * One routine plays the whole opening, and its waits are matched to the tweens so that the steps
 * follow each other. The avatar of the island before, if there is one, shrinks away before this
 * island's own appears, and onComplete runs last.
 */
namespace Velmora.Game;

/// <summary>How an island opens: stones lead to it, it springs into colour, and the player steps over.</summary>
public sealed partial class IslandElement
{
    public void PlayAnimation(Action onComplete, IslandElement? previousIsland) => StartRoutine(Unlock(onComplete, previousIsland));

    private IEnumerator<Wait> Unlock(Action onComplete, IslandElement? previousIsland)
    {
        var audio = AudioController.Instance;
        yield return Wait.Seconds(0.5);
        audio?.PlayOneShot("stones_islands_sfx");
        foreach (var stone in _stonesList)
        {
            // Set before the stone is activated, so that it does not show at full size first.
            stone.LocalScale = new(0);
            stone.SetActive(true);
            Tween.Scale(stone, 1, 0.25f).Ease(Ease.OutBack);
            yield return Wait.Seconds(0.15);
        }

        var island = _islandImage.Object;
        Tween.Scale(island, 0, 0.3f).Ease(Ease.InBack);
        // Lets the blocked picture shrink to nothing, so that the change to the active one is not
        // seen.
        yield return Wait.Seconds(0.3);
        SetActive(true);
        // SetActive has just enabled the button; it stays off until the player's avatar arrives.
        _button.Interactable = false;
        CheckShowHelperIcon();
        Tween.Scale(island, 1, 0.3f).Ease(Ease.OutBack);
        audio?.PlayOneShot("islands_sfx");
        yield return Wait.Seconds(0.3);

        if (previousIsland?.PlayerAvatar is { } left)
        {
            left.Show();
            Tween.Scale(left.Object, 0, 0.3f).Ease(Ease.InBack);
            yield return Wait.Seconds(0.3);
            left.Object.SetActive(false);
            // Restored while hidden, so that a later Show finds the avatar at full size.
            left.Object.LocalScale = new(1);
        }

        PlayerAvatar.Object.LocalScale = new(0);
        PlayerAvatar.Show();
        Tween.Scale(PlayerAvatar.Object, 1, 0.3f).Ease(Ease.OutBack);
        _button.Interactable = true;
        audio?.PlayOneShot("player_plate_sfx");
        yield return Wait.Seconds(0.4);
        onComplete();
    }
}
