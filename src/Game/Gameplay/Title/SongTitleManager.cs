using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The song's title before the first tap. It shares the card of <see cref="UIBoost"/>, which shows the stars and hides the card when
/// the game starts; this class chooses the layout and the wording, and adds the challenge scores and the mark of a video song.
/// </summary>
public sealed class SongTitleManager : Component
{
    private const string Original = "Original by ";

    public UIBoost card = null!;
    public UiText lbBestScoreChallenge = null!;
    public UiText lbWorldScoreChallenge = null!;
    public Node videoSongObj = null!;
    public Node challengeObj = null!;
    public Node normalObj = null!;

    /// <summary>"Normal" shows title and score only, "SongPanel" also artist and stars.</summary>
    public UiStates songTitleVS = null!;

    private ThemeController? _currentTheme;

    public static bool ShowSongPanelOnBottom => true;

    public void SetCurrentTheme(ThemeController? theme) => _currentTheme = theme;

    public void ApplySongTitle()
    {
        var isChallenge = GlobalService.Instance.IsChallengeMode;
        challengeObj.Active = isChallenge;
        normalObj.Active = !isChallenge;
        InitUISong(isChallenge);
    }

    public void InitUISong(bool isChallenge)
    {
        if (GlobalService.Instance.CurrentSongPlay is not { } song) return;
        if (isChallenge) InitChallengeModeUI();
        else InitNormalUI(song);
    }

    /// <summary>Puts a value at its named place in a text, or behind a text that has none.</summary>
    private static string Fill(string key, string place, string value) =>
        Localization.Get(key) is var text && text.Contains(place) ? text.Replace(place, value) : text + value;

    private static int BestScore(ConfigSongDataItem song)
    {
        if (PlayerDataService.Instance.GetSongData(song) is not { } record) return 0;
        if (record.scoreMult == 0) record.scoreMult = record.score;
        return Math.Max(0, MultiplierSystem.Instance.IsUsingMultiplier ? record.scoreMult : record.score);
    }

    private void InitNormalUI(ConfigSongDataItem song)
    {
        // The choice of tiles needs the room.
        var isShort = !ConfigABThemeSelection.RunSelectionThemeV2
            && (_currentTheme is { canSwitchTileSet: true } || ConfigABThemeSelection.RunSelectionTheme
            || ConfigABThemeSelection.RunSelectionThemeTiles);
        songTitleVS.Set(isShort ? "Normal" : "SongPanel", animated: false);
        card.textHighscore.SetMarkup("{0}: <color=Gold>{1}</color>", Localization.Get("676"), $"{BestScore(song):N0}");
        card.textSongName.text = isShort ? song.songName
            : Localization.Has("657") ? Fill("657", "[song]", song.songName) : "Song: " + song.songName;
        card.textArtist.text = song.singerName.Contains(Original) ? Fill("639", "[author]", song.singerName.Replace(Original, ""))
            : song.singerName;
        var player = PlayerDataService.Instance;
        videoSongObj.Active = song.UnlockWithVideo && !player.IsSongPurchased(song) && !player.GetVipPass()
            && AbtestController.Instance.GetOptionAb(ABName.AB_UNLOCK_SONG_WATCH_1_VIDEO) < 0;
    }

    private void InitChallengeModeUI()
    {
        var mode = GlobalService.Instance.PlayMode;
        songTitleVS.Set("Normal", animated: false);
        lbBestScoreChallenge.Text = Fill("134", "[score]", $"{ChallengeBestScore.Mine.GetBestScoreByType(mode):N0}");
        lbWorldScoreChallenge.Text = Fill("132", "[score]", $"{ChallengeBestScore.World.GetBestScoreByType(mode):N0}");
    }
}
