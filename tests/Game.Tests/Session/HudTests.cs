/*
 * Tests the HUD without a running game: the constructor pushes starting balances, puts the HUD on
 * the current stage and initialises it. A test then sets the true balance with Push and leaves
 * waiting changes with calls such as Account.setCoins, whose notices reach the HUD when
 * processOutEvents is called. Seconds steps the stage so that counters roll and rewards fly, and
 * the texts, sounds and remaining changes are compared at chosen moments. The balance and the
 * waiting changes are separate, and many cases turn on which of them the counter shows.
 */
using System.Globalization;
using System.Numerics;
using Velmora.Engine;
using Velmora.GameData;

namespace Velmora.Game.Tests;

/// <summary>The HUD on its own: balances are pushed, rewards fly, time is stepped.</summary>
public sealed class HudTests : AccountTest
{
    private static readonly Vector2 Right = new(1, 0);

    private readonly Stage _stage;
    private readonly HUDManager _hud;

    public HudTests()
    {
        _stage = Stage.Current;
        _stage.Assets.Add(PackedContent.OpenBuiltin());
        // The balances come before the HUD is created, so that it starts from known figures: 1,000
        // coins and 3 crowns.
        Push("coins", 1000ul);
        Push("stars", 3u);
        Push("view_world_id", (short)-1);
        var audio = _stage.Root.GetOrAdd<AudioController>();
        audio.Init();
        audio.SwitchSound(true);
        _hud = _stage.Assets.Template("hud/HUD")!.Instantiate<HUDManager>(_stage.Root);
        _hud.Init(null, new GameManager(), null);
    }

    private string Coins => Text("Coins/Amount");

    [Theory]
    [InlineData(1000, -250, 750, "750", false)]
    [InlineData(1000, 200, 1200, "1,200", true)]
    [InlineData(1000, 0, 1000, "1,000", true)]
    [InlineData(1_000_000, 500_000, 1_500_000, "1,500,000", true)]
    public void The_counter_rolls_to_the_new_balance(ulong from, long amount, ulong balance, string expected, bool sounds)
    {
        Push("coins", balance);
        _hud.coins!.SetCoinsChanged(new Account.Coins { oldValue = from, amount = amount }, false);
        Seconds(0.6);
        // Halfway through, the counter must still be on its way. Only a change of zero already
        // shows its final figure.
        Assert.Equal(amount == 0, Coins == expected);
        Seconds(0.6);
        Assert.Equal(expected, Coins);
        // A loss rolls in silence. A gain sounds, and so does a change of zero.
        Assert.Equal(sounds, _stage.Sound.Played.Any(sound => sound.Name == "coin_accrual_sfx"));
        var heard = _stage.Sound.Played.Count;
        Seconds(0.5);
        // The sound must stop with the roll, so half a second later no more have been played.
        Assert.Equal(heard, _stage.Sound.Played.Count);
    }

    [Theory]
    [InlineData(EFrom.store, 0)]
    [InlineData(EFrom.spin, 1)]
    public void Only_a_purchase_is_taken_off_the_waiting_changes_when_its_roll_ends(EFrom from, int left)
    {
        Account.setCoins(1000, 50, from, 0, 0);
        _hud.coins!.SetCoinsChanged(Account.GetAllIncomingValuesByType<Account.Coins>()[0], false);
        Seconds(1.2);
        // Both changes have been shown by now, but the one from a spin stays in the list and the
        // one from the store is gone.
        Assert.Equal(left, Account.incomingValues.Count);
    }

    [Fact]
    public void What_was_spent_is_shown_once_and_the_next_win_starts_from_there()
    {
        // The balance is already 400 when the notice of 1,000 less 600 arrives. Subtracting once
        // more would give a wrong figure.
        Push("coins", 400ul);
        Account.setCoins(1000, -600, EFrom.building_up, 0, 0);
        Velmora.Game.Net.Event.processOutEvents();
        Seconds(1.2);
        Assert.Equal("400", Coins);
        Assert.Empty(Account.incomingValues);

        // Without a notice the balance itself is news.
        Push("coins", 5000ul);
        Velmora.Game.Net.Event.processOutEvents();
        // No time is stepped here: without a waiting change the counter jumps instead of rolling.
        Assert.Equal("5,000", Coins);
    }

    [Fact]
    public void Balances_are_written_as_in_the_players_country()
    {
        var usual = CultureInfo.CurrentCulture;
        try
        {
            CultureInfo.CurrentCulture = new CultureInfo("ru-RU");
            Push("coins", 5000ul);
            Velmora.Game.Net.Event.processOutEvents();
            // Russian figures are grouped by a no-break space, U+00A0, which an ordinary space
            // would not match.
            Assert.Equal("5\u00a0000", Coins);
        }
        finally
        {
            // The culture belongs to the thread and would otherwise change how later tests write
            // their figures.
            CultureInfo.CurrentCulture = usual;
        }
    }

    [Fact]
    public void A_counter_with_changes_behind_it_waits_for_them()
    {
        Push("coins", 1500ul);
        Account.setCoins(1000, 200, EFrom.spin, 0, 0);
        Account.setCoins(1200, 300, EFrom.spin, 0, 0);
        _hud.coins!.SetCoinsChanged(Account.GetAllIncomingValuesByType<Account.Coins>()[0], false);
        Seconds(1.2);
        // The balance is 1,500, but a second change of 300 still waits, so the counter stops at
        // 1,000 plus 200.
        Assert.Equal("1,200", Coins);
    }

    [Fact]
    public void The_first_coin_to_land_brings_all_that_waits()
    {
        Push("coins", 1500ul);
        Account.setCoins(1000, 200, EFrom.reward, 0, 0);
        Account.setCoins(1200, 300, EFrom.reward, 0, 0);
        _hud.coins!.AddToAhead(true);
        _hud.hudAnimations!.FlyingCoin(Template("rewards/Coin"), Spawn(), 5, Right, fromEnergybar: true, needToChangeOrder: true);
        Seconds(0.7);
        Assert.Equal("1,000", Coins);
        // At 0.7 seconds no coin has landed, so both changes still wait and the counter has not
        // moved.
        Assert.Equal(2, Account.incomingValues.Count);
        Seconds(0.25);
        // At 0.95 seconds the first coin is down and has taken both changes at once, 200 and 300,
        // though four more coins are to come.
        Assert.Empty(Account.incomingValues);
        Seconds(1.2);
        Assert.Equal("1,500", Coins);
        Assert.Equal(5, Played("fuel_coins_sfx"));
        // The counter is raised above its neighbours while coins arrive and returns to 10 when the
        // flight is over.
        Assert.Equal(30, _hud.coins.Object.Get<SortingOrder>()!.Order);
        Seconds(1.5);
        Assert.Equal(10, _hud.coins.Object.Get<SortingOrder>()!.Order);
        Assert.Null(_hud.Object.Find("Coin"));
    }

    [Fact]
    public void Five_spins_fly_for_twelve_and_one_potion_for_three()
    {
        _hud.hudAnimations!.FlyingSpin(Template("rewards/Spin"), Spawn(), 12, 12, Right, needToChangeOrder: false);
        // Comes to 107 frames, at which the label already tells the whole amount and not the
        // number of spins in flight.
        Seconds(1.24 + 0.15 + 0.4);
        Assert.Equal("+12", Text("MenuIndicator/Amount"));
        Seconds(2);
        Assert.Equal(5, Played("fuel_spin_sfx"));

        var done = false;
        _hud.hudAnimations.FlyingPotion(Template("rewards/PotionRare"), Spawn(), 3, true, () => done = true);
        Seconds(1);
        Assert.Equal("+3", Text("MenuIndicator/Amount"));
        // The callback must wait until the potion's flight is over, later than the label appears.
        Assert.False(done);
        Seconds(1);
        Assert.True(done);
    }

    [Theory]
    [InlineData(1, 0, 1, "+1", false)]
    [InlineData(3, 2, 3, "+1", false)]
    [InlineData(3, 3, 3, null, true)]
    [InlineData(5, 3, 5, "+2", true)]
    public void A_shield_lights_its_icon_or_breaks_on_a_full_bar(byte balance, int shown, int after, string? label, bool breaks)
    {
        _hud.shields!.SetShields(0, shown);
        Push("shields", balance);
        Velmora.Game.Net.Event.processOutEvents();
        // The new balance alone lights nothing. The icon waits for the shield to arrive.
        Assert.Equal(shown, _hud.shields.ActiveShieldsCount);
        _hud.hudAnimations!.SetFlyingShield(Template("rewards/Coin").Instantiate(Spawn()), isSlotReward: true);
        Seconds(0.6);
        Assert.Equal(after, _hud.shields.ActiveShieldsCount);
        // There are three icons, so with a count of 5 all three are lit and no more are looked
        // for.
        Assert.Equal(Math.Min(3, after), Enumerable.Range(1, 3).Count(i => _hud.Object.Find("Shield" + i)!.ActiveSelf));
        // The label tells the gain over what was shown: 5 against 3 gives +2, and 3 against 3
        // gives no label at all.
        Assert.Equal(label, _hud.Object.Find("ShieldIndicator")?.GetInChildren<Text>()!.Value);
        Assert.Equal((breaks ? 0 : 1, breaks ? 1 : 0), (Played("shield_appearance_sfx"), Played("shield_crash_panel_sfx")));
    }

    [Fact]
    public void Each_crown_takes_one_waiting_change()
    {
        Account.setStars(3, 1, EFrom.building_up);
        Account.setStars(4, 2, EFrom.building_up);

        // One more came without a notice: the counter ends on the true balance.
        Push("stars", 7u);
        // The first crown takes the change from 3 to 4. The second takes the last one, which would
        // lead to 6, but with nothing left waiting the counter goes to the true 7. The third finds
        // no change and leaves it there.
        foreach (var expected in new[] { "4", "7", "7" })
        {
            _hud.hudAnimations!.AddCrownToCounter(PoolManager.Instance.Activate(EffectsEnum.Fly_Crown_Reward, Vector2.Zero, 0)!, false, false);
            Seconds(0.8);
            Assert.Equal(expected, Text("Stars/Amount"));
        }

        Assert.Equal(3, Played("crown_finish_sfx"));
    }

    [Fact]
    public void The_bars_show_what_belongs_to_their_page()
    {
        Push("fue_mask_complete", 0x10000u);
        Assert.False(_hud.isTrevelButtonActive);
        _hud.ShowTravelButton();
        _hud.ShowTop(true);
        // Showing one bar hides the other, while ShowAll brings both and hiding the bottom leaves
        // the top.
        Assert.Equal("Coins Stars Shields Menu", Shown());
        _hud.ShowCrowns(false);
        Assert.Equal("Coins Stars Shields Menu", Shown());
        _hud.ShowBottom(true);
        Assert.Equal("VillageShop Travel", Shown());
        _hud.ShowAll();
        Assert.Equal("Coins Stars Shields Menu VillageShop Travel", Shown());
        _hud.ShowBottom(false);
        Assert.Equal("Coins Stars Shields Menu", Shown());
        _hud.HideAll();
        Assert.Equal("", Shown());
    }

    [Fact]
    public void Blocked_input_leaves_only_the_free_button()
    {
        // Placed below the HUD so that blocking would reach it too, were it not named as the
        // exception.
        var free = new SceneObject(_stage, "Test_Button_Core", _hud.Object).Add<Button>();
        _hud.BlockInput(true, free);
        Assert.Equal([free], _hud.Object.GetAllInChildren<Button>().Where(button => button.Enabled));
        Assert.DoesNotContain(_hud.Object.GetAllInChildren<ButtonClickEffect>(), effect => effect.Enabled);
        _hud.BlockInput(false, free);
        Assert.DoesNotContain(_hud.Object.GetAllInChildren<Button>(), button => !button.Enabled);
    }

    [Theory]
    [InlineData(0.75f, 1)]
    [InlineData(0.5625f, 1)]
    [InlineData(0.5f, 0.6f)]
    [InlineData(0.45f, 0.52f)]
    public void The_canvas_fits_the_shape_of_the_screen(float aspect, float match)
    {
        _stage.ScreenSize = new Vector2(2000 * aspect, 2000);
        // Read without a step, so the match must follow the new size at once. From 9:16 upwards it
        // is 1, and it falls for narrower screens.
        Assert.Equal(match, _hud.Object.Get<Canvas>()!.Match);
    }

    private string Text(string name) => _hud.Object.Find(name)!.Get<Text>()!.Value;

    private int Played(string sound) => _stage.Sound.Played.Count(played => played.Name == sound);

    private Template Template(string name) => _stage.Assets.Template(name)!;

    private SceneObject Spawn() => new(_stage, "Spawn", _hud.Object) { AnchoredPosition = new Vector2(100, -400) };

    /// <summary>
    /// An element counts as shown when its own CanvasGroup has some alpha; one without a group is
    /// left out. Names come in the order of the search, on which the expected strings depend.
    /// </summary>
    private string Shown() => string.Join(' ', _hud.Object.GetAllInChildren<HUDElement>()
        .Where(element => element.Object.Get<CanvasGroup>() is { Alpha: > 0 }).Select(element => element.Name));

    private void Seconds(double seconds)
    {
        // Sixty steps make a second, rounded to whole frames: 0.25 seconds are 15.
        for (var left = (int)Math.Round(seconds * 60); left > 0; left--)
        {
            _stage.Step();
        }
    }
}
