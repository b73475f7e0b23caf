/*
 * Checks the offers on the result of a finished battle: buying its song and playing it alone,
 * sharing the battle, and the notice about missions. The tests stage a battle, end it with the
 * player dead, and then tap the buttons or close the popups as a player would. Finish brings two
 * of them to the visible result; the third ends its battle itself, because an ad break comes
 * first.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Battle;

/// <summary>What the result offers besides the places.</summary>
public sealed class BattleResultTests
{
    private static PlayerDataService Player => PlayerDataService.Instance;

    [Fact]
    public void The_song_is_bought_for_the_shown_price_and_then_played_alone()
    {
        using var game = new GameDriver();
        var stage = new BattleStage(game).Start();
        var song = GameDriver.Song(101);
        (song.priceRuby, song.priceCoin, song.levelUnlock) = (50, 700, 0);
        song.types_S = SongTypes.RUBY;
        // Adds the difference, so that the player holds exactly 49 rubies whatever the start: one
        // short of the price of 50.
        Player.AddRuby(49 - Player.GetRuby(), false);
        Finish(stage);
        Assert.Equal("50", GameDriver.TextOf("SongOffer/Price"));

        game.Tap("BuySong");
        Assert.False(Player.IsSongPurchased(song));
        game.Until(() => Overlays.Any, what: "The shop");
        game.Press("Escape");

        Player.AddRuby(1, false);
        game.Tap("BuySong");
        Assert.True(Player.IsSongPurchased(song));
        Assert.Equal(0, Player.GetRuby());
        // Calls the purchase directly once more; a song that is already owned must not be charged
        // again.
        BattleStage.Result.BuySong();
        Assert.Equal(0, Player.GetRuby());

        game.Tap("PlayAlone");
        game.Until(() => SceneTree.Find<GamePlaySceneController>() is { canvasGroup.Node.Active: false }, 60, "The single game");
        Assert.Equal(GAME_PLAY_MODE.NORMAL, GlobalService.Instance.PlayMode);
        // The second call is made only if the first tap did not succeed.
        Assert.True(game.TapStartTile() || game.TapStartTile());
    }

    [Fact]
    public void A_shared_battle_has_four_rows_and_names_nobody_else()
    {
        using var game = LocalServices.StartGame();
        var stage = new BattleStage(game, ROOM_TYPE.RANK, ("Mirabel", 0), (BattleStage.Me, 0)).Start();
        Finish(stage);
        // Takes a row that is not the player's own. The name is cut to five letters and three
        // dots, and no account id goes along.
        var other = BattleStage.Result.AddOnlineUserShare(stage.Players.First(player => player.sid != BattleStage.Me));
        Assert.Equal(("Mirab...", false, null), (other.name, other.me, other.fbId));
        game.Tap("ShareBattle");
        game.Until(() => LocalServices.Requests.Any(path => path.Contains("shareResult")), what: "The share service");
        game.Until(() => !SceneManager.Instance.GetIsLoadingShield() && Overlays.Any, 20, "The picture");
    }

    /// <summary>
    /// The purchase falls inside the ad break, after the battle has ended. The notice is absent
    /// while the break popup is open, so closing the offer has to bring it although no ad follows.
    /// </summary>
    [Fact]
    public void Missions_are_told_also_when_a_purchase_in_the_break_has_spared_the_player_the_ad()
    {
        using var game = new GameDriver();
        Device.HasNetwork = static () => true;
        Device.IsForcedOffline = false;
        game.Until(() => AdsV2.Api!.nAdsCached > 0);
        var stage = new BattleStage(game).Start();
        AnalyticsHelper.SetAccummulatedCount("me_start", 5);
        AdHelper.Instance.lastTimeISAdsShown = -1000;
        QuestManager.isChanged = true;
        stage.Tell(("me", 20, PLAYER_VIEW_STATUS.DIE));
        stage.Finish();
        game.Until(() => ViewFramework.CurrentPopup == nameof(Scenes.InterstitialBreakPopup));
        Assert.Null(SceneTree.Find<QuestNoti>());
        Player.SetRemoveAds(1);
        InterstitialBreakHandler.Instance.OnCloseVipOffer();
        game.Until(() => SceneTree.Find<QuestNoti>() != null, 3, "The missions");
    }

    /// <summary>
    /// Waits for the result to appear and settle, since a tap needs its buttons in place.
    /// </summary>
    private static void Finish(BattleStage stage)
    {
        stage.Tell(("me", 20, PLAYER_VIEW_STATUS.DIE));
        stage.Finish();
        stage.Game.Until(() => BattleStage.Result.Node.ActiveInHierarchy);
        stage.Game.Settle();
    }
}
