namespace Velmora.Game;

/// <summary>The built-in avatars.</summary>
public sealed class AvatarsData
{
    public Sprite? DefSprite { get; set; }

    public List<Sprite?> avatars { get; set; } = [];

    /// <summary>The default one when there is no such avatar.</summary>
    public Sprite? GetAvatar(int index) => index >= 0 && index < avatars.Count ? avatars[index] : DefSprite;
}
