/*
 * Presents a single song and starts it at the press of a button. OnEnable picks the song, OnStart
 * writes it to the labels, and PlaySong hands it to FirstRun.Play once the permission step calls
 * back.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The welcome: the first song and one button that plays it.</summary>
public sealed class OnBoardingUGUI : SSController
{
    public SongCover? cover;
    public UiText? title;
    public UiText? artist;

    /// <summary>
    /// Goes false at the first accepted press and is not set again, so a double tap cannot start
    /// the game twice.
    /// </summary>
    private bool _canPlay = true;
    private ConfigSongDataItem? _song;

    public override void OnEnable()
    {
        base.OnEnable();
        var session = GlobalService.Instance;
        session.detailedSongLocation = session.GetDetailSongLoc(0, "tutorial");
        AnalyticsHelper.LogOnBoarding("Wellcome Scene");
        var isShort = FirstRun.Flow.newSong1m && !PlayerDataService.Instance.isTutorialDone;
        // The tutorial table serves only the short flow of a player who has not finished the
        // tutorial. If it is empty, or the flow is another, the first main song is taken; with
        // both tables empty the song is null and the labels keep their text.
        _song = (isShort ? FirstRun.TutorialSongs.FirstOrDefault() : null) ?? FirstRun.MainSongs.FirstOrDefault();
        AdsHelperV2.HideBanner();
        StartRoutine(TakeOverFromSplash());
    }

    public override void OnStart()
    {
        base.OnStart();
        if (_song == null) return;
        cover.IfAlive()?.Fill(_song);
        if (title.Alive()) title.Text = _song.songName;
        if (artist.Alive()) artist.Text = _song.singerName;
    }

    public override void OnKeyBack() => SceneManager.Instance.QuitGame();

    /// <summary>
    /// Logs the button's own event and then plays; PlaySong can also be bound by itself, without
    /// that event.
    /// </summary>
    [Bindable]
    public void OnPlayButton()
    {
        LogClickPlayBtn();
        PlaySong();
    }

    [Bindable]
    public void PlaySong()
    {
        FirstRun.LogIfNew("FN Tutorial Play Click");
        // A press without a song is logged but leaves _canPlay true.
        if (!_canPlay || _song is not { } song) return;
        _canPlay = false;
        RuntimePermission.Ensure(() => FirstRun.Play(song), static () => FirstRun.LogIfNew("FN Permission Start"));
    }

    [Bindable]
    public void LogClickPlayBtn() => AnalyticsHelper.LogNormalAnalytic("Tutorial_btn_play");

    [Bindable]
    public void LogClickOutPlayBtn() => AnalyticsHelper.LogNormalAnalytic("Tutorial_out_play");

    /// <summary>The splash fades and ends by itself once this screen is open.</summary>
    private static IEnumerator TakeOverFromSplash()
    {
        SplashSceneUGUI.me.IfAlive()?.CalculateLoadingProgress();
        yield return null;
        SmoothSwichScene.Instance.Show(false, 0.2f);
    }
}
