namespace Velmora.Game;

/// <summary>Another player's village, under attack.</summary>
public sealed class AttackView : Behaviour, IBuiltSoon
{
    /// <summary>What the player strikes with.</summary>
    public Sprite? CurrentAttackSprite { get; set; }

    public void Init(GameManager gm, WindowsManager wm)
    {
    }

    public void HideView()
    {
    }
}
