namespace Velmora.Engine;

/// <summary>A switch that shows one object while on and another while off.</summary>
public sealed class Toggle : Widget, IPointerClick
{
    private bool _isOn;

    public event Action<bool>? Changed;

    /// <summary>Shown while on; may be missing.</summary>
    public SceneObject? OnView { get; set; }

    /// <summary>Shown while off; may be missing.</summary>
    public SceneObject? OffView { get; set; }

    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn != value)
            {
                SetWithoutNotice(value);
                Changed?.Invoke(value);
            }
        }
    }

    public void SetWithoutNotice(bool isOn)
    {
        _isOn = isOn;
        ShowState();
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (CanAnswer)
        {
            IsOn = !IsOn;
        }
    }

    protected override void OnCreated() => ShowState();

    private void ShowState()
    {
        OnView?.SetActive(_isOn);
        OffView?.SetActive(!_isOn);
    }
}
