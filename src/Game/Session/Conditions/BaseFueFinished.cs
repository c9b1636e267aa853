namespace Velmora.Game;

/// <summary>The primary tutorial is over.</summary>
public sealed class BaseFueFinished : Condition
{
    public override bool IsReady() => FUEManager.Instance.FUESettings.GiftPopupIsShowed();
}
