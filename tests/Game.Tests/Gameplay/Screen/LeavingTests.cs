/*
 * Checks what is saved, asked and opened when a player leaves a game, at different moments: while
 * it loads, before the first tap, amid the song and after a revive. The tests share one PlayScreen
 * field, but xUnit builds a new instance of the class for each test and disposes it afterwards, so
 * no game carries over. Back presses the key and gives the popup time to come or go; Question then
 * finds the popup that is open.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

/// <summary>The ways out of a game: the back key, closing the window, the end of the forced tutorial.</summary>
public sealed class LeavingTests : IDisposable
{
    private readonly PlayScreen _game = new();

    private static GamePlayCore Core => PlayScreen.Core;
    /// <summary>
    /// Throws when no popup is open, so a test that expected a question fails with a clear message.
    /// </summary>
    private static MessagePopup Question => SceneTree.Find<MessagePopup>() ?? throw new InvalidOperationException("Nothing is asked.");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_back_key_asks_and_no_goes_back_to_what_was_before()
    {
        PlayScreen.Choose(PlayScreen.Song(101));
        _game.Host.Until(() => PlayScreen.IsUncovered, 60, "The board");
        // The hints on the board must name the chosen keys in the order of the lanes.
        Assert.Equal(LaneKeys.Chosen,
            SceneTree.Find<LaneKeyHints>()!.labels.Where(label => label.Node.ActiveInHierarchy).Select(label => label.Text));
        Back();
        // None of the lane keys may reach the board behind the question. The check comes after the
        // answer no, when a start would show.
        foreach (var key in LaneKeys.Chosen) _game.Host.PressKey(key);
        Question.OnNoBtnClicked();
        _game.Host.Run(1);
        Assert.False(Core.isPlaying);

        Assert.True(_game.TakesTap());
        Back();
        Assert.False(Core.isPlaying);
        // It goes on by a tap, like a game that was minimised.
        Back();
        // The second Back closes the question without resuming the song: the resume note is up,
        // and a lane key is needed to go on.
        Assert.Equal((false, true), (Core.isPlaying, Core.noteResume!.Active));
        _game.Host.PressKey(LaneKeys.Chosen[0]);
        Assert.True(Core.isPlaying);

        Back();
        Question.OnYesBtnClicked();
        _game.Host.Until(() => PlayScreen.IsOpen(Scenes.ResultUI), what: "The result");
        // Another try needs the song; the home does not.
        Assert.True(SP.isReadyToPlay);
        _game.Driver.Tap("Home");
        _game.Driver.WaitFor(Scenes.MergeSceneUI_3);
        Assert.False(SP.isReadyToPlay);
    }

    [Fact]
    public void A_song_that_is_left_before_its_start_has_no_result()
    {
        PlayScreen.Choose(PlayScreen.Song(101));
        _game.Host.Until(() => PlayScreen.IsUncovered, 60, "The board");
        Back();
        Assert.Equal(Localization.Get("game.leave"), Question.content.Text);
        Question.OnYesBtnClicked();
        _game.Host.Step(2);
        Assert.False(_game.TakesTap());
        // Waits for the first screen that is not the game, so a result that opened on the way home
        // would be caught.
        _game.Host.Until(() => SceneManager.Instance.CurrentScene != Scenes.GamePlay, what: "The next screen");
        Assert.Equal(Scenes.MergeSceneUI_3, SceneManager.Instance.CurrentScene);
    }

    /// <summary>
    /// The song is lost because nothing is hit. After the revive the game stands still until a tap,
    /// and a no to the question must return to that state.
    /// </summary>
    [Fact]
    public void No_does_not_start_a_revived_game_that_waits_for_its_tap()
    {
        _game.Play(PlayScreen.Song(101));
        _game.Host.Until(() => ContinuePopUpAB_Apr1.isActivePopup, what: "The offer");
        _game.Host.Run(0.5);
        var offer = SceneTree.Find<ContinuePopUpAB_Apr1>()!;
        Assert.Equal("game.missed", offer.title.Key);
        offer.ContinueGameFreeForVip();
        _game.Host.Run(1);
        Back();
        Question.OnNoBtnClicked();
        Assert.False(Core.isPlaying);
    }

    [Fact]
    public void A_loading_song_that_is_being_left_neither_begins_nor_asks()
    {
        PlayScreen.Choose(PlayScreen.Song(101));
        _game.Host.Until(() => SceneTree.Find<GamePlaySceneController>() != null, what: "The screen");
        // The home waits for tables that are being read anew.
        var table = LazyConfigLoader.listConfig["test"] = new StepConfig();
        // Switches on the waiting for the unparsed table, which holds back the home screen while
        // the song goes on loading to 100%.
        LazyConfigLoader.Instance.IsUsingLazyConfigLoader = true;
        PlayScreen.Screen.OnClick_Home();
        _game.Host.Until(() => PlayScreen.Screen.textPercent.Text == "100%", what: "The song");
        _game.Host.Run(2);
        Back();
        Assert.Equal((false, null), (PlayScreen.IsUncovered, SceneTree.Find<MessagePopup>()));
        // Releases the home screen, which shows that the request to leave was kept through the
        // wait.
        table.isParsed = true;
        _game.Host.Until(() => PlayScreen.IsOpen(Scenes.MergeSceneUI_3), what: "The home screen");
    }

    [Fact]
    public void Closing_the_window_saves_what_the_game_has_won()
    {
        _game.Play(PlayScreen.Song(101));
        Core.isAutoplay = true;
        _game.Host.Until(() => Counter.star == 1, 90, "The first star");
        // Kept before the restart, to be compared with the record that is read afterwards.
        var score = Counter.score;
        _game.Driver.Restart();
        var record = PlayerDataService.Instance.GetPlayerData().SongData["101"];
        Assert.Equal((1, score), (record.star, record.score));
    }

    /// <summary>
    /// Both marks of the forced tutorial are set during a running game. Quitting must skip the
    /// result, open the home screen and reset the stored state to 0.
    /// </summary>
    [Fact]
    public void The_forced_tutorial_ends_at_home()
    {
        _game.Play(PlayScreen.Song(101));
        PlayerDataService.Instance.SetTutorialState(true);
        Prefs.SetInt("PREF_FORCE_TUTORIAL_STATE", 1);
        Core.QuitGame();
        _game.Host.Until(() => PlayScreen.IsOpen(Scenes.MergeSceneUI_3), what: "The home screen");
        Assert.Equal(0, Prefs.GetInt("PREF_FORCE_TUTORIAL_STATE"));
    }

    /// <summary>
    /// Half a second lets a popup open or close before the caller looks for it.
    /// </summary>
    private void Back()
    {
        _game.Host.PressKey(Keys.Back);
        _game.Host.Run(0.5);
    }
}
