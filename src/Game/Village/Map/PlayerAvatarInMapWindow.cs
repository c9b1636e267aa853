namespace Velmora.Game;

/// <summary>The plate with the player's face over an island.</summary>
public sealed class PlayerAvatarInMapWindow : Behaviour
{
    [FromTemplate] public Picture avatar { get; set; } = null!;

    public void SetAvatar(Sprite? sprite) => avatar.Sprite = sprite ?? avatar.Sprite;

    /// <summary>With the player's own face.</summary>
    public void Show()
    {
        SetAvatar(Core.Instance.resourceManager.ImageLoader?.MyAvatar);
        Object.SetActive(true);
    }
}
