/*
 * Follows a player who only touches the screen, from the song list through games and results and
 * over a restart. Begin taps the start tile until a game runs, and Play builds on it to hit a few
 * tiles, end the game by a message and return the score. The other tests play a song to its own
 * end to check the rewards, or press Escape as the result appears.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Home;

/// <summary>The player's way round by touches alone: the list, a game, its result, the next game, and again after a restart.</summary>
public sealed class RoundTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_player_goes_from_song_to_song_and_finds_everything_again()
    {
        _game.Tap("Play");
        var score = Play("Ode to Joy");
        // The result must show the score that Play read from the counter, and offer the song that
        // the next Play expects.
        Assert.Equal((score, "Canon in D"),
            ((int)ResultSceneController.Instance!.score.Value, ResultSceneController.Instance.nextTitle.Text));
        _game.Tap("Next");
        Play("Canon in D");
        _game.Tap("Home");
        _game.Until(() => GameDriver.IsOpen(Scenes.MergeSceneUI_3), what: "The song list");
        var coins = PlayerDataService.Instance.GetCoin();

        _game.Restart();
        Assert.Equal(coins, PlayerDataService.Instance.GetCoin());
        // The card shows the best score with group separators, hence the N0 format.
        Assert.Contains(score.ToString("N0"), SceneTree.Find<SongCardUGUI>()!.best.Text);
    }

    /// <summary>
    /// Doubling turns 30 points of experience into 60; level 2 with 10 left over means that the
    /// first level takes 50.
    /// </summary>
    [Theory]
    [InlineData(false, 1, 30)]
    [InlineData(true, 2, 10)]
    public void A_song_played_to_its_end_brings_stars_coins_and_experience(bool isDouble, int level, int experience)
    {
        if (isDouble) PlayerDataService.Instance.UpdateStateDailyRewardAds(true);
        _game.Tap("Play");
        Begin("Ode to Joy");
        new ScriptedPlayer(_game.Host, GamePlayCore.Instance).PlayUntil(() => GameDriver.IsOpen(Scenes.ResultUI));
        var record = PlayerDataService.Instance.GetPlayerData().SongData["101"];
        Assert.Equal((3, Counter.score), (record.star, record.score));
        Assert.True(PlayerDataService.Instance.GetCoin() > 10);
        Assert.Equal((level, experience), (LevelProgress.Now.Level, LevelProgress.Now.Done));
    }

    [Fact]
    public void An_Escape_that_comes_just_after_the_end_of_a_song_does_not_skip_its_result()
    {
        _game.PlaySong().QuitGame();
        // Waits only for the scene to be current and idle, so that Escape arrives as early as it
        // can.
        _game.Until(() => SceneManager.Instance.CurrentScene == Scenes.ResultUI && GameDriver.IsIdle);
        _game.Host.PressKey("Escape");
        _game.Run(2);
        Assert.True(GameDriver.IsOpen(Scenes.ResultUI));
    }

    /// <summary>Taps where the start tile is, until the game begins by it.</summary>
    private GamePlayCore Begin(string song)
    {
        // TapStartTile is called again until it reports success, since the tile may not be there
        // yet.
        _game.Until(_game.TapStartTile, what: "The game");
        Assert.Equal(song, GlobalService.Instance.CurrentSongPlay!.songName);
        return GamePlayCore.Instance;
    }

    /// <summary>Hits a few tiles, ends the game, and waits until its result has been told.</summary>
    private int Play(string song)
    {
        // Waiting until no touch is down keeps the game from ending in the middle of a held tile.
        new ScriptedPlayer(_game.Host, Begin(song)).PlayUntil(() => Counter.tile_hit >= 5 && Touches.Count == 0);
        MessageBus.Annouce(new Message(MessageBusType.EndGame, "test"));
        _game.Until(() => GameDriver.IsOpen(Scenes.ResultUI), what: "The result");
        // Gives the result time to count up, as the caller compares the score on show.
        _game.Run(3);
        return Counter.score;
    }
}
