/*
 * Lets bots raid or attack the player, during play and for time away, and applies what a strike
 * does to him. CountVisit and ReceiveAbsentVisits decide when, ReceiveVisit picks raid or attack,
 * and Suffer and SufferRaid change the balances before Report tells the client and the inbox.
 */
using Velmora.GameData;

namespace Velmora.Services;

internal sealed partial class Player
{
    /// <summary>Bots come by from time to time, but never between a strike and its end, nor to a beginner.</summary>
    private void CountVisit()
    {
        if ((long)_data.SpinCounter < _data.NextVisit)
        {
            return;
        }

        // Set before the conditions, so a visit that cannot happen now is skipped, not postponed.
        // A setting of 20 gives 10 to 29 spins.
        _data.NextVisit = (long)_data.SpinCounter + (StartValues.SpinsBetweenVisits / 2) + Roll(StartValues.SpinsBetweenVisits);
        if (_data.Strike is null && IsBaseTutorialDone && _data.Level > 0)
        {
            ReceiveVisit();
        }
    }

    private void ReceiveAbsentVisits()
    {
        // One visit per full four hours: 9 hours give 2, and 12 or more give 3. LastSeen must not
        // have been renewed yet.
        var visits = Math.Min(3, (Now - _data.LastSeen) / (4 * 3600));
        for (var i = 0; i < visits && IsBaseTutorialDone && _data.Level > 0; i++)
        {
            ReceiveVisit();
        }
    }

    private void ReceiveVisit()
    {
        var visitor = RandomBot();
        // With 5000 coins and coins_big at 200 this is 400, the lower of 500 and 400. Below 10
        // coins it is 0, and an attack is tried instead.
        var loot = Math.Min((long)_data.Coins / 10, LevelRow.coins_big * 2L);
        if (Roll(100) < 25 && loot > 0)
        {
            SufferRaid(visitor, loot);
            return;
        }

        var built = Enumerable.Range(0, BuildingsWord.Count).Where(id => BuildingsWord.Level(_data.Buildings, id) > 0).ToArray();
        if (built.Length > 0)
        {
            Suffer(visitor, built[Roll(built.Length)]);
        }
    }

    /// <summary>Nothing befalls a beginner, whoever strikes: his tutorials count on his buildings and coins.</summary>
    private StrikeResult Suffer(Neighbour visitor, int building)
    {
        if (!IsBaseTutorialDone)
        {
            return StrikeResult.Shield;
        }

        // Checked before the shields, so this helper spares them.
        if (IsHelping(HelperIDs.DRAVIK))
        {
            Call("onDravikAction");
            Report(EEventType.attack_failed, visitor, 0);
            return StrikeResult.Dravik;
        }

        if (_data.Shields > 0)
        {
            _data.Shields--;
            Push("shields");
            Report(EEventType.attack_failed, visitor, 0);
            return StrikeResult.Shield;
        }

        var before = BuildingsWord.Level(_data.Buildings, building);
        _data.Buildings = BuildingsWord.Strike(_data.Buildings, building);
        Push("buildings");
        // A star is lost only if the strike lowered the level.
        if (BuildingsWord.Level(_data.Buildings, building) < before)
        {
            AddStars(-1, EFrom.building_down);
        }

        Report(EEventType.attack, visitor, 0);
        return StrikeResult.Hit;
    }

    private void SufferRaid(Neighbour visitor, long coins)
    {
        // Limits the loss to what he owns now. Shields and the helper are not asked here; they
        // stop only attacks.
        coins = Math.Min(coins, (long)_data.Coins);
        if (!IsBaseTutorialDone || coins == 0)
        {
            return;
        }

        AddCoins(-coins, EFrom.raidme);
        Report(EEventType.loot, visitor, coins);
    }

    /// <summary>The toast comes after the balances: it takes the notice of the loss from their queue.</summary>
    private void Report(EEventType type, Neighbour visitor, long coins)
    {
        Call("isMeAchtung", (int)type, visitor.ToUserInfo(), coins);
        AddInbox(type, visitor.DbId, coins);
        Changed();
    }
}
