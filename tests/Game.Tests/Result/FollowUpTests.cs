/*
 * Checks what happens around the result screen once a song is over: reward popups, promotions, the
 * VIP offer, song suggestions with their previews, and the way on to the next song. Tests that
 * need the screen bring it up with ResultSamples.Finish, while the others call the deciding method
 * directly and set its conditions in Prefs, config or the profile. Popups and playback take
 * several frames, so the tests wait for a reachable node or a counted event before going on.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Result;

public sealed class FollowUpTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test, so each one has its own game, which Dispose
    /// ends.
    /// </summary>
    private readonly GameDriver _game = new(10);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Follow_ups_come_one_at_a_time_in_their_order()
    {
        Device.HasNetwork = static () => true;
        Device.IsForcedOffline = false;
        RewardSamples.MakeAdsDue();
        // The result can show an ad only if one is loaded, so one must be ready before the song is
        // finished.
        _game.Until(() => AdsV2.Api!.nAdsCached > 0, 60);
        // The result's own ad earns the song and fills the chest.
        var local = PlayerDataService.Instance.GetPlayerData().SyncLocalData;
        // One step short of the target, as is the chest below, whose loop stops at AdsNeeded - 1.
        // The single ad after the result therefore completes both at once.
        local.RewardSongData.CurrentWatched = AdRewards.Steps[0].Target - 1;
        local.CurrentSongShard = SongShards.Needed;
        for (var ad = 1; ad < MegaChestController.AdsNeeded; ad++) MegaChestController.HandleEventAdsFS();
        ResultSamples.Finish(_game, stars: 5, score: 900, tiles: 100);
        _game.Until(() => GameDriver.CanReach("CloseAd"), 20);
        _game.Tap("CloseAd");
        // The order is part of the check. Each popup must be alone on the screen, and the next one
        // may come only after Back has closed it.
        foreach (var expected in new[] { "LevelUp/Sheet", "RewardSongPopup2/Claim", "WonSong/Play" })
        {
            _game.Until(() => GameDriver.CanReach(expected), what: expected);
            Assert.Single(Overlays.All);
            _game.Press(Keys.Back);
        }

        _game.Run(1);
        Assert.False(Overlays.Any);
        // Closing the popups loses nothing: one reward song is still waiting and the chest stays
        // full, without a popup of its own.
        Assert.Equal((1, true), (RewardSongs.Waiting, MegaChestController.IsFull));
    }

    [Fact]
    public void Promotions_take_turns_and_end()
    {
        // Each entry may be shown once. The unknown id must be passed over without using up a
        // turn, so the first call already shows the gift.
        ConfigManager.Instance.configsFrb!.promotionConfig = new()
        {
            data =
            [
                new() { id = "unknown", count = 1 }, new() { id = "special_gift", count = 1 }, new() { id = "log_in_facebook", count = 1 },
                new() { id = "vip_subscription", count = 1 }, new() { id = "christmas_sale", count = 1 },
            ],
        };
        var saturday = new DateTimeOffset(2026, 12, 19, 12, 0, 0, TimeSpan.Zero);
        // Fixes the time the game takes for the server's, so the outcome does not depend on the
        // day the test runs.
        GlobalService.Instance.SaveCurrentTimeServer(saturday.ToUnixTimeMilliseconds());
        // An empty string stands for a popup that is checked merely for being there, and null for
        // no popup once the entries are used up.
        foreach (var expected in new[] { "GiftPopUp/Watch", "LoginMessagePopup/SignIn", "", "ChristmasSalePopup/Buy", null })
        {
            ResultSceneController.ShowPromotionPopup();
            _game.Run(4);
            Assert.Equal(expected != null, Overlays.Any);
            if (expected is { Length: > 0 }) Assert.True(GameDriver.CanReach(expected));
            if (expected != null) _game.Press(Keys.Back);
        }
    }

    [Fact]
    public void Suggested_songs_are_heard_in_turn_until_the_player_picks_one()
    {
        ResultSamples.Finish(_game, stars: 1, score: 300, tiles: 40);
        var (previews, heard) = (PlaySongPreviewManager.Instance, new List<int>());
        // Notes the song at the moment a preview starts, so the list holds the order heard,
        // including repeats.
        MessageBus.Instance.Subscribe(MessageBusType.OnPlayPreview, _ => heard.Add(previews.idSongPlay));
        var songs = SongSuggestions.After(GameDriver.Song(101), NextSong.After(GameDriver.Song(101)));
        _game.Until(() => heard.Count == 1, 60);
        // Speeds up the clock so the first preview soon gives way to the second.
        Clock.Scale = 20;
        _game.Until(() => heard.Count == 2, 60);
        SceneTree.FindAll<SongCardUGUI>().Single(card => card is { from: "result", tempPos: 1 }).OnPreview();
        _game.Until(() => heard.Count == 3, 60);
        // Time for further previews to start if the rotation went on. The list must still end with
        // the song the player picked, songs[0], whose card has tempPos 1.
        _game.Run(10);
        Assert.Equal([songs[0].id, songs[1].id, songs[0].id], heard);

        Clock.Scale = 1;
        _game.Tap("Home");
        _game.WaitFor(Scenes.MergeSceneUI_3);
        Assert.False(previews.IsSongPlaying(songs[0].id, songs[0].qvnID));
    }

    [Fact]
    public void A_waiting_song_moves_the_paywall_to_the_next_result()
    {
        AbtestController.Instance.listAllAbtestModel.Add(new() { abName = nameof(ABName.AB_OPTIMIZE_VIP_SUB), focusOp = 0 });
        Prefs.SetInt("accumulated_count_me_start", 5);
        RewardSongs.Waiting = 1;
        // A waiting song holds the offer back and sets DelayNextResult. Once the song is gone the
        // offer is due and the flag is cleared; asking again right after gives false.
        Assert.Equal((false, true), (ResultSceneController.CheckForShowVipPopup(), VipSubcriptionCtrl.DelayNextResult));
        RewardSongs.Waiting = 0;
        Assert.Equal((true, false), (ResultSceneController.CheckForShowVipPopup(), VipSubcriptionCtrl.DelayNextResult));
        Assert.False(ResultSceneController.CheckForShowVipPopup());
    }

    [Fact]
    public void Suggestions_put_recommendations_before_the_genre_and_leave_out_what_the_screen_has()
    {
        var (played, next) = (GameDriver.Song(118), GameDriver.Song(119));
        // Lower case shows that genres are compared without regard to case: 123 still comes first.
        played.genre = played.genre.ToLowerInvariant();
        Assert.Equal([123, 101, 103, 104], SongSuggestions.After(played, next).Select(song => song.id));
        played.reco_playlist_global_v1 = "similar";
        // Holds the next song, 119, and 104 twice. The next song must be left out and the repeat
        // dropped, so 104 appears once, ahead of the genre's 123.
        QVNHelper.Instance.CachePlaylists["similar"] =
            [.. new[] { 110, 119, 128, 104, 104 }.Select(id => new ConfigSongDataItem { qvnID = $"song-{id}" })];
        Assert.Equal([104, 123, 101, 103], SongSuggestions.After(played, next).Select(song => song.id));
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(104, 0, 3, 900, false, GameDriver.Song(104).qvnID);
        PlayerDataService.Instance.AddRuby(60, isDelay: false);
        // Having been played, 104 drops out although it is recommended, and 110 fills the fourth
        // place at the end.
        Assert.Equal([123, 101, 103, 110], SongSuggestions.After(played, next).Select(song => song.id));
    }

    [Fact]
    public void Clicks_that_were_meant_for_the_last_coins_do_not_leave_the_result()
    {
        ResultSamples.Finish(_game, stars: 3, score: 300, tiles: 40);
        // Taken while the button is there, so the same spot can be tapped before the new screen is
        // ready.
        var next = _game.PlaceOf("Next");
        _game.OpenScene(Scenes.Empty);
        SceneManager.Instance.OpenScene(Scenes.ResultUI);
        // Taps at every check until the screen stands and the transition is over, then once more.
        // None of these may start a game, while the deliberate tap that follows must.
        _game.Until(() =>
        {
            _game.Host.Tap(next);
            return SceneTree.Find<ResultSceneController>().Alive() && !SmoothSwichScene.Instance.IsUp;
        });
        _game.Host.Tap(next);
        Assert.False(SceneManager.Instance.IsGameComing);
        _game.Tap("Next");
        _game.WaitFor(Scenes.GamePlay);
    }

    [Fact]
    public void A_suggested_song_plays()
    {
        ResultSamples.Finish(_game, stars: 1, score: 300, tiles: 40);
        // Read before the tap, because the card goes with the scene. Its position, 1, must come
        // back in the song's location as "result.1".
        var song = SceneTree.FindAll<SongCardUGUI>().First(card => card.tempPos == 1).Model;
        _game.Tap("Suggestions/Play");
        _game.WaitFor(Scenes.GamePlay);
        Assert.Equal((song.id, "result.1"), (GlobalService.Instance.CurrentSongPlay!.id, GlobalService.Instance.detailedSongLocation));
    }
}
