namespace Starlume;

/// <summary>Finds what to play after a song.</summary>
public static class NextSong
{
    /// <summary>
    /// The next song in the chosen category that the player can play; the list begins anew at its end. Without another one it is the
    /// same song.
    /// </summary>
    public static ConfigSongDataItem After(ConfigSongDataItem song)
    {
        if (ConfigManager.Instance.configSongData is not { } catalogue) return song;
        var songs = catalogue.GetSongListFilter2(UGUI_Home.selectedSongTab);
        if (!songs.Contains(song)) songs = catalogue.GetAllSongInRecord();
        var place = songs.IndexOf(song);
        for (var step = 1; step <= songs.Count; step++)
        {
            var next = songs[(place + step) % songs.Count];
            if (!next.Equals(song) && SongOffer.Of(next).IsOpen) return next;
        }

        return song;
    }
}
