using System.Numerics;
using SkiaSharp;

namespace Velmora.Game;

/// <summary>A bag in the village that is robbed. Enabled, it can be tapped.</summary>
public sealed class RaidInteract : Behaviour, IChoice
{
    private RaidView _view = null!;
    private UICoinText? text;

    /// <summary>What takes the taps; it keeps still while the bag hops.</summary>
    [FromTemplate] public SceneObject Area { get; set; } = null!;

    [FromTemplate] public Picture rootImage { get; set; } = null!;

    /// <summary>Opened, with coins.</summary>
    [FromTemplate] public Sprite full { get; set; } = null!;

    /// <summary>Opened, and nothing in it.</summary>
    [FromTemplate] public Sprite noCoins { get; set; } = null!;

    [FromTemplate] public RaidBagAnimations Animations { get; set; } = null!;

    /// <summary>Dealt out when all bags have fallen; the server counts the bags by it.</summary>
    public int id { get; set; }

    public long coinsAmount { get; private set; }

    /// <summary>The player's choice.</summary>
    public bool IsTakedReward { get; set; }

    /// <summary>Quorvin has taken it out of play.</summary>
    public bool IsHiddenByHelper { get; set; }

    public bool IsOpen { get; private set; }

    public bool IsOffered => _view.IsChoosing;

    public void Init(RaidView view)
    {
        _view = view;
        Enabled = false;
    }

    public void OnPointerClick(PointerEvent pointer) => ClickAction();

    public void ClickAction() => _view.Choose(this);

    public void SetCoins(long coins) => coinsAmount = coins;

    /// <summary>Called by the animation: it has hit the ground.</summary>
    public void Land()
    {
        Stage.System<Effects>().Play("effects/dust", Object, new Vector2(0, 12));
        AudioController.Instance?.PlayOneShot($"bags_fall_{Random.Shared.Next(1, 4)}_sfx");
        _view.Shake(7);
    }

    /// <summary>Called by the animation: it bursts open.</summary>
    public void Burst()
    {
        rootImage.Sprite = full;
        Stage.System<Effects>().Play("effects/coins", Object, new Vector2(0, 190));
        _view.Shake(16);
    }

    /// <summary>Called by the animation: it is open, whatever was in it.</summary>
    public void Unfold() => rootImage.Sprite = coinsAmount > 0 ? full : noCoins;

    /// <param name="isShowReward">The end has come, and all bags show what they held; else it is the player's choice.</param>
    public void SetBag(bool isFull, bool isShowReward)
    {
        if (IsHiddenByHelper || IsOpen)
        {
            return;
        }

        IsOpen = true;
        Enabled = false;
        if (!isFull)
        {
            Animations.ShowEmptyAnimation();
            return;
        }

        if (isShowReward)
        {
            Animations.ShowRevealAnimation();
        }
        else
        {
            Animations.ShowOpenAnimation();
            After(0.7, () => AudioController.Instance?.PlayOneShot("coins_raid_sfx"));
        }

        StartRoutine(SetRewardTextRoutine(isOpenedReward: !isShowReward));
    }

    public void PlayBagHideAnimation()
    {
        IsHiddenByHelper = true;
        Animations.ShowHideAnimation();
        AudioController.Instance?.PlayOneShot("bag_disappears_sfx");
        After(1.5, () => Object.SetActive(false));
    }

    /// <summary>Steps back while another is being opened.</summary>
    public void Dim(bool isDim) => Tween.Color(rootImage, isDim ? new SKColor(0xB8, 0xA8, 0xDC) : SKColors.White, 0.2f);

    public void HideTexts()
    {
        text?.Hide();
        text = null;
    }

    private IEnumerator<Wait> SetRewardTextRoutine(bool isOpenedReward)
    {
        yield return Wait.Seconds(isOpenedReward ? 1 : 0.1);
        var place = Object.WorldPosition;
        var shown = IsTakedReward ? coinsAmount / MultipliedText.Bet : coinsAmount;
        text = _view.CoinTexts?.ShowCoins(place + new Vector2(-2.5f, IsTakedReward ? 2.4f : 1.6f), MultipliedText.Format(shown));
        if (IsTakedReward && StolenRewardText.Create(_view.Window, coinsAmount) is { } stolen)
        {
            stolen.Object.AnchoredPosition = _view.ToWindow(place) + new Vector2(0, 135);
            yield return Wait.Seconds(2);
            HideTexts();
            StartRoutine(stolen.MoveToCenter(_view.Window));
        }
    }
}
