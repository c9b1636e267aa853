/*
 * Plays a two-page comic that the reader can tap through or leave to run. Half a second after
 * opening, the cover gets a next button and a 7-second timer, and either one leads to
 * ClickOnNextButton, which turns to page two. There a routine waits for the page turn and reveals
 * the frames, which the skip button speeds up, and after the last frame the same button and timer
 * close the popup. _goOn is set only while a page waits for the reader, and _framesShowedNumber
 * carries the progress across a skip.
 */
namespace Velmora.Game;

/// <summary>How the reward calendar came to be: a cover, and a page whose frames appear one after the other.</summary>
public sealed class CalendarComicPopup : Popup
{
    private const float ButtonSeconds = 0.15f;
    private const float FrameSeconds = 0.4f;

    /// <summary>A reader who does nothing is led on after this time.</summary>
    private const double ReadingSeconds = 7;

    private const double PageTurns = 1.15;
    private const double _showFramesIntervalBase = 0.8;
    private const double _showFramesIntervalFast = 0.15;

    /// <summary>Sounds that frames come with, in turn.</summary>
    private const int FrameSounds = 3;

    private Routine? _goOn;
    private Routine? _showFrames;
    private int _currentPage;
    private int _framesShowedNumber;

    [FromTemplate] private Animator _pagesAnimator = null!;

    [FromTemplate] private SceneObject _firstPage = null!;

    [FromTemplate] private SceneObject _secondPage = null!;

    [FromTemplate] private List<SceneObject> _comicFramesList = [];

    [FromTemplate] private SceneObject _nextButton = null!;

    [FromTemplate] private SceneObject _skipButton = null!;

    /// <summary>The whole cover turns the page.</summary>
    [FromTemplate] private Button _pageOneButton = null!;

    public override void Open()
    {
        base.Open();
        ShowFirstPage();
        // Recorded at opening, so it does not depend on the reader reaching the last frame.
        GameManager.account?.fueComplete(Account.CalendarComicShowed);
    }

    public void ClickOnNextButton()
    {
        // Between two pages there is nothing to go on from.
        if (_goOn is not { } waiting)
        {
            return;
        }

        waiting.Stop();
        // Cleared before the page changes: a second tap during the turn would otherwise find
        // _currentPage at 2 and close the popup.
        _goOn = null;
        if (_currentPage == 1)
        {
            ShowSecondPage();
            Shrink(_nextButton);
        }
        else
        {
            Close();
        }
    }

    public void ClickOnPageOne()
    {
        _pageOneButton.Enabled = false;
        ClickOnNextButton();
    }

    /// <summary>Shows the frames that are still to come in quick succession.</summary>
    public void ClickOnSkipButton()
    {
        // Stopped first, or two routines would advance the same frame counter.
        _showFrames?.Stop();
        Shrink(_skipButton);
        _showFrames = StartRoutine(ShowFrames(_showFramesIntervalFast));
    }

    private void ShowFirstPage()
    {
        _currentPage = 1;
        _firstPage.SetActive(true);
        After(0.5, ShowNextButton);
    }

    private void ShowSecondPage()
    {
        _currentPage = 2;
        _secondPage.SetActive(true);
        AudioController.Instance?.PlayOneShot("sfx_reward_comic_open");
        _pagesAnimator.SetTrigger("changePageTrigger");
        _showFrames = StartRoutine(Begin());

        IEnumerator<Wait> Begin()
        {
            yield return Wait.Seconds(PageTurns);
            Grow(_skipButton, ButtonSeconds);
            // Stepped by hand inside this routine, so stopping _showFrames also stops the frames.
            var frames = ShowFrames(_showFramesIntervalBase);
            while (frames.MoveNext())
            {
                yield return frames.Current;
            }
        }
    }

    private IEnumerator<Wait> ShowFrames(double interval)
    {
        while (_framesShowedNumber < _comicFramesList.Count)
        {
            Grow(_comicFramesList[_framesShowedNumber], FrameSeconds);
            // Sound numbers run 1, 2, 3 and start over: frame index 3 gives 1 + 3 % 3 = 1.
            AudioController.Instance?.PlayOneShot($"sfx_reward_comic_image_open_0{1 + (_framesShowedNumber % FrameSounds)}");
            // Counted before the wait, so a skip during the pause goes on with the next frame; the
            // last one has no pause after it.
            if (++_framesShowedNumber < _comicFramesList.Count)
            {
                yield return Wait.Seconds(interval);
            }
        }

        Shrink(_skipButton);
        ShowNextButton();
    }

    private void ShowNextButton()
    {
        Grow(_nextButton, ButtonSeconds);
        _pageOneButton.Enabled = true;
        _goOn = After(ReadingSeconds, ClickOnNextButton);
    }

    private static void Grow(SceneObject shown, float seconds)
    {
        // Ends a shrink still under way, whose completion would switch the object off again.
        Tween.Kill(shown);
        shown.SetActive(true);
        shown.LocalScale = default;
        Tween.Scale(shown, 1, seconds).Ease(Ease.OutBack);
    }

    private static void Shrink(SceneObject hidden)
    {
        Tween.Kill(hidden);
        Tween.Scale(hidden, 0, ButtonSeconds).Ease(Ease.InBack).OnComplete(() => hidden.SetActive(false));
    }
}
