/*
 * Shows the star balance and lets it rise as crowns land rather than at once.
 * PlayCrownTextAnimation takes one waiting change from the account per call, while a stars event
 * goes through ShowLater, which shows the full balance once the game is quiet. Crown amounts are
 * summed apart from that for one indicator, and a tap on the crown opens an info popup.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>The stars counter, drawn as crowns.</summary>
public sealed class StarsHUD : HUDElement
{
    private const string Format = "F0";

    private Text? starsText;
    private SortingOrder? _canvas;
    private SceneObject? _crownTR;
    private int _oldStars;
    private int _newStars;
    private int _currentCrownsValue;
    private bool _textPunchCantPlaying;
    private bool _clickAnimationIsPlayingNow;

    /// <summary>A crown is landing.</summary>
    public bool cantClickOnCrown { get; set; }

    public override void Init(GameManager gm, WindowsManager? wm)
    {
        base.Init(gm, wm);
        UpdateStars();
        // Each event restarts the wait in ShowLater, so a burst of them ends in one update. The
        // account can't be null in the callback, since the quiet check just before it requires
        // one.
        Net.Event.registerOut(Events.SERVER_ACCOUNT_STARS, this, (_, _) => ShowLater(() =>
        {
            GameManager.account!.Take<Account.Stars>();
            UpdateStars();
        }));
    }

    public void SetStarsUI(long value)
    {
        if (starsText is not null)
        {
            starsText.Value = value.ToString(Format, CultureInfo.CurrentCulture);
        }
    }

    public void UpdateStars() => SetStarsUI(GameManager.account?.stars ?? 0);

    /// <summary>Remembers a change that <see cref="SetStarsWithNoParameters"/> shows later.</summary>
    public void SetStars(int old, int value) => (_oldStars, _newStars) = (old, value);

    public void SetStarsWithNoParameters() => SetStarsUI(_newStars);

    public void AddToAhead(bool ahead) => _canvas.SetAhead(ahead);

    /// <summary>Gathers the crowns of one animation for a single "+N".</summary>
    public void AddCurrentCrownsToCounter(int count) => _currentCrownsValue += count;

    public void ShowCurrentCrownsIndicator(float delay)
    {
        if (_currentCrownsValue > 0)
        {
            _gm?.hudManager?.indicators?.ShowCrownIndicator(_currentCrownsValue, delay);
        }

        // The sum is cleared even if no label could be shown, so it never leaks into the next
        // animation. Adding 2 and then 3 before this call passes 5 to the indicator.
        _currentCrownsValue = 0;
    }

    /// <summary>A crown has landed: the counter takes the next change that waits.</summary>
    public void PlayCrownTextAnimation()
    {
        if (!_textPunchCantPlaying && starsText is not null)
        {
            _textPunchCantPlaying = true;
            Tween.PunchScale(starsText.Object, new Vector2(0.15f), 0.25f, 1).OnComplete(() => _textPunchCantPlaying = false);
        }

        // With changes 10+2 and 12+3 waiting, the first call shows 12 and the second, with nothing
        // left behind it, shows the account's own balance. With none waiting the text stays as it
        // is.
        if (GameManager.account is { } account && account.GetAllIncomingValuesByType<Account.Stars>() is [var next, .. var waiting])
        {
            account.Take(next);
            SetStarsUI(waiting.Count > 0 ? next.oldValue + next.amount : account.stars);
        }
    }

    /// <summary>Explains what crowns are.</summary>
    public void ClickOnCrown()
    {
        if (cantClickOnCrown || _clickAnimationIsPlayingNow)
        {
            return;
        }

        if (_crownTR is not null)
        {
            _clickAnimationIsPlayingNow = true;
            Tween.PunchRotation(_crownTR, WobbleDegrees, 0.5f).OnComplete(() => _clickAnimationIsPlayingNow = false);
        }

        if (_gm is { isAutoSpin: false, IsBlockInput: false } && _gm.turns.May(Act.Build))
        {
            ButtonClickAnalytics.Report("HUD_Crown_Button");
            Messages.Send(MsgName.OPEN_GAME_POPUP, GameUIEnum.CrownsInfoPopup, false);
        }
        else
        {
            // The condition goes along because a repeat during the wobble would return at the
            // guard above and the tap would be lost.
            _gm?.turns.Later(ClickOnCrown, () => !_clickAnimationIsPlayingNow);
        }
    }

    /// <summary>One and a half degrees.</summary>
    private const float WobbleDegrees = 1.5f;
}
