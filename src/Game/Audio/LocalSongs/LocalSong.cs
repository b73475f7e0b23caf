using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>The songs that the player has imported, with their records and favourites. Every change is saved at once.</summary>
public static class LocalSong
{
    public const string FREE_TRIAL_IMPORT_SONG = "free_trial_import_song";
    public const string FILE_PATH = "localSongPack";
    public const string PLAYER_DATA_FILE_PATH = "localSongPlayerData";
    public const int START_ID = 100000;

    internal const string LogTag = LogV2Type.LOAD_SONG_DATA;

    public static bool IsActiveLocalSong => AbtestController.Instance.GetOptionAb(ABName.AB_LOCAL_SONG) != -1;

    /// <summary>Null before <see cref="Init"/>.</summary>
    public static LocalSongPack.LocalSongPackData? LocalSongPackData { get; private set; }

    /// <summary>Null before <see cref="Init"/>.</summary>
    public static LocalSongPlayerData? PlayerData { get; private set; }

    /// <summary>A video was watched and no song has been imported for it yet: a bad file must not cost a second one.</summary>
    public static bool HasPaidImport { get; set; }

    public static void Init()
    {
        LocalSongPackData = Read<LocalSongPack.LocalSongPackData>(FILE_PATH) ?? new();
        PlayerData = Read<LocalSongPlayerData>(PLAYER_DATA_FILE_PATH) ?? new();
        Number(LocalSongPackData);
    }

    /// <summary>The deciphered text of a store file; empty when the file is missing.</summary>
    public static string Load(string fileName)
    {
        if (FileUtilities.LoadFile(fileName) is not { Length: > 0 } bytes) return "";
        var text = Encoding.UTF8.GetString(bytes);
        LogV2.Log(LogTag, $"{fileName} ---> loaded: {text}");
        return FileUtilities.DecodeData(text);
    }

    public static bool Save() => Write(FILE_PATH, LocalSongPackData, "Saved: ");

    public static bool Save<T>(string fileName, T? data) where T : class => Write(fileName, data, fileName + " ---> saved: ");

    public static bool IsExist(string url) => Find(url) != null;

    /// <summary>Adds a song at the top of the pack, or returns the one that has this URL already.</summary>
    public static LocalSongPack.LocalSongItem? AddLocalSong(string? url)
    {
        if (string.IsNullOrEmpty(url) || LocalSongPackData is not { } pack) return null;
        if (Find(url) is { } known) return known;
        var item = new LocalSongPack.LocalSongItem
        {
            id = NextId(pack),
            urlAudioFile = url,
            songName = SongTitle.Read(LocalAudio.PathOf(url)) ?? Path.GetFileNameWithoutExtension(url),
        };
        pack.songDataItems.Insert(0, item);
        pack.isExpanded = true;
        Number(pack);
        Save();
        HasPaidImport = false;
        Prefs.SetInt(FREE_TRIAL_IMPORT_SONG, 1);
        Prefs.SaveSoon();
        MessageBus.Annouce(new Message(MessageBusType.LocalSongDataChanged));
        return item;
    }

    public static bool IsFavorite(int id) => PlayerData?.favoritedSongs.Contains(id) == true;

    public static void SetFavorite(int id, bool isFavorite)
    {
        if (PlayerData == null || IsFavorite(id) == isFavorite) return;
        if (isFavorite) PlayerData.favoritedSongs.Add(id);
        else PlayerData.favoritedSongs.Remove(id);
        Save(PLAYER_DATA_FILE_PATH, PlayerData);
        MessageBus.Annouce(new Message(MessageBusType.FavoriteChanged));
    }

    public static PlayerSongModel? GetSongData(int id) => PlayerData?.songs.Find(song => song.id == id);

    /// <summary>Merges a game into the song's record, which the first game creates. Returns whether anything changed.</summary>
    public static bool UpdateSongData(int id, int crown, int star, int score, bool isWatchRewarded)
    {
        if (PlayerData == null) return false;
        var record = GetSongData(id);
        var isNew = record == null;
        if (record == null) PlayerData.songs.Add(record = new PlayerSongModel { id = id });
        var before = (record.score, record.star, record.crown, record.isWatchRewarded);
        record.score = Math.Max(record.score, score);
        if (crown > record.crown || star > record.star) record.star = star;
        record.crown = Math.Max(record.crown, crown);
        record.isWatchRewarded = isWatchRewarded;
        if (!isNew && before == (record.score, record.star, record.crown, record.isWatchRewarded)) return false;
        Save(PLAYER_DATA_FILE_PATH, PlayerData);
        return true;
    }

    private static LocalSongPack.LocalSongItem? Find(string url) => LocalSongPackData?.songDataItems.Find(song => song.urlAudioFile == url);

    /// <summary>
    /// Records and favourites outlive a damaged pack file, and the profile may come from another machine; a new song must not inherit them.
    /// </summary>
    private static int NextId(LocalSongPack.LocalSongPackData pack)
    {
        var player = PlayerData ?? new();
        var profile = PlayerDataService.Instance.GetPlayerData();
        var used = pack.songDataItems.Select(song => song.id).Concat(player.songs.Concat(profile.PlayerSongs).Select(song => song.id))
            .Concat(player.favoritedSongs);
        return used.Append(START_ID - 1).Max() + 1;
    }

    private static void Number(LocalSongPack.LocalSongPackData pack)
    {
        for (var i = 0; i < pack.songDataItems.Count; i++) pack.songDataItems[i].index = i + 1;
    }

    /// <summary>A damaged file is copied aside, since the next change would overwrite it.</summary>
    private static T? Read<T>(string fileName) where T : class
    {
        var text = Load(fileName);
        if (text.Length == 0) return null;
        if (JsonMapper.General.TryRead(text, out T? record, out var why)) return record;
        LogV2.LogWarning($"{fileName} cannot be read: {why}");
        FileUtilities.SaveFile(FileUtilities.LoadFile(fileName) ?? [], fileName + ".damaged");
        return null;
    }

    private static bool Write<T>(string fileName, T? data, string logPrefix) where T : class
    {
        if (data == null) return false;
        var json = JsonMapper.General.Write(data);
        if (FileUtilities.SaveFile(Encoding.UTF8.GetBytes(FileUtilities.EncodeData(json)), fileName) == null) return false;
        LogV2.Log(LogTag, logPrefix + json);
        return true;
    }

    /// <summary>What the player has reached in imported songs, and the favourites among them.</summary>
    public class LocalSongPlayerData
    {
        public List<PlayerSongModel> songs = [];
        public List<int> favoritedSongs = [];
    }
}
