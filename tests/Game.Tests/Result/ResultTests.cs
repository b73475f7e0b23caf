/*
 * Tests what a finished game does to the player's profile and where the result screen leads next.
 * Finish stores the song, the earlier high score and the counters in shared state, opens the
 * result scene and waits until it stands; a test then reads the profile, settles again or uses the
 * scene's controller. Home returns to the song list and goes between two games of one test. The
 * driver is created with the test object and disposed with it.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Result;

/// <summary>Games are given by their counters here; how they come about is tested with the board.</summary>
public sealed class ResultTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    [Fact]
    public void A_game_is_settled_once_and_found_after_a_restart()
    {
        Finish(101, star: 5, score: 1200, tiles: 100);
        // Experience of five: 35, and as much again for the first time.
        Assert.Equal((2, 1200, 5, 2),
            (Profile.Level, Profile.SongData["101"].score, Profile.SongData["101"].star, Profile.SongData["101"].crown));
        Assert.Equal((10 + 100, 5), (Profile.Coin, Profile.Ruby));
        // The screen has already settled this game, so a second call still returns a result but
        // must leave the coins at 110.
        Assert.NotNull(GameResult.Settle());
        Assert.Equal(110, Profile.Coin);

        _game.Restart(kill: true);
        Assert.Equal((2, 110, 5, 1200), (Profile.Level, Profile.Coin, Profile.Ruby, Profile.SongData["101"].score));
        Assert.True(SongOffer.Of(GameDriver.Song(115)).IsOpen);
    }

    /// <summary>The purse that the screen includes has a chip with the same id.</summary>
    [Fact]
    public void The_coins_of_a_game_stand_among_its_figures()
    {
        Finish(101, star: 1, score: 300, tiles: 40);
        // Comparing the winnings with the whole purse works because the player had no coins before
        // this game.
        var won = ResultSceneController.Instance!.coins;
        Assert.Equal((Profile.Coin, "+"), (won.Value, won.Prefix));
    }

    [Fact]
    public void A_suggested_song_can_be_chosen_only_once()
    {
        Finish(101, star: 1, score: 300, tiles: 40);
        _game.Until(() => GameDriver.CanReach("Suggestions/Play"));
        GameDriver.ChooseSong(GameDriver.Song(102));
        _game.Host.Step(3);
        // The button must be out of reach before the play scene arrives, or a second tap could
        // choose another song.
        Assert.False(GameDriver.CanReach("Suggestions/Play"));
        _game.WaitFor(Scenes.GamePlay);
        Assert.False(SmoothSwichScene.Instance.objBG!.Node.Active);
    }

    [Fact]
    public void A_worse_game_keeps_the_record()
    {
        Finish(101, star: 3, score: 900, tiles: 50);
        Home();
        Finish(101, star: 1, score: 300, tiles: 10);
        Assert.False(GameResult.Settle()!.IsNewBest);
        Assert.Equal((900, 3), (Profile.SongData["101"].score, Profile.SongData["101"].star));
    }

    [Fact]
    public void Stars_that_a_checkpoint_brings_along_earn_no_experience_and_no_quests_again()
    {
        var row = ConfigManager.Instance.configDailyQuest!.records.First(row => row.paramEffect == "FINISH_SONG");
        var quest = new DailyQuest { id = row.id, target = 5 };
        // The test keeps the quest object it puts into the profile, so it can read the progress
        // from it after later games.
        Profile.SyncLocalData.dailyQuests!.quests = [quest];
        Finish(101, star: 3, score: 900, tiles: 50);
        Home();
        Finish(101, star: 3, score: 900, tiles: 0, startStar: 3);
        Assert.Equal((0, 1), (GameResult.Settle()!.Experience, quest.progress));
        Home();
        // One star more than the three brought along: experience is 20 where the game before gave
        // 0, and the quest stays at 1.
        Finish(101, star: 4, score: 900, tiles: 20, startStar: 3);
        Assert.Equal((20, 1), (GameResult.Settle()!.Experience, quest.progress));
    }

    [Fact]
    public void The_next_song_is_one_that_can_be_played()
    {
        var songs = ConfigManager.Instance.configSongData!;
        // From easy to hard, then past the closed ones to the children's songs.
        List<int> next = [101];
        while (next.Count < 13) next.Add(NextSong.After(songs.GetSongDataItemById(next[^1])!).id);
        // Twelve different songs and then 101 again: following the next song runs in a circle.
        Assert.Equal([101, 103, 104, 102, 105, 120, 111, 112, 118, 119, 121, 123, 101], next);

        // Set beforehand so that the last check shows the click replacing it with "result.0".
        GlobalService.Instance.detailedSongLocation = "home.3";
        Finish(101, star: 1, score: 300, tiles: 10);
        Assert.Equal(103, NextSong.After(new() { id = LocalSong.START_ID, types_S = SongTypes.AUTO_GENERATED }).id);
        ResultSceneController.Instance!.OnNextClick();
        Assert.Equal((103, "result.0"), (GlobalService.Instance.CurrentSongPlay!.id, GlobalService.Instance.detailedSongLocation));
    }

    private void Home()
    {
        ResultSceneController.Instance!.Menu();
        // Menu merely starts the change of scene; waiting for a card and for an idle scene manager
        // keeps the next Finish from opening a scene in the middle of it.
        _game.Until(() => SceneTree.Find<SongCardUGUI>() != null && !SSSceneManager.Instance!.M_IsBusy, what: "The song list");
    }

    private void Finish(int song, int star, int score, int tiles, int startStar = 0)
    {
        GlobalService.Instance.SetSongToPlay(ConfigManager.Instance.configSongData!.GetSongDataItemById(song)!, "", GAME_PLAY_MODE.NORMAL,
            "");
        // Read before the new game is settled, with 0 for a song without an entry; in the test of
        // a worse game, 300 is thus measured against 900.
        GlobalService.Instance.lastHighscore = Profile.SongData.GetValueOrDefault(song.ToString())?.score ?? 0;
        (Counter.startStar, Counter.star, Counter.score, Counter.tile_hit) = (startStar, star, score, tiles);
        SceneManager.Instance.OpenScene(Scenes.ResultUI);
        _game.Until(() => ResultSceneController.Instance != null && !SSSceneManager.Instance!.M_IsBusy, what: "The result");
    }
}
