/*
 * Checks a scrolling list that makes row objects only for what can be seen. The constructor builds
 * a view 500 high, with content hanging from its top edge and one row every 100. The tests hand
 * keys to Show, scroll, step the stage and read Shown, which maps keys to live rows.
 */
using System.Numerics;

namespace Velmora.Engine.Tests;

public sealed class LongListTests : IDisposable
{
    private readonly DrawingFixture _drawing = new();
    private readonly LongList _list;

    public LongListTests()
    {
        var view = new SceneObject(_drawing.Stage, "View", _drawing.Root) { Size = new Vector2(300, 500) };
        var content = new SceneObject(_drawing.Stage, "Rows", view) { Pivot = new Vector2(0.5f, 1), AnchorMin = new Vector2(0.5f, 1), AnchorMax = new Vector2(0.5f, 1), Size = new Vector2(300, 10) };
        _list = new LongList { View = view.Add<ScrollView>(), Row = Template.Parse("row", "<object name=\"Row\" size=\"300 90\"/>"), Step = 100, Head = 50, Foot = 20 };
        _list.View.Content = content;
        // Writes the key into the name, so a test can see that a row really was filled for the key
        // it stands under.
        _list.RowComes += (row, key) => row.Name = $"{key}";
        content.Add(_list);
    }

    private ulong[] InSight => [.. _list.Shown.Keys.Order()];

    [Fact]
    public void Only_rows_in_sight_exist_wherever_the_list_is()
    {
        _list.Show(Enumerable.Range(0, 1000).Select(key => (ulong)key));
        // Head 50, a thousand rows of 100 and foot 20.
        Assert.Equal(100_070, _list.Object.Size.Y);
        Assert.Equal([0ul, 1, 2, 3, 4, 5], InSight);

        // Place 0 is the bottom of the list and 1 the top, so the first case shows the highest
        // keys.
        foreach (var (place, first, last) in new[] { (0f, 994ul, 999ul), (0.5f, 496ul, 503ul), (1f, 0ul, 5ul) })
        {
            _list.View.NormalizedPosition = new Vector2(1, place);
            _drawing.Stage.Step();
            Assert.Equal((first, last), (InSight[0], InSight[^1]));
            // Rows lie below the top edge, in the middle of their step: key 3 is at -(50 + 3 x 100
            // + 50) = -400.
            Assert.All(_list.Shown, row => Assert.Equal((true, $"{row.Key}", -100 - (100 * (float)row.Key)), (row.Value.IsActive, row.Value.Name, row.Value.LocalPosition.Y)));
        }

        // At most eight rows are seen at once; rows left behind while scrolling must not pile up.
        Assert.InRange(_list.Object.Children.Count, 6, 16);

        _list.Reveal(700);
        _drawing.Stage.Step();
        Assert.Contains(700ul, InSight);
    }

    [Fact]
    public void Rows_glide_up_when_one_leaves()
    {
        _list.Show([7, 8, 9]);
        var last = _list.Shown[9];
        _list.Show([7, 9]);
        Assert.Equal([7ul, 9], InSight);
        // Key 9 moves from third place to second but keeps its row, which still stands at the old
        // height of -300 and glides to -200 over the next steps.
        Assert.Equal(-300, last.LocalPosition.Y);
        for (var i = 0; i < 20; i++)
        {
            _drawing.Stage.Step();
        }

        Assert.Equal((last, -200), (_list.Shown[9], last.LocalPosition.Y));
    }

    public void Dispose() => _drawing.Dispose();
}
