/*
 * Posts the player's id, advertising id, server time and language as JSON when the task enters
 * inProgress, and copies the flag in the answer to the user's isRichTraffic. Check awaits the
 * reply while the game goes on, and Read evaluates it. A failed request or malformed JSON is only
 * logged, so the advert elements are enabled and the task ends in those cases too.
 */
using System.Globalization;
using System.Text.Json;

namespace Velmora.Game;

/// <summary>Asks whether the player came by the more valuable adverts, then lets the advert buttons appear.</summary>
public sealed class CheckPlayerSegmentTask : AppTaskBase
{
    protected override void ChangeState(State value)
    {
        base.ChangeState(value);
        if (value == State.inProgress)
        {
            Check();
        }
    }

    private static void Read(WebRequest answer)
    {
        if (!answer.Succeeded)
        {
            Log.Error($"Bo verification faild: {answer.Error}");
            return;
        }

        try
        {
            // An empty body, a JSON null or a missing local user leaves isRichTraffic untouched;
            // only a parsed answer overwrites it.
            if (answer.Text.Length > 0
                && JsonSerializer.Deserialize<SegmentAPiCheckResponse>(answer.Text) is { } segment
                && core.localStorage?.user is { } user)
            {
                user.isRichTraffic = segment.inuse;
            }
        }
        catch (JsonException failure)
        {
            Log.Exception(failure, "The player's segment stays as it was");
        }
    }

    private async void Check()
    {
        var account = GameManager.account;
        // Without an account the id goes out as "0" and the timestamp as 0.
        var body = JsonSerializer.Serialize(new TembricApiRequest
        {
            user_id = (account?.dbid ?? 0).ToString(CultureInfo.InvariantCulture),
            gaid = core.ADSController.advertisingID,
            timestamp = (int)(account?.getServerTime() ?? 0),
            language = core.Stage.Device.Facts.Language,
        });
        Read(await core.Stage.Web.PostJson(core.gs.tembricADSSegmentURL, body).Completion);

        // The phase may have closed while the answer was on its way.
        if (state == State.inProgress)
        {
            // Set whatever the answer was: a failed request must not keep the advert elements
            // away.
            core.ADSController.canShowAdsElements = true;
            if (!core.ADSController.placementsManager.CheckAdsRewardAfterReconnect())
            {
                core.ADSController.UpdateADSData();
            }

            state = State.ended;
        }
    }

    /// <summary>The service reads the keys in this order.</summary>
    private sealed record TembricApiRequest
    {
        public string app_id { get; } = "Zorquil";

        public required string user_id { get; init; }

        public string idfa { get; } = "";

        public string idfv { get; } = "";

        public required string gaid { get; init; }

        public string udid { get; } = "";

        public string iuid { get; } = "";

        public string fbid { get; } = "";

        /// <summary>1 is Android.</summary>
        public int platform { get; } = 1;

        public required int timestamp { get; init; }

        public string macaddress { get; } = "";

        public required string language { get; init; }
    }

    /// <summary>
    /// The name must match the JSON key exactly, since the default options compare
    /// case-sensitively; if the key is missing, the value is false.
    /// </summary>
    private sealed record SegmentAPiCheckResponse(bool inuse);
}
