/*
 * Tests the offer to go on after a lost game, paid with diamonds, a video or a continue won
 * earlier. The constructor gives the player 100 diamonds, starts a song and lets it be lost, so a
 * test begins with the popup open. Paying closes the popup but leaves the game waiting;
 * TapMissedTile sets it going, and Lose then waits for the next offer. The popup, its buttons and
 * the missed tile are looked up afresh on each use, as they change from loss to loss.
 */
using System.Numerics;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Hud;

public sealed class ContinueTests : IDisposable
{
    private readonly PlayScreen _game = new();

    public ContinueTests()
    {
        PlayerDataService.Instance.GetPlayerData().Ruby = 100;
        _game.Play(PlayScreen.Song(101));
        Lose();
    }

    private static int Diamonds => PlayerDataService.Instance.GetRuby();
    private static ContinuePopUpAB_Apr1 Popup =>
        SceneTree.Find<ContinuePopUpAB_Apr1>() ?? throw new InvalidOperationException("The popup is not open.");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Each_continue_costs_more_once_however_fast_the_taps_and_the_fifth_loss_ends_the_game()
    {
        // The prices are 5, 10, 15 and 20, which takes 100 diamonds to 95, 85, 70 and 50.
        foreach (var left in new[] { 95, 85, 70, 50 })
        {
            // Looked up once, because the first tap may already close the popup and a second
            // search would then throw.
            var button = Place("Diamonds");
            for (var i = 0; i < 3; i++) _game.Host.Tap(button);
            Assert.Equal((left, false), (Diamonds, PlayScreen.Core.isEnded));
            _game.Host.Run(1);
            Assert.False(ContinuePopUpAB_Apr1.isActivePopup);
            TapMissedTile();
            // After the fourth continue no offer comes, so Lose would wait in vain; the result is
            // awaited below instead.
            if (left > 50) Lose();
        }

        _game.Host.Until(() => PlayScreen.IsOpen(Scenes.ResultUI), 30, "The result");
    }

    [Fact]
    public void Lane_keys_press_no_buttons()
    {
        _game.Host.Run(0.5);
        var before = Popup.AB_fillAmount.FillAmount;
        foreach (var key in LaneKeys.Chosen) _game.Host.PressKey(key);
        Assert.Equal(100, Diamonds);
        // The ring goes on running down by itself, hence the tolerance, which is far below the 0.2
        // that a tap beside the buttons takes.
        Assert.Equal(before, Popup.AB_fillAmount.FillAmount, 0.05f);
    }

    [Fact]
    public void While_a_video_is_on_its_way_nothing_else_is_paid()
    {
        _game.Host.Tap(Place("Video"));
        _game.Host.Tap(Place("Diamonds"));
        _game.Host.Tap(Place("Close"));
        _game.Host.Run(0.5);
        // Half a second later the video is still on its way, and neither the diamonds nor Close
        // has had an effect.
        Assert.True(ContinuePopUpAB_Apr1.isActivePopup && PlayScreen.Core.isEnded);
        _game.Host.Run(2);
        Assert.Equal((100, false, false), (Diamonds, PlayScreen.Core.isEnded, ContinuePopUpAB_Apr1.isActivePopup));
    }

    [Fact]
    public void The_membership_video_in_place_of_a_missing_one_continues_the_game()
    {
        Device.HasNetwork = static () => true;
        Device.IsForcedOffline = false;
        // Online, but with a video that fails to show, so the membership video takes its place.
        HouseAds.Fault = HouseAdFault.ShowFails;
        _game.Host.Tap(Place("Video"));
        _game.Host.Until(() => PromoteVIPVideoHelper.isShowing);
        _game.Host.Until(() => !PromoteVIPVideoHelper.isShowing, 20);
        _game.Host.Run(5);
        _game.Driver.Press("Escape");
        _game.Host.Run(1);
        Assert.Equal((100, false, false), (Diamonds, PlayScreen.Core.isEnded, Overlays.Any));
    }

    [Fact]
    public void A_video_that_never_comes_does_not_keep_the_player()
    {
        HouseAds.Fault = HouseAdFault.NeverOpens;
        _game.Host.Tap(Place("Video"));
        _game.Host.Run(4);
        // Four seconds on, the game is still waiting for the video and takes no diamonds. They are
        // taken only once the notice has come and been closed.
        _game.Host.Tap(Place("Diamonds"));
        Assert.Equal(100, Diamonds);
        _game.Host.Until(() => ViewFramework.CurrentPopup == "MessageBoxPopup", 3, "The notice");
        _game.Host.PressKey(Keys.Back);
        _game.Host.Run(0.5);
        _game.Host.Tap(Place("Diamonds"));
        Assert.Equal((95, false), (Diamonds, PlayScreen.Core.isEnded));
    }

    [Fact]
    public void Whoever_does_nothing_gives_up_and_taps_beside_the_buttons_hurry()
    {
        var ring = Popup.AB_fillAmount;
        var beside = new Vector2(20, 500);
        _game.Host.Run(1);
        var before = ring.FillAmount;
        _game.Host.Tap(beside);
        // The first tap beside the buttons takes 0.2 off the ring and the second 0.4, which makes
        // 0.6 together.
        Assert.Equal(before - 0.2f, ring.FillAmount, 0.02f);
        _game.Host.Tap(beside);
        Assert.Equal(before - 0.6f, ring.FillAmount, 0.03f);
        // A full ring lasts five seconds, so a fill of 0.1 would leave 0.5; the run stops 0.1
        // seconds short of the end to find the popup still open.
        _game.Host.Run(5 * ring.FillAmount - 0.1);
        Assert.True(ContinuePopUpAB_Apr1.isActivePopup);
        _game.Host.Until(() => PlayScreen.IsOpen(Scenes.ResultUI), 3, "The result");
    }

    [Fact]
    public void Without_diamonds_enough_the_player_is_told_and_has_time_to_choose_anew()
    {
        // One less than the first price of 5.
        PlayerDataService.Instance.GetPlayerData().Ruby = 4;
        _game.Host.Tap(Place("Diamonds"));
        // Twice the time of a full ring: the countdown must stand still while the player reads the
        // message.
        _game.Host.Run(10);
        _game.Host.PressKey(Keys.Back);
        _game.Host.Run(0.4);
        Assert.Equal((4, true), (Diamonds, ContinuePopUpAB_Apr1.isActivePopup));
        _game.Host.Tap(Place("Close"));
        _game.Host.Until(() => PlayScreen.IsOpen(Scenes.ResultUI), 3, "The result");
    }

    [Fact]
    public void In_a_test_the_way_on_is_a_tile_on_the_lane_where_the_game_was_lost()
    {
        // The popup from the constructor is already open, so it is still paid in diamonds, and the
        // tile comes with the next loss.
        BoardGame.Join("AB_CONTINUE_TILE", "");
        BoardGame.Join("AB_FREE_REVIVE_SONG_START", "60");
        _game.Host.Tap(Place("Diamonds"));
        _game.Host.Run(1);
        TapMissedTile();
        Lose();
        // This tap meets the tile of the offer, and the game goes on without a further charge: 95
        // diamonds remain.
        TapMissedTile();
        Assert.Equal((95, false), (Diamonds, PlayScreen.Core.isEnded));
    }

    [Fact]
    public void Won_continues_are_counted_and_spent_before_others()
    {
        _game.Host.Tap(Place("Diamonds"));
        _game.Host.Run(1);
        MegaChestController.freeReviveCount = 1;
        BoardGame.Join("AB_CONTINUE_TILE", "");
        BoardGame.Join("AB_NEXT_EVOLUTION_2", """{"isUsingReviveScreen":true}""");
        // A best score of 900 gives the popup a next rank to name, and the distance to it is 900
        // less the present score.
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(101, 0, 3, 900, false, "");
        TapMissedTile();
        Lose();
        Assert.Equal((1, true), (PlayScreen.Screen.heartGroup.countHeart.Value, PlayScreen.Screen.heartGroup.Node.Active));
        Assert.Equal(ScreenPlaceOfMissedTile().X, Popup.reviveTile.Node.WorldPosition.X, 1f);
        Assert.Equal(900 - Counter.score, Popup.nextRank.textNextScore.Value);
        TapMissedTile();
        // The won continue is spent and the diamonds are not; with none left, the hearts
        // disappear.
        Assert.Equal((95, 0, false, false),
            (Diamonds, MegaChestController.freeReviveCount, PlayScreen.Core.isEnded, PlayScreen.Screen.heartGroup.Node.Active));
    }

    [Fact]
    public void Won_continues_are_used_but_not_shown_where_their_chest_is_off()
    {
        _game.Host.Tap(Place("Diamonds"));
        _game.Host.Run(1);
        MegaChestController.freeReviveCount = 2;
        // Switches the chest off while two continues are in hand: one is still spent, but no
        // hearts are shown.
        ConfigManager.Instance.configsFrb!.ad_mega_reward.enable = false;
        TapMissedTile();
        Lose();
        _game.Host.Tap(Place("Free"));
        Assert.Equal((1, false), (MegaChestController.freeReviveCount, PlayScreen.Screen.heartGroup.Node.Active));
    }

    /// <summary>Where the missed tile stands, whatever lies over it.</summary>
    private static Vector2 ScreenPlaceOfMissedTile()
    {
        var missed = GamePlayLoseLogic.Instance.GetLowestTile()!;
        return PlayScreen.Core.cam.WorldToScreen(new Vector2(missed.Node.X, missed.MiddleY));
    }

    private void TapMissedTile() => _game.Host.Tap(ScreenPlaceOfMissedTile());

    /// <summary>
    /// Finds inactive buttons too, so a tap can be aimed at one that is hidden. Single throws
    /// unless exactly one button has the name.
    /// </summary>
    private static Vector2 Place(string button) =>
        Popup.Node.AllInChildren<UiButton>(includeInactive: true).Single(found => found.Name == button).Node.WorldPosition;

    /// <summary>
    /// Plays no tile and waits for the game to be lost; the extra half second lets the popup settle
    /// before it is tapped.
    /// </summary>
    private void Lose()
    {
        _game.Host.Until(() => ContinuePopUpAB_Apr1.isActivePopup, 30, "The offer to go on");
        _game.Host.Run(0.5);
    }
}
