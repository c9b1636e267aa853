/*
 * Writes the next target's name, coins and avatar into the bar and punches its scale when the
 * target differs from the one in the last call.
 */
namespace Velmora.Game;

/// <summary>Shows whom the next raid will rob, and what that may bring.</summary>
public sealed class TimeLordBar : Behaviour
{
    private ulong _target;

    [FromTemplate] public Picture avatar { get; set; } = null!;

    [FromTemplate] public Text nikName { get; set; } = null!;

    [FromTemplate] public Text coins { get; set; } = null!;

    public void SetTimeLord(Account.TEnemy enemy)
    {
        var target = enemy.user_info;
        nikName.Value = Stage.Texts.Player(target.name);
        var tutorial = FUEManager.Instance.FUESettings;
        SetCoins(MultipliedText.Format(tutorial.CheckShowFUETimeLord() ? tutorial.raidFUECoinsValue : (long)enemy.timeLordViewCoins));
        avatar.Sprite = ImageLoader.Avatar(-1);
        // With the literal name "icon" the picture set above stays.
        if (target.icon != "icon")
        {
            AvatarPicture.Show(avatar, target.icon, target.dbid);
        }

        // Zero means no target yet: going from 0 to 7 or from 7 to 7 is still, from 7 to 9
        // punches.
        if (_target != 0 && _target != target.dbid)
        {
            Tween.Complete(Object);
            Tween.PunchScale(Object, 0.14f, 0.45f, 7, 0.5f);
        }

        _target = target.dbid;
    }

    public void SetCoins(string amount) => coins.Value = amount;
}
