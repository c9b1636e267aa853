using Velmora.Engine;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Steps that no tutorial uses at present do what they say, too.</summary>
public sealed class StepKindTests
{
    [Theory]
    [InlineData("""
        { "is": "OpenWindow", "WindowState": "Village" }, { "is": "AddFrameToLocation", "BuildingIndex": 1 }, { "is": "HideFUEFrame" },
        { "is": "ShowPopup", "PopupType": "VillageShopPopup" }, { "is": "Pause", "Duration": 1 }, { "is": "ClosePopup", "PopupType": "VillageShopPopup" }, { "is": "Pause", "Duration": 1 },
        { "is": "SetShopBuildingForFree", "ShopItemID": 1 }, { "is": "Pause", "Duration": 1 }, { "is": "ClosePopup", "PopupType": "VillageShopPopup" }
        """)]
    [InlineData("""
        { "is": "HighlightHUDElement", "FUETag": "HUD_Menu", "NeedShow": true }, { "is": "AddPointerToHUD", "FUETag": "HUD_Menu" }, { "is": "WaitHUDClick", "FUETag": "HUD_Menu" },
        { "is": "HighlightHUDElement", "FUETag": "HUD_Menu" }, { "is": "AddPointerToWindow", "WindowType": "MenuWindow", "FUETag": "Menu_Friends" }, { "is": "WaitMenuFriendsClick", "FUETag": "Menu_Friends" },
        { "is": "HideFUEPointer" }, { "is": "EnableMenuButtonInteract" }, { "is": "OpenWindow", "WindowState": "Slot" }
        """)]
    [InlineData("""
        { "is": "ActivateFUEBlockInput", "NeedBlock": true }, { "is": "PauseSlot", "NeedToPauseSlot": true }, { "is": "DisableAutospin", "BlockAutospin": true }, { "is": "CheckExtraSpin", "NeedShow": true },
        { "is": "SetBalance", "balanceValue": 0 }, { "is": "CanClickComboButton", "canClick": true },
        { "is": "HighlightWindowElement", "WindowType": "SlotMachineWindow", "FUETag": "SlotWindow_ComboButton", "NeedShow": true }
        """)]
    [InlineData("""{ "is": "OpenWindow", "WindowType": "HelpersWindow" }, { "is": "Pause", "Duration": 1 }, { "is": "CloseWindow", "WindowType": "HelpersWindow" }""")]
    [InlineData("""
        { "is": "WaitWindowClick", "WindowType": "SlotMachineWindow", "FUETag": "SlotWindow_SpinButton" }, { "is": "Pause", "Duration": 0.4 },
        { "is": "PauseSlot", "NeedToPauseSlot": true }, { "is": "Pause", "Duration": 3 }, { "is": "PauseSlot" }, { "is": "WaitForSpin" }
        """)]
    [InlineData("""{ "is": "OpenWindow", "WindowState": "Collections" }, { "is": "ClosePuzzleWindow" }, { "is": "Pause", "Duration": 3 }""")]
    [InlineData("""{ "is": "MapCutscene" }, { "is": "SetCutsceneToIdle" }, { "is": "Pause", "Duration": 1 }, { "is": "HideCutscene" }, { "is": "OpenWindow", "WindowState": "Slot" }""")]
    public void Steps_come_to_their_end(string steps)
    {
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.ADS_BUTTON });
        Play(player, steps);
    }

    [Fact]
    public void The_piece_of_the_puzzle_can_be_pointed_at()
    {
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.ADS_BUTTON });
        player.RewriteAndStart(data => data["Village"]!["Buildings"] = 0x55555);
        player.Game.WaitForLogin().WaitFor("CompleteLocationPopup");
        Play(player, """
            { "is": "ClosePopup", "PopupType": "CompleteLocationPopup" }, { "is": "Pause", "Duration": 1 }, { "is": "OpenWindow", "WindowState": "Village" },
            { "is": "AddPuzzleToLocation" }, { "is": "AddPointerToLocationPuzzle" }, { "is": "LocationPuzzleInteract" }, { "is": "HideFUEPointer" }
            """);
    }

    [Fact]
    public void A_spin_brings_what_the_player_lacks_for_his_second_building()
    {
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.ADS_BUTTON });
        player.Account.cheatsSetCoins(1);
        player.Game.WaitUntil(() => player.Account.coins == 1, "poor");
        Play(player, """
            { "is": "SpecialSpinType", "specialTypeForSpin": "coin", "needToCalculateCostForSecondBuilding": true },
            { "is": "WaitWindowClick", "WindowType": "SlotMachineWindow", "FUETag": "SlotWindow_SpinButton" }, { "is": "WaitForSpin" }
            """);
        Assert.Equal((ulong)player.Account.buildings[2].price[1], player.Account.coins);
    }

    private static void Play(SlotPlayer player, string steps)
    {
        var missed = new List<string>();
        Log.Written += Note;
        FUEManager.Instance.PlayFUE(BundleAssets.Read<FUEObject>($$"""{ "ID": "ADSButton", "MaskComplete": "ADS_BUTTON", "action": [{{steps}}] }"""));
        Assert.True(FUEManager.Instance.IsPlaying() || steps.Contains("SetBalance", StringComparison.Ordinal));
        player.Game.FollowTutorial(seconds: 60);
        Log.Written -= Note;
        Assert.Empty(missed);

        // Whatever a tutorial holds ends with it.
        player.Game.WaitUntil(() => player.Session.windowsManager!.currentState != WindowsManager.States.Slot || player.IsFree, "the machine free");

        void Note(LogType type, string message, string stackTrace)
        {
            if (message.StartsWith("Tutorial ", StringComparison.Ordinal))
            {
                missed.Add(message);
            }
        }
    }
}
