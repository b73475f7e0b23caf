using Starlume.Engine;

namespace Starlume;

/// <summary>The way from a chosen song to its game, with what the analytics need to know of the choice.</summary>
public sealed record SongStart(ConfigSongDataItem Song)
{
    /// <summary>
    /// Where it was chosen, such as "home.2" (<see cref="GlobalService.GetDetailSongLoc"/>); empty when it was in no list.
    /// </summary>
    public string Place { get; init; } = "";

    /// <summary>What started it, where that is not a list: "nextsong", "deeplink" and others.</summary>
    public string From { get; init; } = "";

    public string Theme { get; init; } = Song.Types_S == SongTypes.AUTO_GENERATED ? ThemeIds.Default : Song.ActionPhase;
    public GAME_PLAY_MODE Mode { get; init; } = GAME_PLAY_MODE.NORMAL;

    private static GlobalService Session => GlobalService.Instance;

    /// <summary>Reports the player's click. What starts without one (a shop's offer, a challenge) has no such event.</summary>
    public SongStart ReportClick()
    {
        Session.detailedSongLocation = Place;
        AnalyticsHelper.LogSongClick(Song);
        FirstRun.ReportNextSong(Song);
        return this;
    }

    /// <summary>Chooses the song and opens its game.</summary>
    public void Go()
    {
        Choose();
        SceneManager.Instance.SetSmoothChangeToMainGame();
    }

    /// <summary>Makes the song the one that the gameplay screen will play, and counts the play.</summary>
    public void Choose()
    {
        // A pause of the memory's clean-up does not show here, but would in the song.
        Garbage.Collect();
        var player = PlayerDataService.Instance;
        Session.detailedSongLocation = Place;
        Session.CurrentSongPlay = Song;
        Session.wasSongOpen = SongOffer.Of(Song).IsOpen;
        Session.songPlayFrom = From;
        Session.actionPhaseThemes = (string.IsNullOrWhiteSpace(GMTool.forcedTheme) ? Theme : GMTool.forcedTheme).Trim().ToUpperInvariant();
        Session.SetPlayMode(Mode);
        Session.ResetDataForNewGame();
        player.CalculateInstallDay0h(0);
        if (Mode == GAME_PLAY_MODE.TRIALTHEMES)
        {
            Session.CacheWithPlayTutorialAlbum();
        }
        else
        {
            player.CaculateCategoryPosition(Song);
            player.AddSongPlayed(Song.id, Song.qvnID);
        }

        if (!Session.isInRewardScreen) ViewFramework.CloseAllPopups();
        SetPlayType();
        Session.FetchRecommendations();
        if (ActionFrom.IsFromActionSystem(From)) Session.CurrentSongPlayType = From;
    }

    private void SetPlayType()
    {
        var config = ConfigManager.Instance;
        if (Session.IsSongOfTheDay(Song.qvnID, Song.id)) Session.CurrentSongPlayType = "song_of_the_day";
        else if (SceneTree.Find<IMergedMenu>() is { } olderMenu) config.CurrentSceneType = olderMenu.currenTab;
        else if (SceneTree.FindNode(Scenes.MergeSceneUI_3.GetName()).Alive()) config.SetLocationFromTab();
        if (Mode == GAME_PLAY_MODE.ONLINE)
        {
            Session.CurrentSongPlayType = "battle_mode";
            AnalyticsHelper.LogSongClick(Song, "battle_mode");
        }
        // A song that a popup offers over the battle page is not a battle, and keeps its multiplier.
        else if (Session.CurrentSongPlayType == "battle_mode")
        {
            Session.CurrentSongPlayType = "home";
        }
    }
}
