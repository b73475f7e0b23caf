/*
 * Tests the boosters a player can choose on the waiting board, and the ways in which purchases,
 * membership and diamonds give the same advantages. Most tests begin with
 * ExtrasSamples.LoadWithBoosters, which leaves two of each booster in the inventory, so a 1
 * afterwards means spent and a 2 means untouched. Boosters are chosen by taps on their buttons and
 * take effect when a key starts the game. State is read from the singletons of the running game,
 * so each test needs its own GameDriver before it touches them.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Shop;

namespace Starlume.Game.Tests.Gameplay;

public class BoosterTests
{
    /// <summary>
    /// Looked up at each use, because LoadWithBoosters puts a new inventory into the player data
    /// and a reference kept from before would be stale.
    /// </summary>
    private static ItemInventory Inventory => PlayerDataService.Instance.GetPlayerData().Inventory;

    [Fact]
    public void Chosen_boosters_work_and_are_spent_when_the_game_begins_at_the_checkpoint()
    {
        using var game = new GameDriver();
        var screen = ExtrasSamples.LoadWithBoosters(game);
        foreach (var name in new[] { "Checkpoint", "Shield", "Multiplier" }) game.Tap(name + "Booster/Button");
        var core = screen.coreGamePlay;
        // The names come in an order of their own, not in that of the taps.
        Assert.Equal("multi_score,shield,checkpoint", GlobalService.Instance.boosterUsed);
        // The label already counts the chosen shield as gone, while the inventory keeps 2 until
        // the game begins.
        Assert.Equal(("1", 2), (screen.uiBoost.buttonShield.amount.Text, Inventory.boostShield));
        Assert.Equal((ConfigManager.Instance.configsFrb!.maxContinuePerGame, 2),
            (core.shield!.realremainShield, MultiplierSystem.Instance.TotalMultiplier));

        game.Host.PressKey("F");
        game.Until(() => core.isPlaying);
        game.Host.Step(3);
        // Loop 1 instead of 0 shows that the start was at the checkpoint.
        Assert.Equal((1, false), (core.currentLoop, screen.uiBoost.panel.Node.Active));
        // The counts are read after a restart, so the spending must have been stored and not just
        // held in memory.
        game.Restart(kill: true);
        Assert.Equal((1, 1, 1), (Inventory.boostShield, Inventory.boostCheckpoint, Inventory.boostMultiplier));
    }

    [Fact]
    public void Boosters_that_are_put_back_unlimited_or_a_members_cost_nothing()
    {
        using var game = new GameDriver();
        var screen = ExtrasSamples.LoadWithBoosters(game);
        var panel = screen.uiBoost;
        // The second tap takes the choice back, after which the checkpoint tile has to be in lane
        // 3.
        game.Tap("CheckpointBooster/Button");
        game.Tap("CheckpointBooster/Button");
        Assert.Equal(3, GamePlaySceneController.tileStartCheckpoint!.lane);

        // The inventory and membership change behind the panel's back, so InitBoostUI has to read
        // them again before the labels are checked.
        Inventory.infShield = 30;
        PlayerDataService.Instance.GetPlayerData().ActiveVipPassByDay(1);
        panel.InitBoostUI();
        Assert.Equal(("∞", false), (panel.buttonShield.amount.Text, panel.buttonShield.toggle.Interactable));
        game.Tap("MultiplierBooster/Button");
        Assert.Equal(Localization.Get("1225"), panel.buttonMultiplier.toolTip.GetInChildren<UiText>()!.Text);
        game.Host.PressKey("F");
        Assert.True(screen.coreGamePlay.isPlaying);
        // Nothing was spent and no booster is noted as used, although the game has begun.
        Assert.Equal((2, 2, 2, ""),
            (Inventory.boostShield, Inventory.boostCheckpoint, Inventory.boostMultiplier, GlobalService.Instance.boosterUsed));
    }

    [Fact]
    public void An_unlimited_multiplier_that_runs_out_in_a_game_counts_to_its_end()
    {
        using var game = new GameDriver();
        Inventory.infMultiplier = 5;
        var core = game.PlaySong();
        core.isAutoplay = true;
        // Waits for both, so that the multiplier has run out and there is a score worth halving.
        game.Until(() => Inventory.infMultiplier == 0 && Counter.score > 20, 20);
        core.QuitGame();
        game.WaitFor(Scenes.ResultUI);
        Assert.True(PlayerDataService.Instance.GetPlayerData().GetPlayerSongData("101", out var record));
        // The doubling holds for the whole game: a final 42 is stored as 42 with the multiplier
        // and as 21 without it.
        Assert.Equal((Counter.score, Counter.score / 2), (record.scoreMult, record.score));
    }

    [Fact]
    public void A_chosen_checkpoint_booster_stays_the_only_way_in_when_the_start_tiles_are_placed_again()
    {
        using var game = new GameDriver();
        var screen = ExtrasSamples.LoadWithBoosters(game);
        game.Tap("CheckpointBooster/Button");
        // Places the start tiles anew after the choice. The same key must still lead to loop 1 and
        // spend one booster of the two.
        screen.ApplyPerfectLineSetting();
        game.Host.PressKey("F");
        game.Until(() => screen.coreGamePlay.isPlaying);
        Assert.Equal((1, 1), (screen.coreGamePlay.currentLoop, Inventory.boostCheckpoint));
    }

    [Fact]
    public void A_shield_booster_carries_an_idle_player_for_three_seconds()
    {
        using var game = new GameDriver();
        var core = ExtrasSamples.LoadWithBoosters(game).coreGamePlay;
        game.Tap("ShieldBooster/Button");
        game.Host.PressKey("F");
        // Nobody plays, so the shield becomes active by a miss. The three seconds are counted from
        // there, and the rescue shows as one continue.
        game.Until(core.isActiveShield);
        game.Run(3);
        Assert.Equal((true, 1), (core.isPlaying, Counter.continue_count));
    }

    [Fact]
    public void A_purchase_after_a_loss_gives_its_own_shields_and_not_those_of_the_booster_again()
    {
        using var game = new GameDriver();
        var shield = ExtrasSamples.LoadWithBoosters(game).coreGamePlay.shield!;
        game.Tap("ShieldBooster/Button");
        game.Host.PressKey("F");
        // The idle player uses up the booster's shields first, so what is counted after the
        // purchase can come from the purchase alone.
        game.Until(() => ContinuePopUpAB_Apr1.isActivePopup, 60);
        Assert.Equal(0, shield.realremainShield);
        IAPManager.Instance.OnPurchaseSuccess(IAPManager.Instance.iapItems[0].googleStoreSpecificId, "1");
        game.Host.Step(2);
        var bought = ConfigManager.Instance.configsFrb!.maxContinuePerGame;
        // A booster is worth maxContinuePerGame shields as well, so handing it out again would
        // show as twice this number.
        Assert.Equal((bought, true), (shield.realremainShield, shield.uiShield.Active));
        // That of a continue is used first, and leaves them in view.
        shield.SetupShieldOneTime();
        shield.ActivateShield();
        // The count stays the same because the one-time shield was taken, not a bought one.
        Assert.Equal((bought, true), (shield.realremainShield, shield.uiShield.Active));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_becomes_a_member_on_the_waiting_board_has_a_members_shields_and_checkpoint(bool forADay)
    {
        using var game = new GameDriver();
        // The theme shop hears of the purchase too.
        Prefs.SetInt("song_start_total", 3);
        var shield = ExtrasSamples.LoadWithBoosters(game).coreGamePlay.shield!;
        // No booster was chosen, so the shields found later must come from the membership, be it
        // for a day or lasting.
        Assert.Equal(0, shield.realremainShield);
        if (forADay) PlayerDataService.Instance.GetPlayerData().ActiveVipPassByDay(1);
        else PlayerDataService.Instance.SetVipPass(1);
        game.Host.Step(2);
        Assert.Equal(ConfigManager.Instance.configsFrb!.maxContinuePerGame, shield.realremainShield);
        Assert.Equal(TileStartCheckPoint.STATE_FREE_FOR_VIP, GamePlaySceneController.tileStartCheckpoint!.visualState.Current);
    }

    [Fact]
    public void A_trial_offers_no_boosters()
    {
        using var game = new GameDriver();
        PlayerDataService.Instance.isTutorialDone = true;
        // The player owns a shield, so a missing button can't be explained by an empty inventory.
        Inventory.boostShield = 1;
        PackTests.StartTrial(game, 1);
        game.Settle();
        // The panel itself stays in view; the button on it is what a trial leaves out.
        Assert.Equal((true, false),
            (GameDriver.Find<UIBoost>().panel.Node.ActiveInHierarchy, GameDriver.Find<UIBoost>().buttonShield.Node.ActiveInHierarchy));
    }

    /// <summary>
    /// The rows are: tile pressed before the purchase, which then starts by itself; tile not
    /// pressed, so that a press must follow; and tile pressed but left for a normal game, which
    /// must stay in loop 0.
    /// </summary>
    [Theory]
    [InlineData(true, false, 1)]
    [InlineData(false, false, 1)]
    [InlineData(true, true, 0)]
    public void A_new_member_starts_at_the_checkpoint_only_while_its_tile_waits(bool wasOffered, bool hasBegun, int loop)
    {
        using var game = new GameDriver();
        // The theme shop hears of the purchase too.
        Prefs.SetInt("song_start_total", 3);
        var core = ExtrasSamples.LoadWithBoosters(game).coreGamePlay;
        // Sets the state by hand, so that the tile asks for a membership whatever the
        // configuration would choose.
        GamePlaySceneController.tileStartCheckpoint!.UpdateState(TileStartCheckPoint.STATE_VIP_ONLY);
        if (wasOffered) game.Host.PressKey("K");
        game.Settle();
        if (hasBegun)
        {
            // Leaves the offer and starts the normal way. The pause holds the game still while the
            // membership arrives.
            game.Press(Keys.Back);
            game.Settle();
            game.Host.PressKey("F");
            Assert.True(core.isPlaying);
            core.Pause();
        }

        PlayerDataService.Instance.SetVipPass(1);
        game.Host.Step(2);
        if (!wasOffered)
        {
            // Membership alone must not start a game that the player hasn't asked for.
            Assert.False(core.IsSkipping);
            game.Host.PressKey("K");
        }

        Assert.Equal(loop, core.currentLoop);
    }

    [Fact]
    public void A_checkpoint_for_diamonds_starts_only_for_those_who_have_them_and_not_for_another_reward()
    {
        using var game = new GameDriver();
        var core = ExtrasSamples.LoadWithBoosters(game).coreGamePlay;
        var (player, tile) = (PlayerDataService.Instance, GamePlaySceneController.tileStartCheckpoint!);
        // A reward of another kind is announced and closed before any tap. The first check of
        // IsSkipping would also fail if this had started the checkpoint.
        MessageBus.Annouce(new Message(MessageBusType.VideoAdsRewarded, TypeReward.Ruby));
        MessageBus.Annouce(new Message(MessageBusType.RewardClose));
        tile.UpdateState(TileStartCheckPoint.STATE_DIAMOND);
        // One more than the player has. The single ruby added later meets the price exactly, so a
        // paid start leaves 0.
        tile.diamondForStart = player.GetRuby() + 1;
        Tap();
        Assert.False(core.IsSkipping);
        game.Press(Keys.Back);
        game.Settle();
        player.AddRuby(1, false);
        Tap();
        Assert.Equal((true, 0), (core.IsSkipping, player.GetRuby()));

        void Tap()
        {
            // Takes the tile's x but the line's height, then gives the game two steps to act on
            // the tap.
            game.Host.Tap(core.cam.WorldToScreen(tile.Node.WorldPosition with { Y = core.perfectLine.WorldPosition.Y }));
            game.Host.Step(2);
        }
    }
}
