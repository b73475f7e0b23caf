namespace Starlume;

/// <summary>Translates between the catalogue's songs and the record of a battle room's song.</summary>
public static class RoomSongs
{
    public static DataSongInfor ToRecord(ConfigSongDataItem song) => new()
    {
        songId = song.id,
        qvnId = song.qvnID,
        songName = song.songName,
        author = song.singerName,
        midFile = song.urlNoteData,
        mp3File = song.urlAudioFile,
        previewFile = song.urlPreview,
        forceUseS3 = song.forceLinkS3,
        speedBegin = song.gameSpeedBegin,
        speedIncreaseAfterOneLoop = song.gameSpeedIncrease,
        songTrackClip = song.str_SongClip,
        songTrackSpeed = song.str_SongSpeed,
        beginDistanceBySecond = song.beginDistanceBySecond,
        actionPhase = song.ActionPhase,
        isChangePitch = song.isChangePitch ? 1 : 0,
        musicMidi = song.musicaliztionMidi,
        noteVal = song.noteTimeUnit,
    };

    /// <summary>
    /// The song to play for a room's record. It comes from another player, so files and theme are those that our own catalogue
    /// names for the song, never an address from the record; a song without them is fetched by its content id.
    /// </summary>
    public static ConfigSongDataItem ToSong(DataSongInfor record)
    {
        var known = Find(record);
        return new ConfigSongDataItem
        {
            id = record.songId,
            qvnID = record.qvnId,
            songName = record.songName,
            singerName = record.author,
            urlNoteData = known?.urlNoteData ?? "",
            urlAudioFile = known?.urlAudioFile ?? "",
            urlPreview = known?.urlPreview ?? "",
            musicaliztionMidi = known?.musicaliztionMidi ?? "",
            ActionPhase = known?.ActionPhase ?? "",
            coverUrl = known?.coverUrl ?? "",
            genre = known?.genre ?? "",
            artistId = known?.artistId ?? "",
            difficulty = known?.difficulty ?? 0,
            packid = known?.packid ?? 0,
            versionNoteData = known?.versionNoteData ?? 0,
            versionAudioFile = known?.versionAudioFile ?? 0,
            forceLinkS3 = record.forceUseS3,
            gameSpeedBegin = record.speedBegin,
            gameSpeedIncrease = record.speedIncreaseAfterOneLoop,
            str_SongClip = record.songTrackClip,
            str_SongSpeed = record.songTrackSpeed,
            beginDistanceBySecond = record.beginDistanceBySecond,
            isChangePitch = record.isChangePitch == 1,
            types_Str = "",
            noteTimeUnit = record.noteVal,
        };
    }

    /// <summary>The catalogue's own item for a room's song; null for one that only the content service has.</summary>
    public static ConfigSongDataItem? Find(DataSongInfor record)
    {
        var config = ConfigManager.Instance;
        if (record.songId >= 1)
            return config.configSongData?.GetSongDataItemById(record.songId) ?? config.ConfigOnlineSong?.GetSongDataItemById(record.songId);
        return record.qvnId.Length == 0 ? null : config.configSongData?.records.Find(song => song.qvnID == record.qvnId);
    }
}
