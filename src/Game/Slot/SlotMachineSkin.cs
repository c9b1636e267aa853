using SkiaSharp;

namespace Velmora.Game;

/// <summary>The machine's case as a location has it.</summary>
public sealed class SlotMachineSkin : Behaviour
{
    /// <summary>Of the backgrounds at the sides.</summary>
    public SKColor _color { get; set; } = SKColors.White;

    /// <summary>The location's own, behind the machine.</summary>
    public Sprite? sky { get; set; }

    /// <summary>What goes on beside it in wide windows.</summary>
    public Sprite? skyBeside { get; set; }

    /// <summary>With "spinTrigger" and "idleTrigger".</summary>
    public Animator? animator { get; set; }

    public int skinWorldID { get; private set; } = -1;

    public int skinLocationID { get; private set; } = -1;

    public void SetSkinWorldAndLocation(int worldID, int locationID) => (skinWorldID, skinLocationID) = (worldID, locationID);

    public void ClearSprites()
    {
        foreach (var picture in Object.GetAllInChildren<Picture>())
        {
            picture.Sprite = null;
        }
    }
}
