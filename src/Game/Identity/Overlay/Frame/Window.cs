namespace Velmora.Game.VuvoVivovaRIR;

public interface IWindow
{
    void Open();

    void Close();

    /// <summary>Hides it without its closing animation.</summary>
    void ForceClose();

    /// <summary>Both promises are new with each opening: take them after it.</summary>
    IPromise GetOpenAnimationPromise();

    IPromise GetDisablePromise();
}

/// <summary>A window of the account overlay. Passive: it shows what it is told and reports what is pressed.</summary>
public class Window : Behaviour, IWindow
{
    private bool _isOpen;
    private Promise _opened = new();
    private Promise _disabled = new();

    /// <summary>May be missing: then it comes and goes at once.</summary>
    public WindowAnimatorController? AnimatorController { get; set; }

    public virtual void Open()
    {
        if (_isOpen)
        {
            return;
        }

        _isOpen = true;
        _opened = new Promise();
        _disabled = new Promise();
        Object.SetActive(true);
        if (AnimatorController is { } animator)
        {
            animator.Open(_opened.Resolve);
        }
        else
        {
            _opened.Resolve();
        }
    }

    public void Close()
    {
        if (!_isOpen)
        {
            return;
        }

        _isOpen = false;
        if (AnimatorController is { IsLive: true } animator)
        {
            animator.Close(Disable);
        }
        else
        {
            Disable();
        }
    }

    public void ForceClose()
    {
        _isOpen = false;
        AnimatorController?.StopAll();
        Disable();
    }

    public IPromise GetOpenAnimationPromise() => _opened;

    public IPromise GetDisablePromise() => _disabled;

    /// <summary>Tells the one state that shows the window what was pressed in it. A window on its way out tells nobody.</summary>
    protected void Tell(Action? listener)
    {
        if (_isOpen)
        {
            listener?.Invoke();
        }
    }

    protected void Tell<T>(Action<T>? listener, T what) => Tell(() => listener?.Invoke(what));

    protected override void OnDisabled()
    {
        // The canvas went away with everything on it: the next time each window waits to be opened.
        if (Object.ActiveSelf && Object.Parent is { IsActive: false })
        {
            _isOpen = false;
            Disable();
        }
    }

    private void Disable()
    {
        if (!_isOpen)
        {
            Object.SetActive(false);
            _disabled.Resolve();
        }
    }
}
