/*
 * Draws one location from its world and index, so Init has to run before the other methods.
 * SetActive records whether the island is open, and the choice between the two helper icons rests
 * on that. CheckShowHelperIcon works out the helper from the level table kept by MapWindow, which
 * must be filled by then; the info panel uses the same helper and level.
 */
namespace Velmora.Game;

/// <summary>One location on the map.</summary>
public sealed partial class IslandElement : Behaviour
{
    private Account.TWorld _world;
    /// <summary>
    /// Counted from 1; 0 means that no helper belongs to this location.
    /// </summary>
    private int _helperID;
    private bool _isActive;
    /// <summary>
    /// Keeps a second panel from opening in the same root while one is shown.
    /// </summary>
    private bool _helperInfoIsShowingNow;

    [FromTemplate] public PlayerAvatarInMapWindow PlayerAvatar { get; set; } = null!;

    [FromTemplate] public Picture _islandImage { get; set; } = null!;

    [FromTemplate] public Button _button { get; set; } = null!;

    [FromTemplate] public SceneObject _uncompletedPuzzleImage { get; set; } = null!;

    [FromTemplate] public SceneObject _completePuzzleImage { get; set; } = null!;

    [FromTemplate] public Text islandName { get; set; } = null!;

    [FromTemplate] public Picture _activeHelperImage { get; set; } = null!;

    [FromTemplate] public Picture _lockedHelperImage { get; set; } = null!;

    [FromTemplate] public SceneObject _rootForHelperInfoPanel { get; set; } = null!;

    /// <summary>The way from the island before; it appears when this one opens.</summary>
    public List<SceneObject> _stonesList { get; set; } = [];

    public int locationIndex { get; private set; }

    public void Init(Account.TWorld world, int location, Action<int> select)
    {
        (_world, locationIndex) = (world, location);
        _button.AddListener(() => select(location));
        PlayerAvatar.Object.SetActive(false);
        _activeHelperImage.Object.SetActive(false);
        _lockedHelperImage.Object.SetActive(false);
        UpdateIslandName();
    }

    /// <summary>
    /// Leaves the helper icons as they are, so a change of state has to be followed by
    /// CheckShowHelperIcon or ShowHelperIcon.
    /// </summary>
    public void SetActive(bool isActive)
    {
        _isActive = isActive;
        _islandImage.Sprite = MapPictures.Island(_world.id, locationIndex, isActive);
        _button.Interactable = isActive;
        _stonesList.ForEach(stone => stone.SetActive(isActive));
    }

    public void UpdateIslandName() => islandName.Value = MapPictures.IslandName(_world.id, locationIndex);

    /// <summary>
    /// Shows exactly one of the two marks; HidePuzzle is the state with neither.
    /// </summary>
    public void SetPuzzle(bool isCollected)
    {
        _uncompletedPuzzleImage.SetActive(!isCollected);
        _completePuzzleImage.SetActive(isCollected);
    }

    public void HidePuzzle()
    {
        _uncompletedPuzzleImage.SetActive(false);
        _completePuzzleImage.SetActive(false);
    }

    /// <summary>The helper whom this location brings stands on it.</summary>
    public void CheckShowHelperIcon()
    {
        // The table counts levels from 0 and the helpers' settings from 1, so the fifth location
        // opened has 4 in the table and is compared as level 5. A location missing from the table
        // reads as 0 and so as level 1.
        var level = MapWindow.GetLevelByWorldAndLoc(_world.id, locationIndex) + 1;
        var settings = GameManager.gameSettings!;
        // FirstOrDefault gives 0 when no helper unlocks at this level; if two did, the lower id
        // would win.
        _helperID = Enumerable.Range(1, settings.helpers_list.Count).FirstOrDefault(id => settings.GetUnlockLevelHelperByID(id) == level);
        if (_helperID != 0 && Core.Instance.resourceManager.HelpersSettings?.GetHelperByID(_helperID) is { } helper)
        {
            _activeHelperImage.Sprite = helper.mapActiveIcon;
            _lockedHelperImage.Sprite = helper.mapLockedIcon;
            ShowHelperIcon(true);
        }
    }

    public void ShowHelperIcon(bool isShown)
    {
        // The two conditions differ only in the island's state, so at most one icon is visible,
        // and none without a helper.
        _activeHelperImage.Object.SetActive(isShown && _helperID != 0 && _isActive);
        _lockedHelperImage.Object.SetActive(isShown && _helperID != 0 && !_isActive);
    }

    /// <summary>Tells for a moment what brings the helper.</summary>
    public void ClickOnLockedHelper()
    {
        if (!_helperInfoIsShowingNow && Core.Instance.resourceManager.PrefabsData?.mapHelperInfoPanelPrefab is { } template)
        {
            // Set before the routine starts and cleared once the panel is destroyed, 3 s later.
            _helperInfoIsShowingNow = true;
            StartRoutine(ShowHelperInfo(template));
        }
    }

    private IEnumerator<Wait> ShowHelperInfo(Template template)
    {
        var panel = template.Instantiate<MapHelperInfoPanel>(_rootForHelperInfoPanel);
        panel.Show(_helperID, MapWindow.GetLevelByWorldAndLoc(_world.id, locationIndex) + 1);
        _rootForHelperInfoPanel.LocalScale = new(0);
        Tween.Scale(_rootForHelperInfoPanel, 1, 0.25f).Ease(Ease.OutBack);
        // Includes the 0.25 s of growing, so the panel stands at full size for 2.5 s.
        yield return Wait.Seconds(2.75);
        Tween.Scale(_rootForHelperInfoPanel, 0, 0.25f).Ease(Ease.InBack);
        yield return Wait.Seconds(0.25);
        panel.Object.Destroy();
        _helperInfoIsShowingNow = false;
    }
}
