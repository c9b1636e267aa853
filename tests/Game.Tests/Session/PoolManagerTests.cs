/*
 * Takes effects from the PoolManager on a bare stage, lets them run out and takes them again.
 * Comparing the instances and the pool's child count shows when it reuses an effect and when it
 * makes one.
 */
using System.Numerics;
using Velmora.Engine;

namespace Velmora.Game.Tests;

public sealed class PoolManagerTests : IDisposable
{
    private readonly Stage _stage = new();

    public PoolManagerTests()
    {
        BehaviourTypes.AddFrom(typeof(Core).Assembly);
        _stage.Assets.Add(PackedContent.OpenBuiltin());
    }

    [Fact]
    public void Effects_go_back_to_the_pool_which_grows_when_all_are_out()
    {
        var pool = PoolManager.Instance;
        var made = pool.Object.Children.Count;
        var first = Enumerable.Range(0, 3).Select(i => pool.Activate(EffectsEnum.Attack, new Vector2(i, 1), 0)!).ToList();
        Assert.Equal(3, first.Distinct().Count());
        // Three effects are out but a single child was added, so two stood ready and the third had
        // to be made.
        Assert.Equal(made + 1, pool.Object.Children.Count);
        Assert.All(first, effect => Assert.True(effect.IsActive));
        Assert.Equal(2, first[2].WorldPosition.X, 0.001f);
        Assert.Null(pool.Activate(EffectsEnum.FuleBar_LampFX, Vector2.Zero, 0));

        // One that was flown to another screen comes back into the world.
        first[0].SetParent(_stage.Root);
        Step(120);
        Assert.All(first, effect => Assert.False(effect.IsActive));
        var again = Enumerable.Range(0, 3).Select(_ => pool.Activate(EffectsEnum.Attack, Vector2.Zero, 0)!).ToList();
        // Sets are compared because the order of reuse does not matter, just that the same three
        // instances return.
        Assert.Equal(first.ToHashSet(), again.ToHashSet());
        Assert.All(again, effect => Assert.Equal(pool.Object, effect.Parent));
    }

    public void Dispose() => _stage.Dispose();

    private void Step(int frames)
    {
        for (; frames > 0; frames--)
        {
            _stage.Step();
        }
    }
}
