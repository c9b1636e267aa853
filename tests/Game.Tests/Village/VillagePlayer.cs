using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Somebody in the village of a driven game.</summary>
public sealed class VillagePlayer : IDisposable
{
    public VillagePlayer(ulong coins = 50_000_000, bool withNews = false)
    {
        Game = GameSessionTests.Open(withNews: withNews);
        Session = GameSessionTests.Session(Game);
        Game.WaitUntil(() => !Session.IsBlockInput, "the game free");
        Account.cheatsSetCoins(coins);
        Game.Step();
        Session.windowsManager!.OpenTabByType(WindowsManager.States.Village, ignorePopupOpened: true);
        Game.Seconds(1);
    }

    public GameDriver Game { get; }

    public GameManager Session { get; }

    public Account Account => GameManager.account!;

    public MyLocation Location => Session.windowsManager!.villageView!.Location!;

    public int Top => Account.GetCurrentBuildingsLevelCount();

    public MyBuilding Building(int id) => Location.myBuildings[id];

    /// <summary>Taps a building and sees its upgrade to the end.</summary>
    public void Upgrade(int id)
    {
        var level = Building(id).buildingLevel;
        Game.Tap($"Building{id}/Touch");
        Game.WaitUntil(() => Building(id).buildingLevel > level && !Session.IsUpgradeAnimation, $"building {id} raised");
    }

    /// <summary>Has the server build everything, but for the last level of the last building.</summary>
    public void BuildAlmostAll()
    {
        for (var id = 0; id < Location.myBuildings.Count; id++)
        {
            for (var level = 1; level <= (id == Location.myBuildings.Count - 1 ? Top - 1 : Top); level++)
            {
                Account.reqBuildingUp(id);
                Game.WaitUntil(() => Account.buildings[id].level == level, $"building {id} at {level}");
            }
        }

        Game.Seconds(5);
    }

    /// <summary>Builds the last stone and takes the reward; the question how to go on is open.</summary>
    public void FinishLocation()
    {
        BuildAlmostAll();
        Upgrade(4);
        Game.WaitFor("CompletePopup").Seconds(1).Tap("CompletePopup/Next").WaitFor("RewardPopup").Seconds(1);
        Game.Tap("Capsule").Tap("Complete").WaitFor("CompleteLocationPopup").Seconds(1);
    }

    public void Dispose() => Game.Dispose();
}
