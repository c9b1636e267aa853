/*
 * Describes one movement of goods and turns it into event parameters in ToCustomParams. Everything
 * but SecondaryLevelId is sent as it stands, so an untouched number goes out as 0 and an untouched
 * text as null.
 */
namespace Velmora.Game;

/// <summary>Goods that came to the player or went from him.</summary>
public sealed class ProductMovementInfo
{
    public string? ProductType { get; set; }

    public long ProductAmount { get; set; }

    public long ProductBalance { get; set; }

    public string? Action { get; set; }

    public string? TriggerId { get; set; }

    public string? TriggerSourceId { get; set; }

    public long UserCost { get; set; }

    public int LevelId { get; set; }

    public long BundleVersion { get; set; }

    public bool IsDepositorClient { get; set; }

    /// <summary>Not sent while it is not set.</summary>
    public int SecondaryLevelId { get; set; } = int.MinValue;

    /// <summary>
    /// Builds a new set on each call, so later changes to the properties do not reach a set already
    /// handed out.
    /// </summary>
    public CustomParams ToCustomParams()
    {
        var sent = new CustomParams();
        sent.PutString("ProductType", ProductType);
        sent.PutLong("ProductAmount", ProductAmount);
        sent.PutLong("ProductBalance", ProductBalance);
        sent.PutString("Action", Action);
        sent.PutString("TriggerId", TriggerId);
        sent.PutString("TriggerSourceId", TriggerSourceId);
        sent.PutLong("UserCost", UserCost);
        sent.PutInt("LevelId", LevelId);
        // The parameter's name is shorter than the property's, and the same as in
        // LevelAttemptInfo.
        sent.PutLong("BundleVer", BundleVersion);
        sent.PutBool("IsDepositorClient", IsDepositorClient);
        // Shares the rule for unset numbers with LevelAttemptInfo; int.MinValue leaves the
        // parameter out.
        LevelAttemptInfo.PutSet(sent, "SecondaryLevelId", SecondaryLevelId);
        return sent;
    }
}
