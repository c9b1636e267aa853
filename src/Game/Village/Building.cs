using System.Numerics;

namespace Velmora.Game;

/// <summary>The place of one building in a location, and how it looks at each level.</summary>
public sealed partial class Building : Behaviour
{
    private static readonly Vector2 Ground = new(350, 150);

    /// <summary>Marks hang a little above the roof.</summary>
    private const int MarkGap = 34;

    private List<BuildingState>? _states;

    /// <summary>Heights of the top above the foot, from level 1 on.</summary>
    [FromTemplate] private List<float> heights = [];

    /// <summary>How much of the plot each level takes up: what stands behind a slim tower can still be tapped.</summary>
    [FromTemplate] private List<float> widths = [];

    /// <summary>Begins the names of its pictures.</summary>
    [FromTemplate] private string looks = "";

    [FromTemplate] private Picture picture = null!;

    /// <summary>As large as the building is.</summary>
    [FromTemplate] public SceneObject touch { get; set; } = null!;

    /// <summary>What stands on the ground grows and shrinks by this; its pivot is the foot.</summary>
    [FromTemplate] public SceneObject holder { get; set; } = null!;

    /// <summary>Whose rules the building follows: the village's, an attack's, a raid's.</summary>
    public BuildingBase? buildingBase { get; private set; }

    /// <summary>The looks by level; at level 0 nothing stands there.</summary>
    public IReadOnlyList<BuildingState> buildingStates =>
        _states ??= [new BuildingState(null, Ground.Y, Ground.X), .. heights.Zip(widths, (height, width) => (height, width)).Select((size, i) => new BuildingState($"{looks}_{i + 1}", size.height, size.width))];

    /// <summary>The look after the location's extra upgrade.</summary>
    public BuildingState extraBuilding => buildingStates[^1] with { sprite = looks + "_extra" };

    /// <summary>Binds rules to the building, or tells those that are bound its new state.</summary>
    public void Init<T>(Account.TBuilding record, GameManager gameManager, WindowsManager windowsManager)
        where T : BuildingBase, new()
    {
        var isNew = buildingBase is null;
        buildingBase ??= new T();
        buildingBase.Take(record);
        if (isNew)
        {
            buildingBase.Init(this, gameManager, windowsManager);
        }
        else
        {
            buildingBase.Update(this);
        }
    }

    public void Show(int level, bool isBroken) => Show(State(level), isBroken);

    public void Show(BuildingState state, bool isBroken)
    {
        picture.Sprite = state.sprite is null ? null
            : (isBroken ? Stage.Assets.FindSprite(state.sprite + "_crash") : null) ?? Stage.Assets.Sprite(state.sprite);
        touch.Size = new Vector2(state.width, state.height);
    }

    /// <summary>The middle of the building at a level, in the world: effects and amounts appear there.</summary>
    public Vector2 EffectPos(int level) => holder.Parent!.ToWorld(holder.LocalPosition + new Vector2(0, State(level).height * 0.55f));

    /// <summary>Where marks hang at a level, from the middle of the plot.</summary>
    public Vector2 MarkPos(int level) => holder.LocalPosition + new Vector2(0, State(level).height + MarkGap);

    /// <summary>A crown rises from the building and flies to its counter.</summary>
    public void SpawnStar()
    {
        if (PoolManager.Instance.Activate(EffectsEnum.Fly_Crown_Reward, EffectPos(buildingBase!.buildingLevel), 0) is { } crown)
        {
            buildingBase.gameManager.hudManager?.hudAnimations?.AddCrownToCounter(crown, isFromPopup: false, needAddCrownsAhead: false);
        }
    }

    protected override void OnDestroyed()
    {
        HideCoins();
        buildingBase = null;
    }

    private BuildingState State(int level) => buildingStates[Math.Clamp(level, 0, buildingStates.Count - 1)];
}
