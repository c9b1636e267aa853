/*
 * Shows the parts of a reward as a list that taps open and close. Toggle rebuilds the lines
 * through SetData and calls Show, or calls Hide when the list is open; OnUpdate closes it on a
 * release that no Toggle has marked. SetData has Add make a line for each part that is present,
 * and elements keeps the lines so that Clear can destroy them.
 */
namespace Velmora.Game;

/// <summary>Lists what a box holds, before it is won.</summary>
public class BoxRewardInfo : Behaviour
{
    [FromTemplate] private CanvasGroup group = null!;
    [FromTemplate] private SceneObject root = null!;
    private Animator? _animator;
    private UReward? _ureward;
    private bool _wasTapped;

    /// <summary>A line with a picture and an amount, and one for statues.</summary>
    private List<Template> templates = [];

    public List<BoxRewardElement> elements { get; } = [];

    public bool IsShown { get; private set; }

    /// <summary>For a tap on the box: opens the list, or closes it again. A tap anywhere else closes it too.</summary>
    public void Toggle(UReward? reward, bool isRoundedCoins)
    {
        // Keeps OnUpdate from closing the list on the release of this same tap; the mark lasts
        // until OnUpdate next sees a release.
        _wasTapped = true;
        if (IsShown)
        {
            Hide();
            return;
        }

        SetData(reward, isRoundedCoins);
        Show();
    }

    public void SetData(UReward? reward, bool isRoundedCoins)
    {
        // Done before the null test, so a null reward leaves an empty list and not the lines of
        // the previous one.
        Clear();
        if (reward is null)
        {
            Log.Error("UReward is null!!!!!!!!");
            return;
        }

        _ureward = reward;
        if (reward.chest_amount > 0)
        {
            Add(0, "chest").Init(reward.chestType, reward.chest_amount);
        }

        if (reward.coins != 0)
        {
            // The test looks at coins even when CoinsAmount is shown, and the cast to long drops
            // any fraction.
            Add(0, "coins").Init(RewardType.Coins, (long)(isRoundedCoins ? reward.CoinsAmount : reward.coins));
        }

        if (reward.spins > 0)
        {
            Add(0, "spins").Init(RewardType.Spins, reward.spins);
        }

        if (reward.potion_amount > 0)
        {
            Add(0, "helpers_food").Init(RewardType.Potions, reward.potion_type, reward.potion_amount);
        }

        if (reward.statue_amount > 0)
        {
            Add(1, "collections_card").Init(reward.statue_amount);
        }
    }

    public virtual void Show()
    {
        IsShown = true;
        group.Alpha = 1;
        _animator?.SetTrigger("openTrigger");
    }

    public virtual void Hide()
    {
        IsShown = false;
        // The lines go at once, without waiting for the closing animation.
        Clear();
        _animator?.SetTrigger("closeTrigger");
    }

    protected override void OnUpdate()
    {
        if (!Stage.Input.WentUp)
        {
            return;
        }

        if (IsShown && !_wasTapped)
        {
            Hide();
        }

        _wasTapped = false;
    }

    private BoxRewardElement Add(int template, string name)
    {
        var line = templates[template].Instantiate<BoxRewardElement>(root);
        line.Object.Name = name;
        elements.Add(line);
        return line;
    }

    private void Clear()
    {
        // Must come before elements is emptied, which drops the references needed to destroy the
        // lines.
        elements.ForEach(line => line.Object.Destroy());
        elements.Clear();
    }
}
