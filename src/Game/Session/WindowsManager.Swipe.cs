namespace Velmora.Game;

/// <summary>What a finger that drags the strip brings into view.</summary>
public sealed partial class WindowsManager
{
    /// <summary>Which neighbour the swipe has prepared already.</summary>
    private bool moveToLeft;

    private bool moveToRight;

    /// <summary>The farthest the swipe has come in its direction.</summary>
    private float test;

    private Direction dir;

    public enum Direction
    {
        NAN = 0,

        /// <summary>The strip moves left: the next page comes in.</summary>
        left = 1,

        /// <summary>The strip moves right: the previous page comes in.</summary>
        right = 2,
    }

    /// <param name="delta">How far the strip has moved left since the press.</param>
    public void OnDrag(float delta)
    {
        if (CheckMoveNow())
        {
            return;
        }

        if (delta > 0 && delta > test)
        {
            (dir, test) = (Direction.left, delta);
        }
        else if (delta < 0 && delta < test)
        {
            (dir, test) = (Direction.right, delta);
        }

        if (dir == Direction.NAN
            || (!isOnValueChange && currentState is States.Attack or States.Raid)
            || (isOnValueChange && (dir == Direction.left ? moveToLeft : moveToRight)))
        {
            return;
        }

        _drag ??= turns.Hold(Act.Strip | Act.Build, this);
        moveToLeft = dir == Direction.left;
        moveToRight = !moveToLeft;
        Bring(currentState + (moveToLeft ? 1 : -1));
    }

    /// <summary>Steps to the next page (true) or the previous one; the ends of the strip stay.</summary>
    public void SetState(bool isLeft)
    {
        prevState = currentState;
        if (isLeft ? currentState < States.Friends : currentState > States.Bank)
        {
            currentState += isLeft ? 1 : -1;
            bottomMenu?.ChangeState((BottomMenuController.BottomMenuButtonTypes)currentState);
        }
    }

    /// <summary>Shows the neighbour of the page that is being dragged.</summary>
    private void Bring(States page)
    {
        SetScrolls(false);
        if (page == States.Village)
        {
            villageView?.Object.SetActive(true);
        }
        else if (WindowOf(page) is { } window)
        {
            Prepare(window);
        }
    }
}
