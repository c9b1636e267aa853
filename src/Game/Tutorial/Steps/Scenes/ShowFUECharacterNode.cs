using System.Numerics;

namespace Velmora.Game;

/// <summary>Lets somebody of the crew say a line.</summary>
public sealed class ShowFUECharacterNode : ActionNode
{
    /// <summary>Who, and how he stands: a key of the table FUECharacters.</summary>
    public string ID { get; set; } = "Professor";

    public Vector2 LocalPosition { get; set; }

    /// <summary>A key of the sheet FUE.</summary>
    public string MessageText { get; set; } = "";

    public SpecialFUEMessageType SpecialMessageType { get; set; }

    protected override void Start()
    {
        Elements.AddFUECharacter(ID, LocalPosition, MessageText, SpecialMessageType switch
        {
            SpecialFUEMessageType.RaidCoins => Settings.RaidRewardAmount.ToString("n0", System.Globalization.CultureInfo.CurrentCulture),
            SpecialFUEMessageType.AttackPlayerName => Windows.Stage.Texts.Player(Account.lastSpinResult.enemy?.user_info.name ?? ""),
            _ => "",
        });
        Finish();
    }
}
