/*
 * Turns the server's answer to a strike into what the player sees. TakeShot starts the timer in
 * _answer; OnRequestAttackResult shows an answer only while it runs, counts the coins and hands
 * over to ShowFirstOfTwo or ShowLast. Those start Throw, HelperAttack or Dravik's show, whose
 * callbacks lead to the second strike or to a result popup. A strike whose answer does not come in
 * time ends in Leave.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>What the server says to a strike, and how it looks.</summary>
public sealed partial class AttackView
{
    /// <summary>Seconds after which a strike's answer is given up. The server pays what it has not answered.</summary>
    private const double LongestWait = 10;

    private Routine? _answer;

    [FromTemplate] private Template _belricAnimationPrefab = null!;

    [FromTemplate] private Template _weapon = null!;

    private void OnRequestAttackResult(byte success, ulong coins)
    {
        // OnRequestChangeEnemy stops the timer, so an answer that still brings coins after a
        // change of target is known by a timer at rest.
        if (_answer is not { IsRunning: true } && coins > 0 && _windowsManager.currentState == WindowsManager.States.Attack)
        {
            // The new target has nothing to strike: the old one was struck after all.
            Leave();
            return;
        }

        if (locationController is null || _answer is not { IsRunning: true })
        {
            return;
        }

        // Stopped before anything is shown, so that LeaveWithoutAnswer cannot cut the show short;
        // the next TakeShot starts a new timer.
        _answer.Stop();
        var outcome = (StrikeOutcome)success;
        if (outcome > StrikeOutcome.Hit)
        {
            Net.Dbg.ERROR_MSG($"CHECK SERVER!!! SUCCES is : {success}");
            Leave();
            return;
        }

        TotalCoins += (long)coins;
        // The sum grows, this one is replaced: answers of 300 and then 500 coins leave 800 in
        // TotalCoins and 500 here.
        CoinsForSecondAttack = (long)coins;
        AttackCount--;
        Window.HideDescriptionPanel();
        // With a helper the count goes 2, 1, 0, so the first answer leads here and the second to
        // ShowLast; without one, 1 becomes 0 at once.
        if (AttackCount > 0)
        {
            ShowFirstOfTwo(outcome);
            return;
        }

        Window.HideHelperDescriptionPanel();
        ShowLast(outcome);
        isAttackFinished = true;
        GameManager.account!.analyticsPlayersInteract(isRaid: false, TotalCoins, outcome);
    }

    private void ShowFirstOfTwo(StrikeOutcome outcome)
    {
        StartRoutine(Throw(() =>
        {
            if (outcome == StrikeOutcome.Hit)
            {
                // Not before the coins have been seen: they would lie over the second strike.
                locationController!.DowngradeBuilding(() =>
                {
                    ComeNearer(false);
                    Window.ShowHelperDescriptionPanel(0);
                });
            }
            else
            {
                Window.ShowShieldAnimation(null);
                // The way back starts at 2.5 seconds and takes 0.45, so it is over before the
                // helper's panel allows the second strike at 3.
                After(2.5, () => ComeNearer(false));
                Window.ShowHelperDescriptionPanel(3);
            }
        }));
    }

    private void ShowLast(StrikeOutcome outcome)
    {
        switch (outcome)
        {
            // Stands apart from the helper's cases: Dravik's show is played even when IsHelped,
            // and Belric stays away.
            case StrikeOutcome.Dravik:
                Window.ShowDravikAnimation(() => ShowShieldAttack(TotalCoins));
                break;
            case StrikeOutcome.Hit when IsHelped:
                StartRoutine(HelperAttack(isNeedToDowngrade: true, () => ShowSuccessAttack(TotalCoins)));
                break;
            case StrikeOutcome.Hit:
                StartRoutine(Throw(() => locationController!.DowngradeBuilding(() => ShowSuccessAttack(TotalCoins))));
                break;
            case StrikeOutcome.Shield when IsHelped:
                StartRoutine(HelperAttack(isNeedToDowngrade: false, Shield));
                break;
            default:
                StartRoutine(Throw(Shield));
                break;
        }

        // ShowShieldAnimation calls back at once, so the popup is sent for 2 seconds after the
        // shield appears, not after it is gone.
        void Shield() => Window.ShowShieldAnimation(() => After(2, () => ShowShieldAttack(TotalCoins)));
    }

    /// <summary>The weapon rises before the player, swings back and flies.</summary>
    private IEnumerator<Wait> Throw(Action landed)
    {
        using var show = Haste.Watch(this);
        var weapon = _weapon.Instantiate<AttackWeapon>(Object);
        weapon.look.Sprite = CurrentAttackSprite ?? weapon.look.Sprite;
        ComeNearer(true);
        AudioController.Instance?.HoldBreath(1.1f);
        // The weapon asks for its target again 0.47 seconds in (0.22 + 0.25), when the 0.45
        // seconds of ComeNearer are over, and lands at about 0.77.
        yield return Wait.For(weapon.StartRoutine(weapon.Fly(locationController!.GetPosOfAttackedBuilding)));
        weapon.Object.Destroy();
        landed();
    }

    /// <summary>Draws the player towards the building that is struck.</summary>
    private void ComeNearer(bool isNear)
    {
        const float Scale = 1.35f;
        const float Share = 0.8f;

        // As it lies when nothing is drawn nearer: the second strike may come before the view is back.
        var toTarget = Object.ToLocal(locationController!.GetPosOfAttackedBuilding()) - Object.Parent!.ToLocal(Stage.MainCamera!.Object.WorldPosition);
        Tween.Kill(Object);
        Tween.Scale(Object, isNear ? Scale : 1, 0.45f).Ease(Ease.InOutCubic);
        // Moved against the target: a building at (2, 1) from the camera's point sends the view to
        // (-1.6, -0.8).
        Tween.MoveLocal(Object, isNear ? -toTarget * Share : Vector2.Zero, 0.45f).Ease(Ease.InOutCubic);
    }

    private void ShowSuccessAttack(long coins) => After(0.25, () =>
        Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.AttackRewardPopup, new AttackRewardData(coins), true));

    private void ShowShieldAttack(long coins) =>
        Messages.Send(MsgName.OPEN_GAME_POPUP_WITH_PARAMETERS, GameUIEnum.AttackRewardBlockPopup, new AttackRewardData(coins), true);

    /// <summary>Belric lays his bomb and enjoys it.</summary>
    private IEnumerator<Wait> HelperAttack(bool isNeedToDowngrade, Action onComplete)
    {
        using var show = Haste.Watch(this);
        ComeNearer(true);
        // A child of the village, so the figure stays on the building while ComeNearer moves the
        // view.
        var figure = _belricAnimationPrefab.Instantiate(locationController!.Object);
        figure.WorldPosition = locationController.GetPosOfAttackedBuilding();
        var belric = figure.GetInChildren<Puppet>()!;
        belric.Play("appearance", loop: false);
        AudioController.Instance?.PlayOneShot("helpers_appears_sfx");
        yield return Wait.Seconds(0.833);
        belric.Play("bomb_setup", loop: false);
        AudioController.Instance?.PlayOneShot("fuse_sfx");
        yield return Wait.Seconds(2.5);
        // About 3.3 seconds in. Neither branch holds this routine up: the puppet goes on for some
        // 3.8 seconds more, until 7.1.
        if (isNeedToDowngrade)
        {
            locationController.DowngradeBuilding(onComplete);
        }
        else
        {
            locationController.DoBangeEffect();
            onComplete();
        }

        belric.Play("bomb_reaction", loop: false);
        yield return Wait.Seconds(0.5);
        AudioController.Instance?.PlayOneShot("belric_bomb_laugh_sfx");
        yield return Wait.Seconds(2.5);
        belric.Play("disappearance", loop: false);
        AudioController.Instance?.PlayOneShot("helpers_disappears_sfx");
        yield return Wait.Seconds(0.767);
        figure.Destroy();
    }

    /// <summary>The line was cut, or the server is silent, while a strike was on its way.</summary>
    private void LeaveWithoutAnswer()
    {
        // Called by the timer and after a login; with no strike waiting, a login changes nothing
        // here.
        if (_answer is { IsRunning: true } && locationController is not null)
        {
            Log.Warning("A strike got no answer; the player goes back to the machine.");
            _answer.Stop();
            Leave();
        }
    }

    private void Leave() => _windowsManager.LeaveStrike();
}
