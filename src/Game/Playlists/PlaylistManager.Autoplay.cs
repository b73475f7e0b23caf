using Starlume.Engine;

namespace Starlume;

// Playing a playlist song after song. The playlist's page starts a run and the result screen continues it; none of it is saved.
public sealed partial class PlaylistManager
{
    private readonly HashSet<int> _playedIndices = [];
    private readonly HashSet<string> _shuffledIds = [];
    private bool _isPlaying;

    /// <summary>A playlist is played song after song.</summary>
    public static bool IsPlayingPlaylistMode =>
        Instance is { _isPlaying: true } manager && !string.IsNullOrWhiteSpace(manager.AutoplayPlaylistID);

    /// <summary>The playlist that is played; empty for none.</summary>
    public string AutoplayPlaylistID { get; private set; } = "";

    public List<ConfigSongDataItem> AutoplaySongs { get; private set; } = [];

    /// <summary>The position that <see cref="GetNextSongInSelectedPlaylist"/> returned last; -1 after the last song.</summary>
    public int curAutoplayIndex { get; private set; }

    public string CurrentPlaylistName => GetPlaylistById(AutoplayPlaylistID)?.Name ?? "Playlist";

    public bool isShuffleModeONCurPlaylist => IsShuffleModeON(AutoplayPlaylistID);

    /// <summary>The songs of the run of which the player has no record.</summary>
    public List<ConfigSongDataItem> UnplayedSongs =>
        AutoplaySongs.FindAll(song => !PlayerDataService.Instance.GetPlayerData().GetPlayerSongData(song.GetCorrectSongId(), out _));

    public void SetIsPlayingPlaylistMode(bool isPlaying, string? playlistId)
    {
        _isPlaying = isPlaying;
        AutoplayPlaylistID = playlistId ?? "";
    }

    public void SetUpSongSelectedPlaylist(List<ConfigSongDataItem> songs)
    {
        AutoplaySongs = [.. songs];
        ResetPlayListChecking();
    }

    public void ResetPlayListChecking()
    {
        _playedIndices.Clear();
        curAutoplayIndex = 0;
    }

    public bool IsShuffleModeON(string playlistId) => _shuffledIds.Contains(playlistId);

    public void updateShufflePlaylist(string playlistId, bool isOn)
    {
        if (isOn) _shuffledIds.Add(playlistId);
        else _shuffledIds.Remove(playlistId);
    }

    /// <summary>Chooses the next position and marks it as played; -1 when the run is over.</summary>
    public int GetNextSongIndex(bool isFirstSong = false)
    {
        int index;
        if (isShuffleModeONCurPlaylist)
        {
            var unplayed = Enumerable.Range(0, AutoplaySongs.Count).Except(_playedIndices).ToList();
            if (unplayed.Count == 0) return -1;
            index = unplayed[Rand.Range(0, unplayed.Count)];
        }
        else
        {
            if (curAutoplayIndex + 1 >= AutoplaySongs.Count) return -1;
            index = isFirstSong ? 0 : curAutoplayIndex + 1;
        }

        _playedIndices.Add(index);
        return index;
    }

    /// <summary>Null when the run is over.</summary>
    public ConfigSongDataItem? GetNextSongInSelectedPlaylist()
    {
        curAutoplayIndex = GetNextSongIndex();
        if (curAutoplayIndex < 0) return null;
        LogV2.Log($"AUTOPLAY : NextSong: index={curAutoplayIndex} -id={AutoplayPlaylistID} -shuffleOn? {isShuffleModeONCurPlaylist}");
        return AutoplaySongs[curAutoplayIndex];
    }
}
