/*
 * Offers songs that normally cost a video as free copies. OnSet chooses them, OnAfterShow fills
 * the list row by row through OnGetItemByIndex and starts CheckShowOnboarding, which marks the
 * view as shown. OnDisable relies on that mark: only then is the current song saved as first
 * played.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>After the tutorial: songs that would cost a video, one of which can be played for free.</summary>
public sealed class RewardTutorialSong : StateView
{
    private const int MostSongs = 10;

    public UiList list = null!;

    private ConfigSongDataItem? _songOfTheDay;
    private bool _wasShown;

    public List<ConfigSongDataItem> songData { get; private set; } = [];

    public override void OnSet(object? data)
    {
        var player = PlayerDataService.Instance;
        _songOfTheDay = player.GetTodaySOTD();
        var played = player.GetPlayerData().new_song_data;
        // Leaves out songs already played and the song of the day. Without a configuration the
        // list is empty; without play data no song counts as played. The limit comes before the
        // copying, so at most ten songs are cloned.
        songData =
        [
            .. (ConfigManager.Instance.configSongData?.records ?? [])
                .Where(song => song.Types_S == SongTypes.UNLOCK_BY_VIDEO && played?.ContainsKey(song.GetCorrectSongId()) != true
                && !IsSOTD(song))
                .Take(MostSongs).Select(FreeCopy),
        ];
        this.Listen(MessageBusType.OnMergeSceneShowLoading, Close);
    }

    public override void OnAfterShow()
    {
        list.Show(songData.Count, OnGetItemByIndex);
        AnalyticsHelper.LogScreenView("tutorial_reward");
        AnalyticsHelper.LogNormalAnalytic("second_song_free_shown");
        StartRoutine(CheckShowOnboarding());
    }

    public override void OnDisable()
    {
        // Leaving before the mark is set, or with no current song, saves nothing.
        if (!_wasShown || !World.IsRunning || GlobalService.Instance.CurrentSongPlay is not { } song) return;
        PlayerDataService.Instance.GetPlayerData().SyncLocalData.songFirstPlayed.Add(song.qvnID);
        PlayerDataService.Instance.ForceSave(true);
    }

    /// <summary>
    /// Either identifier is enough for a match. An id of zero or an empty qvnID is passed over, or
    /// two songs that both lack one would be taken for the same.
    /// </summary>
    public bool IsSOTD(ConfigSongDataItem song) =>
        _songOfTheDay is { } today && ((song.id > 0 && song.id == today.id) || (song.qvnID.Length > 0 && song.qvnID == today.qvnID));

    public Node? OnGetItemByIndex(UiList rows, int index)
    {
        if (index < 0 || index >= songData.Count) return null;
        var row = rows.NewRow(ConfigManager.Instance.configsFrb.showXmasSnow2 ? "ItemSong4_Xmas" : "ItemSong4");
        var card = row.Need<SongCardUGUI>();
        // The card's positions count from 1, the list's index from 0.
        card.tempPos = index + 1;
        card.Model = songData[index];
        card.TxtIndex = index + 1;
        card.SetActiveSongCardControls(false, true);
        return row;
    }

    public IEnumerator CheckShowOnboarding()
    {
        if (ABTestManager.Instance.IsOnboardingEnabled)
        {
            list.ScrollTo(0);
            yield return Wait.Seconds(0.5f);
        }

        _wasShown = true;
    }

    /// <summary>
    /// Only the clone is changed, so the configured record keeps its video type. The type is held
    /// both as a value and as text, and the two must agree.
    /// </summary>
    private static ConfigSongDataItem FreeCopy(ConfigSongDataItem song)
    {
        var copy = song.Clone();
        copy.levelUnlock = 1;
        copy.types_S = SongTypes.LEVEL;
        copy.types_Str = nameof(SongTypes.LEVEL);
        return copy;
    }
}
