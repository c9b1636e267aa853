namespace Velmora.Game;

/// <summary>The shield icons. They follow the balance only when a shield lands or breaks.</summary>
public sealed class ShieldsHUD : HUDElement
{
    private SceneObject[] sheilds = [];
    private int _oldValue;
    private int _newValue;

    /// <summary>Where flying shields land.</summary>
    public List<SceneObject> AnimationPoints { get; private set; } = [];

    /// <summary>Icons shown now.</summary>
    public int ActiveShieldsCount { get; private set; }

    public override void Init(GameManager gm, WindowsManager? wm)
    {
        base.Init(gm, wm);
        Net.Event.registerOut(Events.SERVER_ACCOUNT_SHIELDS, this, SetValues);
        SetShields(0, GameManager.account?.shields ?? 0);
    }

    public void SetValues(int old, int value) => (_oldValue, _newValue) = (old, value);

    public void SetShields(int old, int value)
    {
        SetValues(old, value);
        SetShieldsWithDelay();
    }

    public void SetShieldsWithDelay()
    {
        for (var i = 0; i < sheilds.Length; i++)
        {
            sheilds[i].SetActive(i < _newValue);
        }

        ActiveShieldsCount = _newValue;
    }
}
