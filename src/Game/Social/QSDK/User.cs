using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json.Serialization;

namespace Velmora.Game.QSDK;

/// <summary>A player as the web service keeps him. Names and their order are the service's, and those of the copy on this device.</summary>
public sealed class User
{
    /// <summary>Stands for a number that is not told.</summary>
    public const int NotSet = int.MinValue;

    private const long Day = 86_400_000;

    /// <summary>The game's player, in decimal.</summary>
    public string id { get; set; } = "";

    public string name { get; set; } = "";

    public string aid { get; set; } = "";

    public int level { get; set; }

    public int coins { get; set; }

    /// <summary>Platform.</summary>
    public string pl { get; set; } = "";

    /// <summary>Who brought this player into the game.</summary>
    public string referrer_id { get; set; } = "";

    public int ref_score { get; set; }

    /// <summary>What the referrer has taken of the score.</summary>
    public int taken_score { get; set; }

    /// <summary>Game version.</summary>
    public int gv { get; set; }

    public string fb { get; set; } = "";

    public string gp { get; set; } = "";

    public string gc { get; set; } = "";

    public string fcm { get; set; } = "";

    /// <summary>Milliseconds, as is the next.</summary>
    public long createdAt { get; set; }

    public long updatedAt { get; set; }

    /// <summary>In his first day, and brought by nobody yet.</summary>
    [JsonIgnore]
    public bool IsNew
    {
        get
        {
            var (isYoung, isAlone) = (updatedAt - createdAt < Day, string.IsNullOrEmpty(referrer_id));
            Log.Error($"IS NEW: {updatedAt} {createdAt} {isYoung} {isAlone}");
            return isYoung && isAlone;
        }
    }

    /// <summary>One that tells nothing yet.</summary>
    public static User CreateDTO() => new() { level = NotSet, coins = NotSet, gv = NotSet, ref_score = NotSet };

    /// <summary>What the service is told: only what is set, in the order that it expects.</summary>
    public string ToJson()
    {
        var text = new StringBuilder("{");
        Add(nameof(name), name);
        Add(nameof(aid), aid);
        AddNumber(nameof(level), level);
        AddNumber(nameof(coins), coins);
        Add(nameof(pl), pl);
        AddNumber(nameof(ref_score), ref_score);
        AddNumber(nameof(gv), gv);
        Add(nameof(fb), fb);
        Add(nameof(gp), gp);
        Add(nameof(gc), gc);
        Add(nameof(fcm), fcm);
        return text.Append('}').ToString();

        void Add(string field, string? value)
        {
            if (!string.IsNullOrEmpty(value))
            {
                AddField(field, $"\"{JavaScriptEncoder.UnsafeRelaxedJsonEscaping.Encode(value)}\"");
            }
        }

        void AddNumber(string field, int value)
        {
            if (value != NotSet)
            {
                AddField(field, value.ToString(System.Globalization.CultureInfo.InvariantCulture));
            }
        }

        void AddField(string field, string value) => text.Append(text.Length > 1 ? "," : "").Append('"').Append(field).Append("\":").Append(value);
    }
}
