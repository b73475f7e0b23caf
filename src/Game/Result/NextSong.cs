namespace Starlume;

/// <summary>Finds what to play after a song.</summary>
public static class NextSong
{
    /// <summary>
    /// The next song that the player can play: in the chosen category or among the player's own, and without another one there, in the
    /// whole catalogue. A list begins anew at its end.
    /// </summary>
    public static ConfigSongDataItem After(ConfigSongDataItem song)
    {
        if (ConfigManager.Instance.configSongData is not { } catalogue) return song;
        var all = catalogue.GetAllSongInRecord();
        // An own song has no place in the catalogue, so what is new there comes first.
        if (song.Types_S == SongTypes.AUTO_GENERATED)
            return FirstOpen(OwnSongs, song) ?? FirstOpen(all.FindAll(IsNew), song) ?? FirstOpen(all, song) ?? song;
        var near = catalogue.GetSongListFilter2(UGUI_Home.selectedSongTab);
        return (near.Contains(song) ? FirstOpen(near, song) : null) ?? FirstOpen(all, song) ?? song;
    }

    /// <summary>Those whose files are still there.</summary>
    private static List<ConfigSongDataItem> OwnSongs =>
    [
        .. (LocalSong.LocalSongPackData?.songDataItems ?? []).Where(static item => File.Exists(LocalAudio.PathOf(item.urlAudioFile)))
            .Select(static item => item.ConfigSongDataItem),
    ];

    private static bool IsNew(ConfigSongDataItem song) => PlayerDataService.Instance.GetTotalStarWithSongId(song) == 0;

    private static ConfigSongDataItem? FirstOpen(List<ConfigSongDataItem> songs, ConfigSongDataItem song)
    {
        var place = songs.IndexOf(song);
        return Enumerable.Range(1, songs.Count).Select(step => songs[(place + step) % songs.Count])
            .FirstOrDefault(next => !next.Equals(song) && SongOffer.Of(next).IsOpen);
    }
}
