/*
 * Checks moving effects: a glint on a button, a picture that runs out with time, and where
 * particles stand and how large they are. Tests that need a session open the whole game through
 * GameSessionTests, while the others build a bare Stage and instantiate a single template on it.
 * On a bare stage the behaviour types must be registered before a template that names them is
 * instantiated.
 */
using System.Numerics;
using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Game.Tests;

public class EffectTests
{
    [Fact]
    public void The_button_of_an_offer_glints_now_and_then()
    {
        using var game = GameSessionTests.Open();
        GameSessionTests.Session(game).uiManager!.ShowSpecialOffer(GameManager.gameSettings!.GetCurrentOffer()!, autoOpen: false);
        game.WaitFor("Buy");
        var button = game.Find("Buy")!;
        // Being active is not enough: the glint must also have grown past half its size, so that
        // it can be seen.
        game.WaitUntil(() => button.Find("Glint") is { IsActive: true, LocalScale.X: > 0.5f }, "a glint", 6);
    }

    [Fact]
    public void The_time_until_the_next_try_runs_out_beside_its_figures()
    {
        BehaviourTypes.AddFrom(typeof(MaterialValueSetter).Assembly);
        using var stage = new Stage { ScreenSize = new Vector2(1080, 1920) };
        stage.Assets.Add(PackedContent.OpenBuiltin());
        var popup = stage.Assets.Template("CoreUIPrefabs/ConnectionLostPopup")!.Instantiate(new SceneObject(stage, "Canvas").Add<Canvas>().Object);
        // At 60 steps a second this is 2.5 seconds, after which the picture stands at half, give
        // or take 0.05.
        for (var step = 0; step < 150; step++)
        {
            stage.Step();
        }

        Assert.Equal(0.5f, popup.Find("Left")!.Get<Picture>()!.FillAmount, 0.05f);
    }

    /// <summary>Particles on their own object grow with a narrow window; those below another shrink into it.</summary>
    [Theory]
    [InlineData(1080, 1920, 1, 1)]
    [InlineData(1080, 2160, 1.25f, 0.75f)]
    [InlineData(1080, 2400, 1.35f, 0.65f)]
    public void Particles_fit_the_window(int width, int height, float grown, float shrunk)
    {
        using var stage = new Stage { ScreenSize = new Vector2(width, height) };
        BehaviourTypes.AddFrom(typeof(ParticlesScaler).Assembly);
        var one = Make("""<object name="One"><ParticlesScaler needScaleToParticleSize="true"/><Particles/></object>""");
        var several = Make("""<object name="Several"><ParticlesScaler/><Particles/><object name="Below"><Particles/></object></object>""");
        // Only one object changes in each case: the scaler's own when it is told to scale to the
        // particle size, otherwise the child, while the parent stays at 1. The two factors lie
        // equally far from 1, as with 1.25 and 0.75 at a height of 2160.
        Assert.Equal((grown, 1, shrunk), (one.LocalScale.X, several.LocalScale.X, several.Find("Below")!.LocalScale.X));

        SceneObject Make(string template) => Template.Parse("Test", template).Instantiate(stage.Root);
    }

    [Fact]
    public void Confetti_falls_behind_the_words_of_a_celebration()
    {
        using var game = GameSessionTests.Open();
        var session = GameSessionTests.Session(game);
        List<GameUIEnum> hidden = [];
        foreach (var popup in (GameUIEnum[])[GameUIEnum.CompletePopup, GameUIEnum.CompleteWorldPopup, GameUIEnum.CompleteLocationPopup, GameUIEnum.CompleteIslandEventRewardPopup, GameUIEnum.RaidBigRewardPopup])
        {
            SamplePopups.Open(session, popup);
            var drawn = game.WaitFor(popup.ToString()).Find(popup.ToString())!.GetAllInChildren<Visual>(includeInactive: false);
            // The last confetti counts, since later parts are drawn over earlier ones and a popup
            // may have several.
            var paper = drawn.FindLastIndex(part => part is Particles && part.Object.Get<ParticlesScaler>() is not null);
            Assert.True(paper >= 0, $"{popup} throws no confetti");
            // The first text must come after the last confetti. With confetti at 2 and 9 and the
            // first text at 5, the popup is listed as hidden. A popup without any text gives -1
            // and is listed too.
            if (drawn.FindIndex(part => part is Text) < paper)
            {
                hidden.Add(popup);
            }

            session.uiManager!.DestroyPopup(popup);
        }

        Assert.Empty(hidden);
    }
}
