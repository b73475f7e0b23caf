/*
 * Lists the samples of what a player meets around the start of a song: timing popups, a raised
 * line, tips and the challenge title. Each entry pairs a name with an action that brings a
 * GameDriver to that state, and some actions build on others, as DragLine does on FixLine. Saved
 * scores and preferences are written before LoadSong, so that the song opens with them.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

internal sealed class BeforeStartSamples : ISamples
{
    /// <summary>
    /// The checkpoint tip appears twice with the same action; Prepare raises the line for the
    /// second. The line height sample brings its own Leave, which presses Back twice.
    /// </summary>
    public Sample[] All =>
    [
        new("Timing/calibration", Calibrate),
        new("Timing/keep the value", AskToKeep),
        new("Timing/invitation", game => game.Open(Scenes.PerfectAreaOnboardingPopup, new MessagePopupData { showClose = true })),
        new("Timing/line", FixLine),
        new("Timing/line height", DragLine) { Leave = game => game.Host.PressKeys(Keys.Back, Keys.Back) },
        new("Play/high line", HighLine),
        new("Play/tip crowns", game => WithThreeStars(game)),
        new("Play/tip checkpoint", PresentCheckpoint),
        new("Play/tip checkpoint on a high line", PresentCheckpoint) { Prepare = _ => RaiseLine() },
        new("Play/challenge", Challenge),
    ];

    /// <summary>
    /// Stores a three-star result for song 101 before loading it, and returns the loaded scene so
    /// that callers can go on from there.
    /// </summary>
    public static GamePlaySceneController WithThreeStars(GameDriver game, int newSongs = 5)
    {
        AnalyticsHelper.SetAccummulatedCount("song_unlock", newSongs);
        var song = GameDriver.Song(101);
        song.singerName = "Original by Ada";
        song.types_S = SongTypes.UNLOCK_BY_VIDEO;
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(101, 0, 3, 900, false, song.qvnID);
        return game.LoadSong();
    }

    public static void PresentCheckpoint(GameDriver game)
    {
        AnalyticsHelper.SetAccummulatedCount("song_unlock", 5);
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(101, 0, 3, 900, false, GameDriver.Song(101).qvnID);
        GlobalService.Instance.isSkipCheckPointOnboarding = true;
        var tooltip = game.LoadSong().skipToCheckpoint.tooltip;
        // The tooltip comes up some time after loading, so wait for it and then give it one more
        // second.
        game.Until(() => tooltip.Active, what: "The tooltip");
        game.Run(1);
    }

    /// <summary>
    /// Both values are needed: the flag says that the line is fixed, the number where it stands.
    /// </summary>
    public static void RaiseLine()
    {
        Prefs.SetInt("PREF_IS_FIXED_PERFECT_LINE", 1);
        Prefs.SetFloat("PREF_PERFECT_LINE_POSITION", 0.4f);
    }

    private static void HighLine(GameDriver game)
    {
        Prefs.SetInt("song_start_total", 5);
        RaiseLine();
        game.LoadSong();
        game.Settle();
    }

    private static void Challenge(GameDriver game)
    {
        var title = game.LoadSong().songTitle;
        GlobalService.Instance.SetPlayMode(GAME_PLAY_MODE.CHALLENGE_MASTER);
        // The mode changes after the song was loaded, so the title has to be applied again to show
        // it.
        title.ApplySongTitle();
        game.Settle();
    }

    private static void Calibrate(GameDriver game) => game.Open(Scenes.SyncMusicPopup);

    private static void AskToKeep(GameDriver game)
    {
        Calibrate(game);
        // Changes the value first, so that going back has something to ask about.
        game.Tap("more");
        game.Press(Keys.Back);
    }

    private static void FixLine(GameDriver game)
    {
        ViewFramework.OpenScreen(nameof(PerfectAreaSettingPopup));
        game.Tap("fixed");
    }

    private static void DragLine(GameDriver game)
    {
        // The position is set from the fixed-line choice, so that has to be tapped first.
        FixLine(game);
        game.Tap("setPosition");
    }
}
