/*
 * Runs a small slot machine. Show registers this assembly's behaviours and puts the "Demo"
 * template on a new canvas; OnStart ties the button to Turn and starts the looping music. Turn
 * runs as a routine, one pass of its loop per frame, and leaves the result in _shown, from which
 * the win is reckoned and added to _coins.
 */
using Velmora.Engine;

namespace Velmora.Desktop;

/// <summary>A machine to play with until the game itself starts here: three reels that spin and sound.</summary>
public sealed class DemoScreen : Behaviour
{
    private static readonly string[] Symbols = ["coin", "coin_pack", "shield", "attack", "loot", "spin"];

    private readonly int[] _shown = new int[3];
    private readonly Random _chance = new();
    private long _coins;

    public Button Spin { get; set; } = null!;

    public Picture[] Reels { get; set; } = [];

    public Text Coins { get; set; } = null!;

    public Puppet Host { get; set; } = null!;

    public Particles[] Confetti { get; set; } = [];

    public static void Show(Stage stage)
    {
        BehaviourTypes.AddFrom(typeof(DemoScreen).Assembly);
        var canvas = new SceneObject(stage, "Canvas");
        canvas.Add<Canvas>();
        stage.Assets.Template("Demo")?.Instantiate(canvas);
    }

    protected override void OnStart()
    {
        Spin.AddListener(() => StartRoutine(Turn()));
        var music = Stage.Sound.NewSource();
        music.Clip = Stage.Sound.Clip("slot_soundtrack");
        music.Loop = true;
        music.Volume = 0.6f;
        music.Play();
    }

    private IEnumerator<Wait> Turn()
    {
        // Locked until the routine's last step, so that the button can't start a second Turn that
        // writes to the same _shown.
        Spin.Interactable = false;
        Stage.Sound.PlayOnce("spin_slot_start_sfx");
        Tween.PunchScale(Spin.Object, -0.12f, 0.25f, 2);
        for (var frame = 0; frame < 90; frame++)
        {
            for (var reel = 0; reel < Reels.Length; reel++)
            {
                // The reels stop one after another, at frames 40, 62 and 84, within the 90 of the
                // loop. Three is the limit: a fourth would stop at 106, and _shown has no slot for
                // it.
                var end = 40 + (reel * 22);
                if (frame < end && frame % 3 == 0)
                {
                    _shown[reel] = (_shown[reel] + 1) % Symbols.Length;
                    Reels[reel].Sprite = Stage.Assets.Sprite($"slot/symbol_{Symbols[_shown[reel]]}_blur");
                }
                else if (frame == end)
                {
                    // Drawn afresh: the blurred symbols before it have no bearing on the result.
                    _shown[reel] = _chance.Next(Symbols.Length);
                    Reels[reel].Sprite = Stage.Assets.Sprite($"slot/symbol_{Symbols[_shown[reel]]}");
                    Stage.Sound.PlayOnce($"SlotSpin_{reel + 1}");
                    Tween.PunchPosition(Reels[reel].Object, new(0, -24), 0.3f, 6, 0.5f);
                }
            }

            yield return Wait.NextFrame;
        }

        var isTriple = _shown.Distinct().Count() == 1;
        var before = _coins;
        // Indices below 2 are coin and coin_pack, so coin, coin_pack, shield pays 1,000 * (1 + 2)
        // = 3,000.
        _coins += isTriple ? 100_000 : 1_000 * (1 + _shown.Count(s => s < 2));
        // _coins holds the new sum already; only the number shown climbs to it.
        Tween.Number(Object, before, _coins, 0.6f, coins => Coins.Value = coins.ToString("N0", System.Globalization.CultureInfo.InvariantCulture));
        Stage.Sound.PlayOnce("sfx_coins_fall");
        if (isTriple)
        {
            Stage.Sound.PlayOnce("applause_sfx");
            Array.ForEach(Confetti, c => c.Play());
        }

        Host.Play(isTriple ? "reward_getting" : "thumbs_up", loop: false);
        Host.Then("idle");
        Spin.Interactable = true;
    }
}
