using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>Celebrates a big win in the middle of the screen, and steps aside when the player wants to go on.</summary>
public sealed class BigWinLabel : Behaviour
{
    private const float LeaveSeconds = 0.25f;

    /// <summary>While the machine spins by itself, the reels must stay in sight.</summary>
    private static readonly Vector2 AsidePlace = new(0, 440);

    private const float AsideScale = 0.62f;

    [FromTemplate] public Text amount { get; set; } = null!;

    [FromTemplate] public Text title { get; set; } = null!;

    /// <summary>Added for the greatest wins.</summary>
    [FromTemplate] public SceneObject mega { get; set; } = null!;

    [FromTemplate] public SceneObject dim { get; set; } = null!;

    /// <summary>All but the dimmed ground.</summary>
    [FromTemplate] public SceneObject stage { get; set; } = null!;

    /// <summary>The sum has not been reached.</summary>
    public bool IsCounting { get; private set; }

    public void Show(long coins, bool isMega, bool isAside)
    {
        title.Value = Stage.Texts.Get(isMega ? "SlotMashineWindow.MegaWin" : "SlotMashineWindow.BigWin");
        mega.SetActive(isMega);
        if (isAside)
        {
            dim.SetActive(false);
            (stage.LocalPosition, stage.LocalScale) = (AsidePlace, new Vector2(AsideScale));
        }

        var seconds = isMega ? 1.6f : 1.2f;
        IsCounting = true;
        Tween.Number(Object, 0, coins, seconds, value => amount.Value = value.ToString("n0", CultureInfo.CurrentCulture)).Ease(Ease.OutCubic)
            .OnComplete(() =>
            {
                IsCounting = false;
                Tween.PunchScale(amount.Object, 0.18f, 0.4f, 8);
            });
        After(seconds + 1.1, Leave);
    }

    public void Leave()
    {
        Tween.Fade(Object, 0, LeaveSeconds);
        After(LeaveSeconds, Object.Destroy);
    }
}
