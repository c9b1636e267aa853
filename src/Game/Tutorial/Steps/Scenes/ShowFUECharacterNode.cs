using System.Globalization;
using System.Numerics;

namespace Velmora.Game;

/// <summary>Lets somebody of the crew say a line.</summary>
public sealed class ShowFUECharacterNode : ActionNode
{
    /// <summary>Who, and how he stands: a place in the table FUECharacters.</summary>
    public int ID { get; set; }

    public Vector2 LocalPosition { get; set; }

    /// <summary>A key of the sheet FUE.</summary>
    public string MessageText { get; set; } = "";

    /// <summary>The text is no key but the line itself.</summary>
    public bool WithoutLocalizationKey { get; set; }

    public SpecialFUEMessageType SpecialMessageType { get; set; }

    /// <summary>When the answer to the raid was lost, the server pays the same by itself.</summary>
    private static long Loot => Settings.RaidRewardAmount > 0 ? Settings.RaidRewardAmount : Settings.raidFUECoinsValue;

    protected override void Start()
    {
        Elements.AddFUECharacter(ID, LocalPosition, MessageText, WithoutLocalizationKey, SpecialMessageType switch
        {
            SpecialFUEMessageType.Nothing => [],
            SpecialFUEMessageType.RaidCoins => [Loot.ToString("n0", CultureInfo.CurrentCulture)],
            SpecialFUEMessageType.AttackPlayerName => [Windows.Stage.Texts.Player(Account.lastSpinResult.enemy?.user_info.name ?? "")],
            _ => [""],
        });
        Finish();
    }
}
