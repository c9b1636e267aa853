using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Velmora.Services;

/// <summary>The forms that the players' data has had. A new one gets a number here, and a step from the one before.</summary>
public sealed class PlayerStates : IPlayerStates
{
    private static readonly JsonSerializerOptions Strict = new() { RespectNullableAnnotations = true };

    /// <summary>Each turns the form of its place, counted from 1, into the next.</summary>
    private static readonly Action<JsonObject>[] Steps = [GiveFeaturesTheirParts];

    /// <summary>What each feature took over from the first form, and how it calls that now.</summary>
    private static readonly Dictionary<string, string> FirstParts = new()
    {
        ["Adverts"] = "Adverts=Seen",
        ["Analytics"] = "AppsFlyerEvents=AppsFlyer FacebookEvents=Facebook Dev2DevEvents=Dev2Dev",
        ["Daily"] = "Day DailyBonusDay=BonusDay PaidPicks CalendarProgress CalendarWeek CalendarDay",
        ["Events"] = "Bits MarkEvents SpentEvents=Spent",
        ["Friends"] = "Friends=List FormerFriends=Former Answers Referrer",
        ["FuelBar"] = "Bar=Current LastBarEvent=LastEvent BarEndAt=EndAt RegularBar=Regular EventBars",
        ["Gifts"] = "SupportGifts=Support PushGifts=Push HasEndOfSpinsGift=HasEndOfSpins UpdateGiftDay=UpdateDay QxReward=Upgrade IsUpgraded MissingResourcesTime",
        ["Helpers"] = "HelperStatus=Status Helper=Current HelperStart=Start HelperEnd=End Foods",
        ["Inbox"] = "Inbox=Entries NextEventId=NextId",
        ["IslandBonus"] = "IslandWins=Wins",
        ["Links"] = "UsedLinks=Used FollowTime PhotoTime",
        ["Machine"] = "Waits SpinCounter",
        ["Map"] = "Worlds ViewWorld ViewLocation",
        ["Offers"] = "FirstOfferStart=FirstStart FirstOfferBought=FirstBought RegularOfferBought=RegularBought RegularOfferPriority=RegularPriority",
        ["Profile"] = "Name Icon Language OfflineNotices Registered Launches",
        ["Quests"] = "Quests=Today IsQuestBarClaimed=IsBarClaimed",
        ["Statues"] = "Packs StatuesToSend=ToSend StatuesToSendTime=ToSendTime HasTutorialStatue",
        ["Store"] = "Deposits LastPurchase LastCoupon",
        ["Strikes"] = "Strike=Open Raided NextRaidTarget IsRaidTargetUsed Hits",
        ["Tournament"] = "TournamentId=Id TournamentType=Type CurrentTournamentId=CurrentId CurrentTournamentType=CurrentType Symbols TournamentBoxes=Boxes TournamentPlace=Place TournamentPace=Pace",
        ["Tutorial"] = "TutorialMask=Mask TutorialId=Id TutorialStage=Stage TutorialCheckpoint=Checkpoint Wishes TutorialSpins=Spins HasForcedAttack Balance",
        ["Village"] = "World Location Buildings LocationRewardAt=RewardAt ArrivedAt IsLocationDone=IsDone",
        ["Visits"] = "NextVisit=Next Shields",
    };

    public int Form => Steps.Length + 1;

    public string Carry(string state, int form)
    {
        if (form < Form)
        {
            var data = JsonNode.Parse(state)?.AsObject() ?? throw new JsonException("The state is empty.");
            Array.ForEach(Steps[(form - 1)..], step => step(data));
            state = data.ToJsonString();
        }

        Read(state);
        return state;
    }

    /// <summary>Anything that is null where the rules take something for granted would stop the player at every login.</summary>
    internal static PlayerData Read(string state)
    {
        RefuseHoles(state);
        return JsonSerializer.Deserialize<PlayerData>(state, Strict) is { DbId: > 0 } data ? data : throw new JsonException("It holds no player.");
    }

    /// <summary>The serializer checks properties, but not what is in lists.</summary>
    private static void RefuseHoles(string state)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(state));
        var last = JsonTokenType.None;
        while (reader.Read())
        {
            if (reader.TokenType == JsonTokenType.Null && last != JsonTokenType.PropertyName)
            {
                throw new JsonException($"There is nothing at {reader.TokenStartIndex}.");
            }

            last = reader.TokenType;
        }
    }

    private static void GiveFeaturesTheirParts(JsonObject data)
    {
        // It followed from the player's number before.
        data["Chance"] = Chance.Begin(0);
        foreach (var (feature, values) in FirstParts)
        {
            var part = new JsonObject();
            foreach (var names in values.Split(' ').Select(value => value.Split('=')))
            {
                if (data.Remove(names[0], out var value))
                {
                    part[names[^1]] = value;
                }
            }

            data[feature] = part;
        }

        // Which event a bonus belonged to was not known, so the one that offers it now is taken for it.
        var islands = data["IslandBonus"]!["Wins"]?.AsArray().Select(island => (int)island!) ?? [];
        data["IslandBonus"]!["Wins"] = new JsonObject(islands.Select(island => KeyValuePair.Create<string, JsonNode?>(
            $"{island}", new JsonObject { ["Event"] = (int?)data["Events"]?["MarkEvents"]?[$"island_{island}"] ?? 0 })));

        // A result kept the player out of the next race then.
        var race = data["Tournament"]!.AsObject();
        race["Results"] = (int?)race["Id"] is null or 0 || (int?)race["Id"] == (int?)race["CurrentId"] ? new JsonArray() : new JsonArray(race.DeepClone());
        if (race["Results"]!.AsArray().Count > 0)
        {
            (race["Symbols"], race["Boxes"]) = (0, 0);
        }
    }
}
