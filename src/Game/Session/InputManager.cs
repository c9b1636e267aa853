/*
 * Each frame, OnFrame checks whether swiping is allowed and then either follows the pointer or
 * gives up the press in progress. A press records where finger, strip and camera stood, Drag and
 * Move place strip and camera relative to those records, and Release picks the page to settle on.
 * WindowsManager owns the strip, the camera and the current page, so the class does nothing once
 * that manager is gone. Who may swipe is kept in the game manager's turns, which messages change
 * through BlockInput and SetCanSwipeInFue.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>Turns sideways swipes into moves along the strip: the pages follow the finger, and its release settles them.</summary>
public sealed class InputManager : AppTaskBase
{
    /// <summary>Pixels that a drag must leave before the strip moves.</summary>
    private const float _scrollSensivity = 40;

    /// <summary>A release beyond these goes on to the neighbour.</summary>
    private const float minDiffLeft = 50;

    /// <summary>
    /// Compared with the strip's own travel, not with the finger's pixels; negative because a swipe
    /// to the left lowers the strip's X.
    /// </summary>
    private const float minDifRight = -50;

    private WindowsManager? windowsManager;
    private GameManager? gameManager;
    /// <summary>
    /// Lets swipes through while the GiftOutOfSpins step is not yet completed; HideElements takes
    /// it back after the swipe.
    /// </summary>
    private bool CanSwipeInFUE;
    private bool isC;
    /// <summary>
    /// Set once a drag has left the dead band. From then on the strip follows even if the finger
    /// comes back within 40 pixels of the start.
    /// </summary>
    private bool isCanMove;
    /// <summary>
    /// The strip's X at the press. Moves are computed from it and not from the last frame, so
    /// rounding cannot add up.
    /// </summary>
    private float currScrollPos;
    private float xPos;
    private float XDiff;
    private Vector2 _swipeStartPosition;
    private DraggedDirection dir;
    private DraggedDirection startedDir;
    private WindowsManager.States _startPage;

    public InputManager(WindowsManager? windowsManager, GameManager? gameManager)
    {
        (this.windowsManager, this.gameManager) = (windowsManager, gameManager);
    }

    /// <summary>A press is being followed.</summary>
    public bool isClicked => isC;

    /// <summary>
    /// The strip's X runs from minus this to plus this, two page steps either side of zero.
    /// </summary>
    private float FarthestStrip => 2 * windowsManager!.PageStep;

    private static PointerInput Pointer => core.Stage.Input;

    private SceneObject Strip => windowsManager!.slotsRoot;

    private SceneObject CameraObject => windowsManager!.UICamera.Object;

    /// <summary>
    /// A tie counts as sideways and no movement at all counts as Right: (3, -3) and (0, 0) both
    /// give Right. Y is expected to grow upwards.
    /// </summary>
    public static DraggedDirection GetDragDirection(Vector2 way) => MathF.Abs(way.X) >= MathF.Abs(way.Y)
        ? way.X >= 0 ? DraggedDirection.Right : DraggedDirection.Left
        : way.Y >= 0 ? DraggedDirection.Up : DraggedDirection.Down;

    /// <summary>
    /// True forbids swiping on behalf of the owner, whereas SetCanSwipeInFue takes the opposite
    /// sense and negates it.
    /// </summary>
    public void BlockInput(bool value, IOwner owner) => gameManager?.turns.Set(Act.Swipe, value, owner);

    /// <summary>A step of the tutorial, which holds the pages, lets go of them for a swipe.</summary>
    public void SetCanSwipeInFue(bool value, IOwner tutorial)
    {
        CanSwipeInFUE = value;
        gameManager?.turns.Set(Act.Swipe, !value, tutorial);
    }

    public override void OnFrame()
    {
        if (state != State.inProgress || windowsManager is not { IsDestroyed: false })
        {
            return;
        }

        // Both conditions are needed: nobody holds the swipe turn, and the player is either past
        // the GiftOutOfSpins step or in a step that asks for a swipe. If either fails in mid-drag,
        // the press is given up.
        if (gameManager?.turns.MaySwipe == true && (CanSwipeInFUE || GameManager.account?.isFueCompleted(Account.GiftOutOfSpins) == true))
        {
            GetPlayerMouseInput();
        }
        else
        {
            ResetClick();
        }
    }

    public override void Close()
    {
        startedDir = DraggedDirection.NON;
        windowsManager = null;
        gameManager = null;
    }

    protected override void Init()
    {
        Messages.Subscribe(MsgName.INPUT_SET_CANT_SWIPE, this, BlockInput);
        Messages.Subscribe(MsgName.INPUT_SET_CAN_SWIPE_IN_FUE, this, SetCanSwipeInFue);
        Messages.Subscribe(MsgName.INPUT_MANAGER_BLOCK, this, BlockInput);
    }

    private void GetPlayerMouseInput()
    {
        var windows = windowsManager!;
        // A press is refused while the pages are still moving, as the positions recorded here
        // would be those of a strip in motion.
        if (Pointer.WentDown && !isC && !windows.CheckMoveNow() && Pointer.Pressed?.GetInParents<DebugPanel>() is null)
        {
            XDiff = 0;
            _swipeStartPosition = Pointer.Pixel;
            xPos = CameraObject.LocalPosition.X;
            currScrollPos = Strip.LocalPosition.X;
            _startPage = windows.currentState;
            isC = true;
        }

        if (Pointer.IsDown && isC)
        {
            Drag(windows);
        }

        if (Pointer.WentUp && isC)
        {
            isC = isCanMove = false;
            Release(windows);
        }
    }

    private void Drag(WindowsManager windows)
    {
        // Pixels count down the screen.
        dir = GetDragDirection((Pointer.Pixel - _swipeStartPosition) * new Vector2(1, -1));
        // Blocked directions leave the strip where the last accepted frame put it. During the
        // tutorial that is left; vertical drags count only once a drag is under way; and a strip
        // that started at either end cannot be pulled further out.
        if ((FUEManager.Instance.IsPlaying() && dir == DraggedDirection.Left)
            || (dir is DraggedDirection.Up or DraggedDirection.Down && !windows.isOnValueChange)
            || (dir == DraggedDirection.Right && currScrollPos >= FarthestStrip)
            || (dir == DraggedDirection.Left && currScrollPos <= -FarthestStrip))
        {
            return;
        }

        XDiff = _swipeStartPosition.X - Pointer.Pixel.X;
        if (isCanMove)
        {
            Move(isStartMove: false);
        }
        else if (MathF.Abs(XDiff) > _scrollSensivity)
        {
            isCanMove = true;
            Move(isStartMove: true);
        }
    }

    /// <summary>Lets strip and camera follow the finger, from the edge of the dead band on.</summary>
    private void Move(bool isStartMove)
    {
        if (isStartMove)
        {
            startedDir = dir;
        }

        var windows = windowsManager!;
        // Takes the dead band off so that the strip starts without a jump: 41 pixels to the left
        // give XDiff 41 and an offset of 1. The starting direction decides the sign for the whole
        // drag, so turning back causes no jump either.
        var offset = XDiff + (startedDir == DraggedDirection.Left ? -_scrollSensivity : _scrollSensivity);
        var width = core.Stage.ScreenSize.X;
        // Dragging a full screen width beyond the dead band moves the strip by one page step.
        var x = Math.Clamp(currScrollPos - offset * windows.PageStep / width, -FarthestStrip, FarthestStrip);
        windows.OnDrag(currScrollPos - x);
        Strip.LocalPosition = new Vector2(x, 0);

        // The camera keeps the strip's pace, also where that ends.
        CameraObject.LocalPosition = CameraObject.LocalPosition with
        {
            X = xPos + (currScrollPos - x) * windows.CamConst / windows.PageStep,
        };
    }

    private void Release(WindowsManager windows)
    {
        // A tap has moved nothing; it may have started a move of its own.
        if (!windows.isOnValueChange)
        {
            return;
        }

        var moved = Strip.LocalPosition.X - currScrollPos;
        windows.EndDrag();
        // The page changes before MoveByButton runs, because that call moves to whatever
        // currentState then is. With a shorter drag the state stays and the same call brings the
        // strip back. The tutorial accepts only the swipe to the right.
        if (moved < minDifRight && !FUEManager.Instance.IsPlaying())
        {
            Step(windows, isLeft: true);
        }
        else if (moved > minDiffLeft)
        {
            Step(windows, isLeft: false);
        }

        // A refused move would leave the strip where the finger let go, so it goes back to the
        // page of the press.
        if (!windows.MoveByButton(windows.currentState, ignorePopupOpened: false))
        {
            windows.SnapBack(_startPage);
        }
        else if (moved > minDiffLeft && FUEManager.Instance.IsPlaying())
        {
            HideElements();
        }
    }

    private static void Step(WindowsManager windows, bool isLeft)
    {
        var before = windows.currentState;
        windows.SetState(isLeft);
        // Reports only an arrival: a step that leaves the state at Bank is not counted again.
        if (before != WindowsManager.States.Bank && windows.currentState == WindowsManager.States.Bank)
        {
            StorePopup.ReportOpening();
        }
    }

    /// <summary>Gives up a press: the pages are where it found them.</summary>
    private void ResetClick()
    {
        if (!isC)
        {
            return;
        }

        isC = false;
        if (isCanMove || windowsManager!.isOnValueChange)
        {
            isCanMove = false;
            windowsManager!.SnapBack(_startPage);
        }
    }

    /// <summary>The swipe that the tutorial asked for is done.</summary>
    private void HideElements()
    {
        CanSwipeInFUE = false;
        var elements = FUEManager.Instance.ElementsManager;
        elements.PointerSwipeAnim?.SetActive(false);
        elements.HideFUECharacter();
        elements.ShowBackground(false);
    }
}
