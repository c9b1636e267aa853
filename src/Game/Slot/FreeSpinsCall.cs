/*
 * Runs one endless routine that calls the player to free spins while the account has fewer spins
 * than its comboButton and rewards are allowed. OnEnabled makes a Caller for each button once and
 * starts the routine. On every turn Call sets the lights of all callers through Light, then lets
 * at most one lit button hop. IsLit in the Caller links the two steps: Light writes it, and the
 * turn goes by it.
 */
using System.Numerics;

namespace Velmora.Game;

/// <summary>When the player is out of spins, the buttons that lead to free ones light up and hop in turn.</summary>
public sealed class FreeSpinsCall : Behaviour
{
    private const float Pause = 0.9f;
    private const float HopSeconds = 0.6f;
    private const float HopHeight = 34;
    private const float FadeSeconds = 0.3f;

    private readonly List<Caller> _callers = [];

    [FromTemplate] private List<SceneObject> buttons = [];

    /// <summary>Made once for each button, below all of them.</summary>
    [FromTemplate] private Template light = null!;

    private static bool IsOutOfSpins => GameManager.account is { } account && account.spins < account.comboButton;

    private SlotsWindow Slots => Object.GetInParents<SlotsWindow>()!;

    protected override void OnEnabled()
    {
        if (_callers.Count == 0)
        {
            // First throws for a button without an IFreeSpins behaviour. Filling the list once
            // keeps the lights from being instantiated again at each enabling.
            _callers.AddRange(buttons.Select(button => new Caller(button, button.Behaviours.OfType<IFreeSpins>().First(), light.Instantiate(Object))));
        }

        StartRoutine(Call());
    }

    private static void Light(Caller caller, bool isOn)
    {
        if (caller.IsLit == isOn)
        {
            return;
        }

        caller.IsLit = isOn;
        caller.Light.WorldPosition = caller.Button.WorldPosition;
        Tween.Kill(caller.Light);
        // Needed for fading out too: the light stays active until OnComplete switches it off.
        caller.Light.SetActive(true);
        Tween.Fade(caller.Light, isOn ? 1 : 0, FadeSeconds).OnComplete(() => caller.Light.SetActive(isOn));
    }

    private IEnumerator<Wait> Call()
    {
        for (var turn = 0; ; turn++)
        {
            var isCalling = IsOutOfSpins && Slots.gameManager?.turns.MayReward() == true;
            foreach (var caller in _callers)
            {
                Light(caller, isCalling && caller.Source.HasFreeSpins);
            }

            if (_callers[turn % _callers.Count] is { IsLit: true } next)
            {
                Hop(next);
                yield return Wait.Seconds(Pause);
            }
            else
            {
                // An unlit button takes only its share of the pause: with three buttons 0.3
                // seconds, so a dark round lasts as long as one hop's turn.
                yield return Wait.Seconds(Pause / _callers.Count);
            }
        }
    }

    /// <summary>Once high, once low.</summary>
    private void Hop(Caller caller) => Tween.Value(Object, 0, 1, HopSeconds, t =>
    {
        // The high arc peaks at t = 0.325 with the full 34 units, the low one at t = 0.825 with
        // about 10. Both end at 0, so the button lands on its Place.
        var height = t < 0.65f ? MathF.Sin(t / 0.65f * MathF.PI) : 0.3f * MathF.Sin((t - 0.65f) / 0.35f * MathF.PI);
        caller.Button.AnchoredPosition = caller.Place + new Vector2(0, HopHeight * height);
    });

    private sealed record Caller(SceneObject Button, IFreeSpins Source, SceneObject Light)
    {
        /// <summary>
        /// Read when the record is made. Hops are measured from here, so they do not add up.
        /// </summary>
        public Vector2 Place { get; } = Button.AnchoredPosition;

        public bool IsLit { get; set; }
    }
}
