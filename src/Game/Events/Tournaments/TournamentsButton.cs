/*
 * Runs the tournament button: Init lays out the track from the account's symbols and starts the
 * refresh of the place, while StartTimer runs a countdown that ends in Leave. When symbols arrive,
 * SetSliderValue starts ShowProgress, which slides the track in, fills it and slides it out again.
 * If a gift waits, the track stays out and the routine goes on to Get, which opens the gift.
 * _showing, _needShowGiftReward and _isGiving are shared with the gift code and settle which
 * routine opens it.
 */
using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>The running tournament on the slot machine's page: time left, place, and a track with the boxes that symbols open.</summary>
public sealed partial class TournamentsButton : Behaviour
{
    private const float TrackLength = 362;

    /// <summary>Where the track waits out of sight.</summary>
    private const float AwayAt = 500;

    private const ulong LastShownPlace = 50;

    /// <summary>Seconds for which a place is true enough: the others race on.</summary>
    private const double PlaceHolds = 600;

    /// <summary>Up to here the boxes look as on the first stretches.</summary>
    private const int LastPlainBox = 8;

    private static readonly Vector2 BoxPunch = new(0.2f);

    private GameManager _gameManager = null!;
    private WindowsManager? _windowsManager;
    private Routine? timerRout;
    /// <summary>
    /// ShowAnyway reads this too: while it runs, the waiting gift is left to ShowProgress.
    /// </summary>
    private Routine? _showing;
    private bool _canShowSlider = true;

    [FromTemplate] public List<Sprite> boxIcons { get; set; } = [];

    [FromTemplate] private Text timer = null!;
    [FromTemplate] private Text place = null!;
    [FromTemplate] private SceneObject placeBadge = null!;
    /// <summary>
    /// Entries 0 and 1 are used by index, so the template must list at least two.
    /// </summary>
    [FromTemplate] private List<Picture> boxes = [];
    [FromTemplate] private TournamentTrack progress = null!;
    [FromTemplate] private CanvasGroup sliderCanvasGroup = null!;
    [FromTemplate] private SceneObject _sliderTransform = null!;
    [FromTemplate] private Animator _animator = null!;

    /// <summary>
    /// Needs the account and the game settings to be loaded, because UpdateData reads both without
    /// a null check.
    /// </summary>
    public void Init(GameManager gameManager)
    {
        (_gameManager, _windowsManager) = (gameManager, gameManager.windowsManager);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_LEADERBOARDTOURNAMENT, this, _ => ShowPlace());
        UpdateData();
        StartRoutine(KeepPlace());
    }

    public void StartTimer()
    {
        // A second call replaces the running countdown, so that two never write to the same text.
        timerRout?.Stop();
        timerRout = StartRoutine(TournamentCountdown.Run(timer, margin: 0, Leave));
    }

    /// <summary>Symbols have arrived: the track comes out and fills.</summary>
    public void SetSliderValue()
    {
        if (_canShowSlider && !_isGiving)
        {
            // A restart loses no gift: _needShowGiftReward outlives the stopped routine, and the
            // new run reads it.
            _showing?.Stop();
            _showing = StartRoutine(ShowProgress());
        }
    }

    public void PlayEffectAnimation() => _animator.SetTrigger("effectTrigger");

    /// <summary>
    /// Shows the given place without the limit of LastShownPlace; the next ShowPlace overwrites it
    /// from the account.
    /// </summary>
    public void UpdateTournamentPlace(int value)
    {
        place.Value = value.ToString(CultureInfo.CurrentCulture);
        placeBadge.SetActive(true);
    }

    public void OnClick()
    {
        if (_gameManager.isAutoSpin || _gameManager.IsBlockInput)
        {
            _gameManager.turns.Later(OnClick);
            return;
        }

        if (GameManager.gameSettings?.CurrentTournament is { } tournament)
        {
            TournamentPopup.Enter(_gameManager, tournament, isAuto: false);
        }
        else
        {
            Leave();
        }
    }

    /// <summary>Shows the account's symbols and place, with the track out of sight.</summary>
    public void UpdateData()
    {
        var account = GameManager.account!;
        var stretch = GameManager.gameSettings!.GetTournamentSegment(account.tournamentSymbols);
        _sliderTransform.LocalPosition = new Vector2(AwayAt, 0);
        sliderCanvasGroup.Alpha = 0;
        _canShowSlider = stretch.Count > 0;
        if (_canShowSlider)
        {
            TournamentTrack.PlaceBoxes(boxes, stretch, TrackLength);
            SetBoxPictures(boxes);
            progress.Set(stretch, account.tournamentSymbols);
        }

        ShowPlace();
    }

    /// <summary>Dresses the boxes of a track, this one's or the leaderboard's.</summary>
    public void SetBoxPictures(IReadOnlyList<Picture> pictures)
    {
        if (GameManager.gameSettings!.GetClaimedBoxesCount(GameManager.account!.tournamentSymbols) <= LastPlainBox)
        {
            for (var i = 0; i < Math.Min(pictures.Count, boxIcons.Count); i++)
            {
                pictures[i].Sprite = boxIcons[i];
            }
        }
    }

    private void ShowPlace()
    {
        var now = GameManager.account!.tournament_place;
        // Place 50 is shown; 0 and 51 hide the badge and empty the text.
        placeBadge.SetActive(now is > 0 and <= LastShownPlace);
        place.Value = placeBadge.ActiveSelf ? now.ToString(CultureInfo.CurrentCulture) : "";
    }

    /// <summary>
    /// The first request comes 600 seconds after Init. A hidden badge skips the request but not the
    /// loop, so a place that shows up later is refreshed again.
    /// </summary>
    private IEnumerator<Wait> KeepPlace()
    {
        while (true)
        {
            yield return Wait.RealSeconds(PlaceHolds);

            // An open board would be drawn anew.
            yield return Wait.Until(() => _gameManager.uiManager?.IsPopupOpened() != true);
            if (placeBadge.ActiveSelf && GameManager.account is { HasTournamentResult: false } account)
            {
                account.reqTournamentBoard();
            }
        }
    }

    /// <summary>The tournament is over.</summary>
    private void Leave()
    {
        if (_windowsManager?.slotsWindow is { } slots && slots.tournamentButton == this)
        {
            slots.DestroyTournamentButton();
        }
        else
        {
            Object.Destroy();
        }
    }

    /// <summary>
    /// Counted from the start, the fill begins at 0.4 s, the boxes jump at 0.65 and 0.75 s, and the
    /// track leaves at 1.05 s.
    /// </summary>
    private IEnumerator<Wait> ShowProgress()
    {
        sliderCanvasGroup.Alpha = 1;
        // A hide still under way would pull the track back and blank it at its end.
        Tween.Kill(_sliderTransform);
        Tween.MoveLocal(_sliderTransform, Vector2.Zero, 0.4f).Ease(Ease.OutBack);
        yield return Wait.Seconds(0.4);
        progress.MoveTo(GameManager.account!.tournamentSymbols, 0.35f);
        yield return Wait.Seconds(0.25);
        Tween.PunchScale(boxes[0].Object, BoxPunch, 0.3f, 1);
        yield return Wait.Seconds(0.1);
        Tween.PunchScale(boxes[1].Object, BoxPunch, 0.3f, 1);
        yield return Wait.Seconds(0.3);
        // A waiting gift flies out of a box on this track, so OpenGift hides it later instead.
        if (!_needShowGiftReward)
        {
            HideTrack(null);
        }

        // Either may have gone during the waits above.
        if (GameManager.account is not { } account || GameManager.gameSettings?.CurrentTournament is not { } tournament)
        {
            Leave();
            yield break;
        }

        if (account.tournamentSymbols >= tournament.start_trigger_amount && !account.isFueCompleted(Account.TournamentLeaderboard))
        {
            account.fueComplete(Account.TournamentLeaderboard);
            _gameManager.uiManager?.OpenPopupByType(PopupType.TournamentLeaderBoard);
        }

        if (_needShowGiftReward)
        {
            yield return Wait.Until(IsFree);
            // Cleared only after the wait, since IsFree holds the game for the gift only while
            // this is set.
            _needShowGiftReward = false;
            Get();
        }
    }

    /// <summary>
    /// The track turns transparent only once it is away, and then the callback runs, so OpenGift
    /// can lay out the next stretch unseen.
    /// </summary>
    private void HideTrack(Action? hidden) =>
        Tween.MoveLocal(_sliderTransform, new Vector2(AwayAt, 0), 0.3f).Ease(Ease.InBack).OnComplete(() =>
        {
            sliderCanvasGroup.Alpha = 0;
            hidden?.Invoke();
        });
}
