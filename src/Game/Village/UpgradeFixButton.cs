namespace Velmora.Game;

/// <summary>The mark over a building that can be upgraded or repaired. It hops when the player can pay.</summary>
public sealed class UpgradeFixButton : Behaviour
{
    private WindowsManager? _wm;

    [FromTemplate] private Picture Icon = null!;

    /// <summary>For an upgrade, for a repair.</summary>
    [FromTemplate] private List<Sprite> states = [];

    [FromTemplate] private Animator _animator = null!;

    public void Init(bool isUpgrade, int buildingID, WindowsManager wm)
    {
        _wm = wm;
        Icon.Sprite = states[isUpgrade ? 0 : 1];
        CheckCanUpgrade(buildingID);
    }

    public void CheckCanUpgrade(int buildingID) => SetAnimation(_wm!.gameHintsManager.CheckEnoghCoinsForBuilding(buildingID));

    public void SetAnimation(bool isActive)
    {
        _animator.ResetTrigger("activeTrigger");
        _animator.ResetTrigger("idleTrigger");
        _animator.SetTrigger(isActive ? "activeTrigger" : "idleTrigger");
    }
}
