/*
 * Supplies the named states of the play screen as samples, each with a method that brings a
 * GameDriver there. The methods build on one another: Checkpoint ends in Start, ComeBack begins
 * with Running, and the three continue samples meet in the shorter Lose. Groups, records and
 * options are set before the song is loaded, because the game takes them up from there. The
 * continue samples also carry a Leave step, which closes the offer they end on.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

internal sealed class PlaySamples : ISamples
{
    public Sample[] All =>
    [
        new("Play/loading", Loading),
        new("Play/loading as a record", Loading) { Prepare = _ => Prefs.SetInt(ChangeLoadingSong.COUNT_LOADING_CHANGE_SONG, 3) },
        new("Play/load-error", LoadError),
        new("Play/start", Start),
        new("Play/checkpoint", Checkpoint),
        new("Play/running", Running),
        new("Play/minimised", ComeBack),
        new("Play/quit", Quit),
        new("Play/endless-offer", EndlessOffer),
        new("Play/continue", LoseAndWait) { Leave = game => game.Tap("CloseLater") },
        new("Play/continue-rectangle", LoseToRectangle) { Leave = GiveUp },
        new("Play/continue-tile", game => Lose(game, "AB_CONTINUE_TILE")) { Leave = GiveUp },
    ];

    /// <summary>A shipped song loads too fast to be seen, so its cover is put back.</summary>
    private static void Loading(GameDriver game)
    {
        var cover = game.LoadSong().canvasGroup;
        cover.Node.Active = true;
        cover.Alpha = 1;
        // The parts of the cover have faded on their own, so the parent's alpha is not enough.
        // Children without a group are skipped.
        foreach (var part in cover.Node.Children) part.Get<UiGroup>()?.Alpha = 1;
        game.Settle();
    }

    private static void LoadError(GameDriver game)
    {
        var song = GameDriver.Song(101);
        song.urlNoteData = "https://songs.example/missing.mid";
        GameDriver.ChooseSong(song);
        // The pattern is also false while the controller does not exist, so the wait covers both
        // the opening of the screen and the failed load.
        game.Until(() => SceneTree.Find<GamePlaySceneController>() is { buttonsGroup.Active: true }, what: "The error");
        game.Settle();
    }

    private static void Start(GameDriver game)
    {
        game.LoadSong();
        game.Settle();
    }

    private static void Checkpoint(GameDriver game)
    {
        // All of this must stand before Start loads the song; set later, the checkpoint would not
        // be offered on this screen.
        ConfigManager.Instance.configsFrb!.enableIAP = true;
        BoardGame.Join("AB_CHECKPOINT", "");
        BoardGame.Join("AB_REWARD_ADS_CHECKPOINT", "1");
        AnalyticsHelper.SetAccummulatedCount("song_unlock", 5);
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(101, 0, 4, 900, false, "");
        Start(game);
    }

    private static void Running(GameDriver game)
    {
        // Autoplay hits the tiles, so the song is still running when four of them are counted.
        game.PlaySong().isAutoplay = true;
        game.Until(() => Counter.tile_hit >= 4);
    }

    /// <summary>The window was minimised amid the song.</summary>
    private static void ComeBack(GameDriver game)
    {
        Running(game);
        World.SetPaused(true);
        World.SetPaused(false);
        game.Settle();
    }

    private static void Quit(GameDriver game)
    {
        game.PlaySong();
        game.Press(Keys.Back);
        game.Until(() => Overlays.Any, 1, "The question");
    }

    private static void EndlessOffer(GameDriver game)
    {
        // The popup needs its three callbacks, but a sample only shows it, so they do nothing.
        game.LoadSong().ShowEndlessPopup(() => { }, () => { }, () => { });
        game.Settle();
    }

    private static void LoseAndWait(GameDriver game)
    {
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(101, 0, 2, 300, false, "");
        Lose(game);
        // The close button comes later than the popup, and Leave needs to tap it.
        game.Until(() => GameDriver.CanReach("CloseLater"), 2, "The close button");
    }

    private static void LoseToRectangle(GameDriver game)
    {
        AbtestController.Instance.GetModelAb(ABName.AB_CONTINUE_V2)!.focusOp = 0;
        Lose(game);
    }

    private static void Lose(GameDriver game, string test)
    {
        BoardGame.Join(test, "");
        Lose(game);
    }

    private static void Lose(GameDriver game)
    {
        // Nobody hits a tile, so the song is lost by itself and the offer opens.
        game.PlaySong();
        game.WaitFor(Scenes.ContinuePopupABApr1);
    }

    /// <summary>Each press shortens the count-down.</summary>
    private static void GiveUp(GameDriver game)
    {
        // Stops as soon as the offer has closed, so that a spare Back does not act on the screen
        // that follows.
        for (var i = 0; i < 3 && ContinuePopUpAB_Apr1.isActivePopup; i++) game.Host.PressKey(Keys.Back);
        game.Settle();
    }
}
