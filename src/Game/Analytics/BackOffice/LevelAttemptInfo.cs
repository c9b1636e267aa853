/*
 * Gathers the facts of one level attempt and turns them into event parameters in ToCustomParams.
 * Properties that start at Unset are left out until they are given a value; the other numbers
 * start at 0 and are sent even if nobody touched them. Arrays become numbered parameters, one for
 * each element that is set.
 */
namespace Velmora.Game;

/// <summary>One attempt at a level. Numbers that are not set are not sent.</summary>
public sealed class LevelAttemptInfo
{
    /// <summary>
    /// Marks a number as missing, so that 0 and -1 remain values that can be sent.
    /// ProductMovementInfo writes the same int.MinValue out and passes it to PutSet, so the two
    /// must stay equal.
    /// </summary>
    private const int Unset = int.MinValue;
    private const long FirstSentDate = 259200;

    public long BundleVersion { get; set; }

    public string? ABGroup { get; set; }

    public bool IsTutorial { get; set; }

    public int TypeId { get; set; }

    public int LevelId { get; set; }

    /// <summary>
    /// These start at 0 and not at Unset, so Goal1 to Goal4 are sent for every attempt. The array's
    /// length decides how many parameters there are.
    /// </summary>
    public int[] Goals { get; } = new int[4];

    public int[] TilesRec { get; } = new int[4];

    public int StepsLim { get; set; }

    public bool Completed { get; set; }

    public int AddSteps { get; set; }

    public int BoostsOnLvl { get; set; }

    public int BoostsBeforeLvl { get; set; }

    public int UnusedSteps { get; set; }

    public int GoldValue { get; set; }

    public int CoinsSpent { get; set; }

    public bool NewDepositor { get; set; }

    public double Gross { get; set; }

    public int CompletedType { get; set; }

    public int LevelVer { get; set; } = Unset;

    public DateTime LevelVerDate { get; set; } = DateTime.UnixEpoch;

    public int Crown { get; set; } = Unset;

    public int IsDepositorClient { get; set; } = Unset;

    /// <summary>
    /// Each place is judged by itself: if only the second is set to 3, only BeforeLvlBooster2 is
    /// sent.
    /// </summary>
    public int[] BeforeLvlBoosters { get; } = [Unset, Unset, Unset, Unset, Unset];

    public int[] OnLvlBoosters { get; } = [Unset, Unset, Unset, Unset, Unset];

    public int[] EventsAvailable { get; } = [Unset, Unset, Unset, Unset, Unset];

    public CustomParams ToCustomParams()
    {
        var sent = new CustomParams();
        sent.PutLong("BundleVer", BundleVersion);
        sent.PutString("ABGroup", ABGroup);
        sent.PutBool("IsTutorial", IsTutorial);
        sent.PutInt("TypeId", TypeId);
        sent.PutInt("LevelId", LevelId);
        PutAll(sent, "Goal", Goals);
        PutAll(sent, "TilesRec", TilesRec);
        sent.PutInt("StepsLim", StepsLim);
        sent.PutBool("Completed", Completed);
        sent.PutInt("AddSteps", AddSteps);
        sent.PutInt("BoostsOnLvl", BoostsOnLvl);
        sent.PutInt("BoostsBeforeLvl", BoostsBeforeLvl);
        sent.PutInt("UnusedSteps", UnusedSteps);
        sent.PutInt("GoldValue", GoldValue);
        sent.PutInt("CoinsSpent", CoinsSpent);
        sent.PutBool("NewDepositor", NewDepositor);
        sent.PutDouble("Gross", Gross);
        sent.PutInt("CompletedType", CompletedType);
        PutSet(sent, "LevelVer", LevelVer);
        // Sent as whole seconds since the Unix epoch, with fractions cut off. The default date
        // gives 0 and is left out; the comparison is strict, so 259200 is left out as well and
        // 259201 is sent. The subtraction ignores the date's Kind, so the date has to be in UTC.
        if ((long)(LevelVerDate - DateTime.UnixEpoch).TotalSeconds is > FirstSentDate and var date)
        {
            sent.PutLong("LevelVerDate", date);
        }

        PutSet(sent, "Crown", Crown);
        // Not a plain PutSet, because the number is narrowed to a truth value: 1 is sent as 1 and
        // any other set number as 0.
        if (IsDepositorClient != Unset)
        {
            sent.PutBool("IsDepositorClient", IsDepositorClient == 1);
        }

        PutAll(sent, "BeforeLvlBooster", BeforeLvlBoosters);
        PutAll(sent, "OnLvlBooster", OnLvlBoosters);
        PutAll(sent, "EventAvailable", EventsAvailable);
        return sent;
    }

    /// <summary>Puts a number that may never have been set.</summary>
    internal static void PutSet(CustomParams sent, string key, int value)
    {
        if (value != Unset)
        {
            sent.PutInt(key, value);
        }
    }

    private static void PutAll(CustomParams sent, string key, int[] values)
    {
        for (var i = 0; i < values.Length; i++)
        {
            // Names count from 1. Without the inner brackets, i and 1 would be appended as text,
            // and the first goal would be "Goal01".
            PutSet(sent, key + (i + 1), values[i]);
        }
    }
}
