/*
 * Checks how the loading screen picks its look from an option string and from counts kept between
 * games. One test repeats the build and count steps directly; the other loads a real song and
 * reads the counts afterwards.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public sealed class LoadingLookTests
{
    /// <summary>
    /// Each digit is one round. With "2" the look changes in the third round, after two counted
    /// games. With "0|5,7,9" it is changed from the start, and the index runs 1, 2, 0, 1 over the
    /// three entries.
    /// </summary>
    [Theory]
    [InlineData("2", "0011", "0000")]
    [InlineData("0|5,7,9", "1111", "1201")]
    [InlineData("x|1,2", "1111", "0000")]
    [InlineData("0|1|2|3", "0000", "0000")]
    public void The_look_changes_after_the_games_that_the_option_names(string option, string looks, string indexes)
    {
        using var game = new GameDriver();
        AbtestController.Instance.GetModelAb(ABName.AB_CHANGE_LOADING_SONG)!.listData = [option];
        for (var round = 0; round < looks.Length; round++)
        {
            var screen = Template.Find("Gameplay/Loading").Build<ChangeLoadingSong>();
            ChangeLoadingSong.SetCountIndexLoadingNormal();
            ChangeLoadingSong.SetCountLoadingChangeSong();
            Assert.Equal((looks[round] - '0', indexes[round] - '0'), (screen.stateHint.Index, Prefs.GetInt("LoadingScreenMainMenuIndex")));
        }
    }

    [Fact]
    public void The_play_screen_counts_its_game_and_its_hint()
    {
        // A damaged hint number must not keep the game from opening.
        using var game = new GameDriver(prepare: _ => Prefs.SetInt("SHOWED_HINT_NUMBER", -1));
        // The loading cover is inactive once the song is ready, so inactive nodes must be searched
        // too.
        var icons = game.LoadSong().canvasGroup.Node.GetInChildren<SongLoadingScreenConfig>(includeInactive: true)!;
        Assert.Equal((1, 1), (ChangeLoadingSong.GetCountLoadingChangeSong, GameConsts.HINT_GAMEPLAY));
        Assert.Equal(["Stars", "Crowns", "Coins"],
            icons.iconviews.FindAll(static view => view.Node.Active).Select(static view => view.label.Text));
    }
}
