/*
 * Runs small tutorials written as JSON in a real game and checks that they come to their end or
 * leave the state they should. In each step "is" names the kind and the other keys are its fields.
 * Begin wraps the steps into a FUEObject and hands it to FUEManager.Instance; Play does the same,
 * then follows the tutorial to its end and fails on any log line that reports trouble. A
 * SlotPlayer has to be started first, since the manager is shared and acts on the running game.
 */
using Velmora.Engine;
using Velmora.GameData;
using Velmora.Tests;

namespace Velmora.Game.Tests;

/// <summary>Steps that no tutorial uses at present do what they say, too.</summary>
public sealed class StepKindTests
{
    /// <summary>
    /// Each entry is a whole tutorial, whose earlier steps prepare the later ones: the village is
    /// opened before a building gets its frame, and a popup is shown before it is closed. The
    /// pauses give windows and popups time to come and go.
    /// </summary>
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
        { "is": "SetBalance", "balanceValue": 0 }, { "is": "CanClickComboButton", "canClick": true }, { "is": "SetBonusButtonToFree", "IsFree": true }, { "is": "AddFlyingFuelToAhead", "NeedAdd": true },
        { "is": "ShowEnergybarFUE", "NeedShow": true }, { "is": "ShowSwipeReminder" },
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
        // The tutorial left to come is the one under whose ID, ADSButton, Begin plays the steps.
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.ADS_BUTTON });
        Play(player, steps);
    }

    [Fact]
    public void The_piece_of_the_puzzle_can_be_pointed_at()
    {
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.ADS_BUTTON });
        // The saved village is changed and the game started anew with it, so that
        // CompleteLocationPopup opens after login. The steps below begin by closing it and need it
        // to be there.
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
        // One coin rather than none shows that the spin brings the difference and not the whole
        // price: at a price of 500 it would have to bring 499. The step lets the game take in the
        // balance before the tutorial reads it.
        player.Account.cheatsSetCoins(1);
        player.Game.Step();
        Play(player, """
            { "is": "SpecialSpinType", "specialTypeForSpin": "coin", "needToCalculateCostForSecondBuilding": true },
            { "is": "WaitWindowClick", "WindowType": "SlotMachineWindow", "FUETag": "SlotWindow_SpinButton" }, { "is": "WaitForSpin" }
            """);
        // The second building is index 2 here, and the price that counts is the one at index 1.
        Assert.Equal((ulong)player.Account.buildings[2].price[1], player.Account.coins);
    }

    /// <summary>Each field is tried at a step that has it; the pause after it leaves time to look.</summary>
    [Fact]
    public void What_is_written_at_a_step_is_done()
    {
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.ADS_BUTTON });
        // Each case pairs steps with what must hold at the pause after them. They play as one
        // tutorial, so a case starts from what those before it left: the hole cut by the first is
        // closed by the second. The eighth saves checkpoint 3; the ninth must leave it at 3, as
        // its 5 is not to be saved to the server; the tenth saves its SpecificStageNumber, 4,
        // instead of 5. Keep the order when adding cases.
        var (game, session) = (player.Game, player.Session);
        (string Steps, Func<bool> Holds)[] cases =
        [
            ("""{ "is": "HighlightHUDElement", "FUETag": "HUD_Menu", "NeedShow": true, "HasMask": true, "NeedHighlightArea": false }""", () => HasHole() && !Glows()),
            ("""{ "is": "HighlightHUDElement", "FUETag": "HUD_Menu", "HasMask": true }""", () => !HasHole()),
            ("""{ "is": "HighlightWindowElement", "WindowType": "SlotMachineWindow", "FUETag": "SlotWindow_SpinButton", "NeedShow": true, "withoutHighlight": true }""", () => !Glows()),
            ("""{ "is": "HighlightWindowElement", "WindowType": "SlotMachineWindow", "FUETag": "SlotWindow_SpinButton", "NeedShow": true }""", Glows),
            ("""{ "is": "HighlightWindowElement", "WindowType": "SlotMachineWindow", "FUETag": "SlotWindow_SpinButton" }""", () => !Glows()),
            ("""{ "is": "ShowFUECharacter", "ID": 0, "LocalPosition": "0 600 0", "MessageText": "Psst{0}!", "WithoutLocalizationKey": true, "SpecialMessageType": "HelperBar" }""", () => game.Read("TutorialCharacter/Words") == "Psst!"),
            ("""{ "is": "OpenWindow", "WindowState": "Village", "DontWaitForChangeState": true }""", () => session.windowsManager!.currentState == WindowsManager.States.Slot),
            ("""{ "is": "SaveFUEProgress", "CheckpointNumber": 3 }""", () => Reached(3)),
            ("""{ "is": "SaveFUEProgress", "CheckpointNumber": 5, "cantSaveCheckpointNumberToServer": true }""", () => Reached(3)),
            ("""{ "is": "SaveFUEProgress", "CheckpointNumber": 5, "SpecificStageNumber": 4 }""", () => Reached(4)),
            ("""{ "is": "SpinNumber", "SpinNumber": 2 }""", () => FUEManager.Instance.FUESettings.CurrentSpinNumber == 2),
            ("""
                { "is": "OpenWindow", "WindowState": "Village" }, { "is": "ShowPopup", "PopupType": "VillageShopPopup" }, { "is": "AddPointerToPopup", "PopupType": "VillageShopPopup", "FUETag": "ShopBuy_2" },
                { "is": "WaitPopupClick", "PopupType": "VillageShopPopup", "PopupActions": "UpgradeWithNoCoins", "FUETag": "ShopBuy_2", "ClickWithoutAction": true, "HasMask": true },
                { "is": "ClosePopup", "PopupType": "VillageShopPopup" }, { "is": "HideFUEPointer" }
                """,
                () => session.turns.May(Act.Press) && !HasHole()),
            ("""
                { "is": "AddPointerToHUD", "FUETag": "HUD_Menu" }, { "is": "WaitHUDMenuClick", "FUETag": "HUD_Menu", "menuItem": "HUD_VillageShop", "NeedHighlightArea": true, "HasMask": true }
                """,
                () => !TutorialElement.FindAll(session.hudManager!.Object, "HUD_VillageShop")[0].Object.ActiveSelf && session.windowsManager!.GetWindow<MenuWindow>().IsOpen),
        ];
        // A pause of one second follows each case and holds the state still for the look at it. No
        // case has a Pause of its own, so the first pause reached belongs to the first case, the
        // second to the second, and so on.
        Begin(string.Join(", ", cases.Select(one => one.Steps + """, { "is": "Pause", "Duration": 1, "WaitForAnyKey": true, "_endTime": 0 }""")));
        foreach (var (steps, holds) in cases)
        {
            // Describe ends with the type name of the current step, which is how the pause is
            // recognised.
            game.FollowTutorial(() => FUEManager.Instance.Describe().EndsWith(nameof(PauseNode), StringComparison.Ordinal));
            Assert.True(holds(), steps);
            var pause = FUEManager.Instance.Describe();
            // Without this wait the next round would stop at the same pause at once and test its
            // condition against the wrong steps.
            game.WaitUntil(() => FUEManager.Instance.Describe() != pause, "the next step");
        }

        bool HasHole() => FUEManager.Instance.ElementsManager.LocationBuildingMask.Get<Mask>()!.Enabled;

        bool Glows() => game.IsShown("TutorialGlow");

        // One step passes before the account is read, so that a save just made can arrive. For the
        // ninth case the same step gives a wrong save the chance to show.
        bool Reached(int checkpoint)
        {
            game.Step();
            return player.Account.fue_last_check_point_stage == checkpoint;
        }
    }

    /// <summary>At a step that leaves the player free.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_ground_may_take_all_touches(bool isShut)
    {
        using var player = new SlotPlayer(options => options with { TutorialsToCome = (uint)fue_complete_masks.ADS_BUTTON });
        // In this raw string a single brace belongs to the JSON and a double one encloses C#. The
        // menu button is enabled first, so that it could answer if the background let the touch
        // through. SlotTransitionAction comes last because the tutorial stays at it while the
        // player may tap.
        Begin($$"""
            { "is": "OpenWindow", "WindowState": "Village" }, { "is": "EnableMenuButtonInteract" }, { "is": "EnableFUEBackground", "NeedBlockRaycast": {{(isShut ? "true" : "false")}} }, { "is": "SlotTransitionAction" }
            """);
        player.Game.FollowTutorial(() => FUEManager.Instance.Describe().EndsWith(nameof(SlotTransitionActionNode), StringComparison.Ordinal));
        var menu = player.Game.Find("HUD/Menu")!;
        // The tap goes to a place on the screen, so that whatever lies over the button can take it
        // first.
        player.Game.TapAt(player.Game.Stage.Renderer.ToPixel(menu.WorldPosition, menu)).Seconds(0.5);
        // Shut ground keeps the menu closed; open ground lets the tap reach the button.
        Assert.Equal(!isShut, player.Session.windowsManager!.GetWindow<MenuWindow>().IsOpen);
    }

    /// <summary>
    /// Takes the steps as a comma-separated list without brackets. A step that cannot be read
    /// throws here, before anything is played.
    /// </summary>
    private static void Begin(string steps) =>
        FUEManager.Instance.PlayFUE(BundleAssets.Read<FUEObject>($$"""{ "ID": "ADSButton", "action": [{{steps}}] }"""));

    /// <summary>
    /// Plays the steps to their end within 60 seconds. The player must be the one whose game is
    /// running, as the steps themselves go to the shared manager.
    /// </summary>
    private static void Play(SlotPlayer player, string steps)
    {
        var missed = new List<string>();
        // Listening starts before the tutorial does, because its first steps may already run
        // inside Begin.
        Log.Written += Note;
        Begin(steps);
        // The tutorial with SetBalance may be over as soon as it is started; the others must still
        // be playing, or nothing would have been tested.
        Assert.True(FUEManager.Instance.IsPlaying() || steps.Contains("SetBalance", StringComparison.Ordinal));
        player.Game.FollowTutorial(seconds: 60);
        // Log.Written is static, so a handler left on it would go on collecting from later tests.
        Log.Written -= Note;
        Assert.Empty(missed);

        // Whatever a tutorial holds ends with it.
        player.Game.WaitUntil(() => player.Session.windowsManager!.currentState != WindowsManager.States.Slot || player.IsFree, "the machine free");

        void Note(LogType type, string message, string stackTrace)
        {
            // Trouble is known by the beginning of the message alone. If the wording of those log
            // lines changes, this has to change with it, or the tests would pass without noticing.
            if (message.StartsWith("Tutorial ", StringComparison.Ordinal))
            {
                missed.Add(message);
            }
        }
    }
}
