/*
 * Puts the skin of a world and location on the slot machine and passes its colour and sky on to
 * the surroundings. LoadSlotSkin replaces the skin object and then calls SetSkinColor, which can
 * also be called alone to colour the scene again. The animation methods and Cheer act on the skin
 * worn at that moment and do nothing while there is none.
 */
namespace Velmora.Game;

/// <summary>Dresses the slot machine for the player's location.</summary>
public sealed class SlotSkinsController : Behaviour
{
    private SlotMachineSkin? _currentSkin;

    [FromTemplate] public SceneObject _rootForSlotSkin { get; set; } = null!;

    [FromTemplate] public SceneObject _sky { get; set; } = null!;

    /// <summary>Islands and clouds that float around the machine, in the light of that sky.</summary>
    [FromTemplate] public SceneObject _scenery { get; set; } = null!;

    public Picture? _leftBackgroundImage { get; set; }

    public Picture? _rightBackgroundImage { get; set; }

    /// <summary>Ids from 0. A location without a skin of its own keeps the one before.</summary>
    public void LoadSlotSkin(int world, int index)
    {
        if (_currentSkin is { } worn && worn.skinWorldID == world && worn.skinLocationID == index)
        {
            return;
        }

        var resources = Core.Instance.resourceManager;
        var bundle = resources.GetLocationBundleName(world, index);
        // The folder counts worlds from 0 but the asset name counts from 1: world 0, index 2 gives
        // "World0/SlotSkins" and "SlotSkin_W1L3". The template is fetched before the old skin is
        // touched, so a failed lookup leaves the machine dressed.
        if (resources.GetResourceAsset<Template>(bundle, $"World{world}/SlotSkins", $"SlotSkin_W{world + 1}L{index + 1}", "prefab") is not { } template)
        {
            Log.Warning($"The bundle {bundle} has no skin for the machine; it stays as it is.");
            return;
        }

        _currentSkin?.ClearSprites();
        foreach (var child in _rootForSlotSkin.Children)
        {
            child.Destroy();
        }

        _currentSkin = template.Instantiate<SlotMachineSkin>(_rootForSlotSkin);
        _currentSkin.SetSkinWorldAndLocation(world, index);
        SetSkinColor();
    }

    public void SetSkinColor()
    {
        if (_currentSkin is not { } skin)
        {
            return;
        }

        // Either side picture may be missing; OfType drops the nulls.
        foreach (var side in new[] { _leftBackgroundImage, _rightBackgroundImage }.OfType<Picture>())
        {
            side.Color = skin._color;
        }

        _scenery.GetAllInChildren<Picture>().ForEach(part => part.Color = skin._color);
        // The picture on _sky itself gets the main sky, those on objects below it the one for
        // beside.
        _sky.GetAllInChildren<Picture>().ForEach(part => part.Sprite = part.Object == _sky ? skin.sky : skin.skyBeside);
    }

    public void SetSkinToSpinAnimation() => Switch("idleTrigger", "spinTrigger");

    public void SetSkinToIdleAnimation() => Switch("spinTrigger", "idleTrigger");

    /// <summary>The machine is happy about a win.</summary>
    public void Cheer(float seconds) => _currentSkin?.Object.GetInChildren<MachineLife>()?.Cheer(seconds);

    private void Switch(string from, string to)
    {
        // A trigger still pending from the opposite state could otherwise switch the animator
        // back.
        _currentSkin?.animator?.ResetTrigger(from);
        _currentSkin?.animator?.SetTrigger(to);
    }
}
