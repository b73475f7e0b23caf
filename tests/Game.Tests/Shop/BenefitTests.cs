/*
 * Checks what a purchase or a running pass changes for the player: which songs are open, whether a
 * miss ends the game, and where a song starts. The tests build their own GameDriver, change the
 * player's state through Buy or the player data, and let the game run on before they read the
 * screen or the core.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Shop;

/// <summary>What a purchase changes in the running game.</summary>
public sealed class BenefitTests
{
    private static void Buy(GameDriver game, StorePackage package)
    {
        // The enum member's name serves as the product id, so renaming a StorePackage member
        // changes what is bought here.
        IAPManager.Instance.BuyPackage(package.ToString());
        game.Run(0.1);
    }

    [Fact]
    public void The_cards_in_view_open_with_a_pass_close_when_it_ends_and_open_with_a_plan()
    {
        using var game = new GameDriver();
        GameDriver.Find<UGUI_Home>().list.ScrollTo(9);
        game.Run(0.1);
        // Picks a visible card that is still locked by level and keeps hold of it, so the later
        // checks show that this same card changes state without being built again.
        var card = SceneTree.FindAll<SongCardUGUI>().First(card => card.Node.ActiveInHierarchy && card.controls.Current == "Level");
        // The argument counts hours despite the method's name, so the jump of two days below lies
        // well past the end.
        PlayerDataService.Instance.GetPlayerData().ActiveVipPassByDay(1);
        MessageBus.Annouce(new Message(MessageBusType.ActiveVipPassByDay));
        game.Run(0.1);
        Assert.Equal("Play", card.controls.Current);

        // The time is worked out before the clock is replaced, and the new clock then stands still
        // at that moment.
        var later = Clock.UtcNow.AddDays(2);
        Clock.WallClock = () => later;
        game.Run(0.1);
        Assert.Equal("Level", card.controls.Current);

        Buy(game, StorePackage.VIP_subscription_1week);
        Assert.Equal("Play", card.controls.Current);
        Assert.All(ConfigManager.Instance.configSongData!.records, song => Assert.True(SongOffer.Of(song).IsOpen));
        Assert.True(AdHelper.Instance.isVip);
    }

    [Theory]
    [InlineData(StorePackage.VIP_subscription_1month)]
    [InlineData(StorePackage.UNLIMITED_LIFE)]
    public void A_miss_costs_a_shield_instead_of_the_game_also_after_a_restart(StorePackage package)
    {
        using var game = new GameDriver(20);
        Buy(game, package);
        // The kill comes between purchase and play, so the shield has to come from what was saved.
        game.Restart(kill: true);
        var core = game.PlaySong();
        game.Until(core.isActiveShield);
        Assert.True(core.isPlaying && !ContinuePopUpAB_Apr1.isActivePopup);
    }

    [Fact]
    public void A_member_starts_at_the_checkpoint_without_a_video()
    {
        using var game = new GameDriver();
        Buy(game, StorePackage.VIP_subscription_1year);
        var core = ExtrasSamples.LoadWithBoosters(game).coreGamePlay;
        game.Host.PressKey("K");
        Assert.Equal((1, 2), (core.currentLoop, PlayerDataService.Instance.GetPlayerData().Inventory.boostCheckpoint));
    }
}
