/*
 * Turns the server's answer into rows. DrawLeaderBoardElements puts the own player among the
 * others, ranks them all and starts InstantiateTemplate, which spreads the making of rows over
 * several frames. When the own place has improved, that routine waits for Climb to play the
 * overtaking. The index in elements is the final place minus one, and the animation relies on it.
 * ScrollRectValueChanged decides which rows show and whether the pinned own row is needed.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>The ranking: a row for each player, and the own one always in sight.</summary>
public sealed partial class TournamentLeaderboardPopup
{
    /// <summary>From this place on the own row is pinned below the list.</summary>
    private const ulong FirstPinned = 8;

    /// <summary>Rows that come in one by one; those below cannot be seen yet.</summary>
    private const int RowsInSight = 7;

    private const int RowsAFrame = 3;
    private const int LongestClimb = 6;
    private const float SecondsAPlace = 0.24f;

    private readonly List<TournamentLeaderboardElement> elements = [];
    private TournamentLeaderboardElement? MyPlayer;
    private Account.TTournamentLeaderBoardItem? myUser;
    private Routine? _drawing;
    private ulong _placeBefore;
    private bool _isPopupCompletleOpened;

    [FromTemplate] private SceneObject root = null!;
    [FromTemplate] private TournamentLeaderboardElement myElement = null!;

    /// <summary>In the order of <see cref="LeaderBoardElementType"/>.</summary>
    [FromTemplate] private List<Template> elementTemplates = [];

    [FromTemplate] private ScrollView _scrollRect = null!;
    [FromTemplate] private SceneObject _topBorder = null!;
    [FromTemplate] private SceneObject _bottomBorder = null!;

    public void DrawLeaderBoardElements(List<Account.TTournamentLeaderBoardItem> items)
    {
        var account = GameManager.account!;
        // Input stays blocked until the rows in sight are made; Close lifts the block too, since
        // it may stop the drawing before that.
        Messages.Send(MsgName.HUD_BLOCK_INPUT, true, this);
        elements.ForEach(row => row.Object.Destroy());
        elements.Clear();
        MyPlayer = null;
        myElement.Object.SetActive(false);
        // The own entry is taken out and added again as a copy with the account's symbol count, so
        // the ranking does not depend on the count in the answer.
        var others = items.FindAll(item => item.user_dbid != account.dbid);
        myUser = (items.Find(item => item.user_dbid == account.dbid)
            ?? new Account.TTournamentLeaderBoardItem { user_dbid = account.dbid, icon = account.icon, name = account.name }) with
        {
            symbols = account.tournamentSymbols,
        };
        // The sort is stable and the own entry is appended last, so a tie puts the player below
        // the others: 50, 30 and an own 30 make third place.
        List<Account.TTournamentLeaderBoardItem> ranked = [.. others.Append(myUser).OrderByDescending(item => item.symbols)];
        for (var i = 0; i < ranked.Count; i++)
        {
            ranked[i].rank = i + 1;
        }

        // An earlier drawing must end first, or two routines would add rows to the same list.
        _drawing?.Stop();
        _drawing = StartRoutine(InstantiateTemplate(ranked));
    }

    private IEnumerator<Wait> InstantiateTemplate(List<Account.TTournamentLeaderBoardItem> items)
    {
        // The rows of an earlier answer leave at the end of their frame.
        yield return Wait.Until(() => root.Children.Count == 0);
        for (var i = 0; i < items.Count; i++)
        {
            var isMine = items[i] == myUser;
            // The own row keeps its look at any place; the others take theirs from the place,
            // until Basic serves all that follow.
            var look = isMine ? LeaderBoardElementType.You : (LeaderBoardElementType)Math.Min(i + 1, (int)LeaderBoardElementType.Basic);
            var row = elementTemplates[(int)look - 1].Instantiate<TournamentLeaderboardElement>(root);
            elements.Add(row);
            MyPlayer = isMine ? row : MyPlayer;
            var isInSight = i < RowsInSight;
            row.Init(items[i], (ulong)items[i].rank, isInSight, null);
            if (isInSight)
            {
                yield return Wait.Seconds(0.05);
            }
            else if (i % RowsAFrame == 0)
            {
                // Rows out of sight come in groups: indexes 7, 8 and 9 in one frame, then 10, 11
                // and 12.
                yield return Wait.NextFrame;
            }

            // A short list unblocks input at its last row: with 3 items that is index 2. The own
            // entry is always there, so the list is never empty.
            if (i == Math.Min(RowsInSight, items.Count) - 1)
            {
                Messages.Send(MsgName.HUD_BLOCK_INPUT, false, this);
            }
        }

        CompleteOpening(myUser!);
        yield return Wait.NextFrame;
        var place = myUser!.rank;
        // An unknown earlier place, 0, counts as the last one, and a place beyond the list is cut
        // to its length: with 20 rows both 0 and 35 give 20.
        var before = _placeBefore == 0 ? items.Count : (int)Math.Min(_placeBefore, (ulong)items.Count);
        _placeBefore = (ulong)place;
        if (before > place)
        {
            // From place 15 to 4 the goal is index 3 and the climb is cut from 11 places to 6, so
            // it starts at place 10.
            yield return Wait.For(StartRoutine(Climb(place - 1, Math.Min(before - place, LongestClimb))));
        }

        // Until this is set the scroll handler leaves the pinned row alone, so it stays hidden
        // during the first climb.
        _isPopupCompletleOpened = true;
        ScrollRectValueChanged();
    }

    private void CompleteOpening(Account.TTournamentLeaderBoardItem mine)
    {
        myElement.Init(mine, (ulong)mine.rank, needToShow: true, null);
        CheckForMyElementVisibility();
        gameManager?.windowsManager?.slotsWindow?.tournamentButton?.UpdateTournamentPlace(mine.rank);
    }

    private void CheckForMyElementVisibility() => myElement.Object.SetActive(myElement.rank >= FirstPinned);

    /// <summary>Shows the rows between the borders. The pinned row steps aside for the true one.</summary>
    private void ScrollRectValueChanged()
    {
        var (top, bottom) = (_topBorder.WorldPosition.Y, _bottomBorder.WorldPosition.Y);
        foreach (var row in elements)
        {
            var height = row.Object.WorldPosition.Y;
            // Rows are hidden by alpha and stay active; IsVisible reads the same alpha just below.
            row.canvasGroup.Alpha = height < top && height > bottom ? 1 : 0;
        }

        if (_isPopupCompletleOpened && MyPlayer is { } own)
        {
            myElement.Object.SetActive(!own.IsVisible);
        }
    }

    /// <summary>The own row overtakes those it has left behind since the board was last seen.</summary>
    /// <param name="goal">Its index in the list.</param>
    private IEnumerator<Wait> Climb(int goal, int places)
    {
        var own = elements[goal];
        // The row below exists because a climb covers at least one place and starts no lower than
        // the list's last row.
        var pitch = own.Object.LocalPosition.Y - elements[goal + 1].Object.LocalPosition.Y;
        var order = own.Body.GetOrAdd<SortingOrder>();
        order.Order = 1;
        _scrollRect.Enabled = false;
        myElement.Object.SetActive(false);
        var left = (float)places;
        Set(left);
        yield return Wait.Seconds(0.35);
        Tween.Scale(own.Body, 1.06f, 0.2f).Ease(Ease.OutBack);
        var passed = places;
        var climbing = Tween.Value(own.Object, left, 0, places * SecondsAPlace, Set).Ease(Ease.InOutSine);
        while (climbing.IsPlaying)
        {
            // One sound for each row passed: going from 6 places left, the first plays when left
            // reaches 5. At most one plays in a frame.
            if ((int)MathF.Ceiling(left) < passed)
            {
                passed--;
                AudioController.Instance?.PlayOneShot("sfx_tournament_overtake");
            }

            yield return Wait.NextFrame;
        }

        Set(0);
        own.SetRaiting(goal + 1);
        Tween.Scale(own.Body, 1, 0.25f).Ease(Ease.OutBack);
        Stage.System<Effects>().Play("effects/stars", own.Body);
        AudioController.Instance?.PlayOneShot("sfx_tournament_place");
        order.Order = 0;
        _scrollRect.Enabled = true;

        // Draws the climb with rest places still to go. Only the bodies move; the rows keep their
        // final positions in the list. With goal 3, places 3 and rest 1.5, the own body hangs one
        // and a half rows low, the next row is still a full row up, the second half a row up and
        // the third at home. Their labels read 4, 5 and 7, and the own one 6.
        void Set(float rest)
        {
            left = rest;
            own.Body.AnchoredPosition = new Vector2(0, -rest * pitch);
            own.SetRaiting(goal + 1 + (int)MathF.Round(rest));
            for (var i = 1; i <= places; i++)
            {
                var ahead = Math.Clamp(rest - (i - 1), 0, 1);
                elements[goal + i].Body.AnchoredPosition = new Vector2(0, ahead * pitch);
                elements[goal + i].SetRaiting(goal + i + (ahead < 0.5f ? 1 : 0));
            }

            Follow(goal + rest, pitch);
            ScrollRectValueChanged();
        }
    }

    /// <summary>Scrolls so that a row, or a point between rows, stands in the middle.</summary>
    private void Follow(float row, float pitch)
    {
        var view = _scrollRect.Object.Size.Y;
        var hidden = root.Size.Y - view;
        if (hidden > 0)
        {
            // Position 1 is the top of the list. With a pitch of 100, a view of 600 and a content
            // height of 2000, row 9 has its middle at 950, so 650 of the 1400 hidden units are
            // scrolled past, which gives about 0.54.
            _scrollRect.NormalizedPosition = new Vector2(0, 1 - Math.Clamp(((row + 0.5f) * pitch - (view / 2)) / hidden, 0, 1));
        }
    }
}
