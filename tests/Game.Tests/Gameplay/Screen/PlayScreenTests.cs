/*
 * Plays whole games through PlayScreen, from the choice of a song to its result, and covers loads
 * that fail or do not arrive. The usual path is Choose, a wait until the board is uncovered or the
 * tile takes a tap, and then play by autoplay or a loss by doing nothing. Time is simulated: Run
 * and Until advance the host, so checks must follow the step that lets a change happen. Counter,
 * Prefs and the singletons are static and are read directly.
 */
using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class PlayScreenTests
{
    [Fact]
    public void A_chosen_song_loads_starts_with_a_tap_and_ends_in_the_result()
    {
        using var game = new PlayScreen();
        PlayScreen.Choose(PlayScreen.Song(101));
        game.Host.Until(() => PlayScreen.IsUncovered, 60, "The board");
        Assert.Equal("100%", PlayScreen.Screen.textPercent.Text);

        Assert.True(game.TakesTap());
        // The record of the song exists from the moment the game starts, with a score of 0.
        Assert.Equal(0, PlayerDataService.Instance.GetPlayerData().SongData["101"].score);
        PlayScreen.Core.isAutoplay = true;
        game.Host.Run(20);
        // After 20 seconds the clock that moves the tiles may differ from the sound by 0.1 seconds
        // at most, or taps would no longer fit the music.
        Assert.Equal(PlayScreen.Core.elapsedTime, PlayScreen.Core.GetAudioTime(), 0.1);
        game.Host.Run(PlayScreen.Core.GetAudioLength());
        // The offer to go on has run out by now.
        Assert.Equal(3, Counter.star);
        game.Host.Until(() => PlayScreen.IsOpen(Scenes.ResultUI), what: "The result");
        // The play screen must be gone from the tree, not merely hidden.
        Assert.Null(SceneTree.Find<GamePlaySceneController>(includeInactive: true));
    }

    [Fact]
    public void The_first_game_of_a_new_player_is_reported_from_its_start_to_its_end()
    {
        using var game = new PlayScreen();
        Prefs.SetInt(GameConsts.IS_NEW_USER, 0);
        AbtestController.Instance.GetModelAb(ABName.AB_TUT_IMPROVEMENT)!.focusOp = -1;
        var events = new List<string>();
        LogV2.GetListTagHash.Add(LogV2Type.EVENT_ANALYTICS);
        // Spaces become underscores before the match, so one pattern finds the names however they
        // are written. Only the matched names are kept, not the rest of the message.
        LogV2.OnLogCallback += (_, _, message) => events.AddRange(
            Regex.Matches($"{message}".Replace(' ', '_'), @"FN_(Song_(\d+s|End_[A-Z][a-z]+)|Tutorial_Start)|playback_session_end").Select(
                match => match.Value));
        game.Play(PlayScreen.Song(101));
        Assert.Equal(1, GlobalService.Instance.songStartEachSession);
        PlayScreen.Core.isAutoplay = true;
        // Just over 30 seconds, so that the marks at 15 and 30 seconds are both passed and no
        // later one is.
        game.Host.Run(31);
        PlayScreen.Core.QuitGame();
        game.Host.Run(15);
        // Distinct keeps the order of first appearance, so the sequence is checked while repeated
        // reports are allowed.
        Assert.Equal(
            ["FN_Tutorial_Start", "FN_Song_15s", "FN_Song_30s", "playback_session_end", "FN_Song_End_Tutorial", "FN_Song_End_All"],
            events.Distinct());
    }

    [Fact]
    public void A_fixed_perfect_line_stands_where_the_player_put_it_and_a_new_tile_set_leaves_one_lose_mark()
    {
        using var game = new PlayScreen();
        BoardGame.Join("AB_PERFECT_LINE_OPTIMIZATION2", "");
        Prefs.SetInt("PREF_IS_FIXED_PERFECT_LINE", 1);
        Prefs.SetFloat("PREF_PERFECT_LINE_POSITION", 0.4f);
        game.Play(PlayScreen.Song(101));
        Assert.Equal(0.4f, PlayScreen.Core.cam.WorldToViewport(PlayScreen.Core.perfectLine.WorldPosition).Y, 0.001f);

        PlayScreen.Core.ReloadTileSet();
        game.Host.Step();
        // Counts inactive renderers too: the mark of the former tile set must be removed, not
        // hidden beside the new one.
        Assert.Single(GamePlayLoseLogic.Instance.Node.AllInChildren<SpriteRenderer>(includeInactive: true));
    }

    [Fact]
    public void A_game_that_has_ended_cannot_be_started_while_the_result_opens()
    {
        using var game = new PlayScreen();
        game.Play(PlayScreen.Song(101));
        // Ends the game over the message bus as a quit by the player would. Two steps later the
        // result is still opening, and a tap on the start tile must not begin the game again.
        MessageBus.Annouce(new Message(MessageBusType.EndGame, "user_quit"));
        game.Host.Step(2);
        Assert.False(game.TakesTap());
        game.Host.Until(() => PlayScreen.IsOpen(Scenes.ResultUI), what: "The result");
    }

    [Fact]
    public void A_game_that_went_on_after_a_loss_is_praised_as_a_comeback()
    {
        using var game = new PlayScreen();
        game.Play(PlayScreen.Song(101));
        game.Host.Until(() => ContinuePopUpAB_Apr1.isActivePopup, what: "The offer");
        SceneTree.Find<ContinuePopUpAB_Apr1>()!.ContinueGameFreeForVip();
        game.Host.Run(1);
        Assert.Equal(1, Counter.continue_count);
        // The texts for a comeback are numbers 6 to 9, and the one revive counted above leads to
        // that range.
        Assert.InRange(Counter.GetTextStateWhenFinishSong(), 6, 9);
    }

    [Fact]
    public void A_song_that_cannot_be_loaded_says_why_and_can_be_tried_again_or_left()
    {
        using var game = new PlayScreen();
        var song = PlayScreen.Song(101);
        // The working address is kept so that the last try can succeed. The first retry still uses
        // the broken one, which shows that the error can come twice.
        var chart = song.urlNoteData;
        song.urlNoteData = "https://songs.example/missing.mid";
        PlayScreen.Choose(song);
        game.Host.Until(() => SceneTree.Find<GamePlaySceneController>() is { buttonsGroup.Active: true }, what: "The error");
        Assert.Equal(Localization.Get("140"), PlayScreen.Screen.textLoading.Text);

        PlayScreen.Screen.OnClick_Retry();
        game.Host.Until(() => PlayScreen.Screen.buttonsGroup.Active, what: "The second error");
        song.urlNoteData = chart;
        PlayScreen.Screen.OnClick_Retry();
        // The buttons must go as soon as the retry begins; the wait above would otherwise not tell
        // a new error from the old one.
        Assert.False(PlayScreen.Screen.buttonsGroup.Active);
        game.Host.Until(() => PlayScreen.IsUncovered, what: "The board");
        Assert.True(game.TakesTap());
    }

    [Fact]
    public void Hints_take_turns()
    {
        using var game = new GameDriver(20);
        var hints = ConfigManager.Instance.hints!;
        // Starts at the last hint. That one is shown, and the number then wraps to 0 instead of
        // running past the end of the list.
        PlayerDataService.Instance.showedHintNumber = hints.Count - 1;
        var screen = game.LoadSong();
        Assert.Equal((Localization.Get(hints[^1]), 0), (screen.hint.Text, PlayerDataService.Instance.showedHintNumber));
    }

    /// <summary>
    /// Covers a load that fails at once and one that gets no answer at all. Back must lead to the
    /// song list from both.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_way_home_is_open_from_an_error_and_from_a_song_that_does_not_arrive(bool isSilent)
    {
        using var game = new PlayScreen();
        var song = PlayScreen.Song(101);
        song.urlNoteData = "https://songs.example/missing.mid";
        if (isSilent)
        {
            Device.HasNetwork = static () => true;
            Device.IsForcedOffline = false;
            // The answer does not come until the call is cancelled, like a server that stays
            // silent.
            WebCall.Transport = static (_, cancel) =>
                Task.Delay(Timeout.Infinite, cancel).ContinueWith<HttpResponseMessage>(_ => throw new HttpRequestException(), cancel);
        }

        PlayScreen.Choose(song);
        // In the failing case this waits for the error buttons; in the silent case they must be
        // absent, so the open screen is enough. IsOpen comes first because Screen throws while
        // there is no play screen.
        game.Host.Until(() => PlayScreen.IsOpen(Scenes.GamePlay) && PlayScreen.Screen.buttonsGroup.Active != isSilent, what: "The error");
        game.Host.Run(0.5);
        game.Host.PressKey(Keys.Back);
        game.Host.Until(() => PlayScreen.IsOpen(Scenes.MergeSceneUI_3) && SceneTree.Find<SongCardUGUI>() != null, what: "The song list");
    }
}
