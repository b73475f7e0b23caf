using System.Globalization;
using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>Songs of the content service as songs of the game.</summary>
public partial class ConfigSongDataItem
{
    public const string SONG_SL_ID = "id";
    public const string RECOMMEND_PLAYLIST_KEY = "reco_playlist_global_v1";

    /// <summary>The main song list: a song that it knows stays the same item.</summary>
    public static ConfigSongData? cacheSongMainList;

    /// <summary>The genres, whose pictures stand in for missing covers.</summary>
    public static List<GenreConfigInfo>? cacheGenre;

    /// <summary>The song of a record of the content service.</summary>
    /// <exception cref="FormatException">The record's catalogue id is not a number.</exception>
    /// <exception cref="ArgumentException">The record names a value twice.</exception>
    public static explicit operator ConfigSongDataItem(SongData record)
    {
        var values = ValuesOf(record);
        if (FindKnown(record, values) is { } known)
        {
            known.genre = record.genres.FirstOrDefault() ?? known.genre;
            known.reco_playlist_global_v1 = values.GetValueOrDefault(RECOMMEND_PLAYLIST_KEY) ?? known.reco_playlist_global_v1;
            return known;
        }
        var song = FromRow(record, values);
        song.songName += LengthSuffix(record.length);
        song.artistId = ArtistIds(record);
        song.genre = record.genres.FirstOrDefault() ?? song.genre;
        if (!QVNHelper.UseKWR)
            CheckValidSongCover(song, song.genre);
        return song;
    }

    /// <summary>The song of a record that was found under a genre, which then counts as the song's.</summary>
    /// <exception cref="FormatException">The record's catalogue id is not a number.</exception>
    /// <exception cref="ArgumentException">The record names a value twice.</exception>
    public static ConfigSongDataItem ConvertFromQvnDataForGenre(SongData record, string genre)
    {
        var values = ValuesOf(record);
        var song = FindKnown(record, values) ?? FromRow(record, values);
        song.genre = genre;
        song.reco_playlist_global_v1 = values.GetValueOrDefault(RECOMMEND_PLAYLIST_KEY) ?? song.reco_playlist_global_v1;
        if (!QVNHelper.UseKWR)
            CheckValidSongCover(song, genre);
        return song;
    }

    /// <summary>Gives a song without a cover the pictures of its genre.</summary>
    public static void CheckValidSongCover(ConfigSongDataItem song, string genre)
    {
        if (song.coverUrl.Length > 0 || string.IsNullOrWhiteSpace(genre))
            return;
        if ((cacheGenre ?? GenreController.SortedGenre)?.Find(
            info => string.Equals(info.genre, genre, StringComparison.OrdinalIgnoreCase)) is not { } found)
            return;
        song.coverUrl = found.songCover;
        song.squareCover = found.iconPath;
    }

    private static OrderedDictionary<string, string> ValuesOf(SongData record)
    {
        var values = new OrderedDictionary<string, string>();
        foreach (var param in record.song_params.OfType<SongParam>())
            values.Add(param.key, param.value);
        return values;
    }

    private static ConfigSongDataItem? FindKnown(SongData record, OrderedDictionary<string, string> values)
    {
        var id = int.Parse(values.GetValueOrDefault(SONG_SL_ID, "0"), CultureInfo.InvariantCulture);
        return cacheSongMainList?.GetSongDataItemById(id, record.id);
    }

    private static ConfigSongDataItem FromRow(SongData record, OrderedDictionary<string, string> values)
    {
        var song = new ConfigSongDataItem();
        song.ReadData(values.Values);
        song.qvnID = record.id;
        song.songName = record.name;
        song.singerName = (record.version == QVNHelper.ORIGINAL ? "" : QVNHelper.ORIGINAL_BY)
            + string.Join(QVNHelper.SEPERATOR_ARTIST, record.artists.Select(artist => artist.name));
        song.reco_playlist_global_v1 = values.GetValueOrDefault(RECOMMEND_PLAYLIST_KEY);
        return song;
    }

    /// <summary>Tells full songs, or short ones, from the others where the configuration asks for it.</summary>
    private static string LengthSuffix(string length)
    {
        if (KWRConfig.GetCurrentConfig() is not { enable: true } config)
            return "";
        return config.songLengthToDisplay?.ToLowerInvariant() switch
        {
            "full" when length == QVNHelper.FULL => " " + Localization.Get(QVNHelper.FULL_VERSION),
            "short" when length != QVNHelper.FULL => " " + Localization.Get(QVNHelper.SHORT_VERSION),
            _ => "",
        };
    }

    private static string ArtistIds(SongData record)
    {
        var artists = record.artists.Select(artist => artist.id).ToHashSet();
        return string.Join(',',
            (ConfigManager.Instance.configArtistDiscovery?.records ?? []).Where(row => artists.Contains(row.qvnId)).Select(row => row.id));
    }
}
