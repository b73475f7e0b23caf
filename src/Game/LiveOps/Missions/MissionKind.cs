using Starlume.Engine;
using static Starlume.QuestType;

namespace Starlume;

/// <summary>The rules of one <see cref="QuestType"/>: how it is shown, what counts for it, and where it can be done.</summary>
public sealed record MissionKind(string Emblem, string Key)
{
    private const int DaysWithBattles = 7;

    private static readonly Dictionary<QuestType, MissionKind> Kinds = new()
    {
        [CollectCrown] = new("crown", "goal.crowns") { IsPossible = _ => HasCrowns(1) },
        [CollectStar] = new("star", "goal.stars"),
        [PlaySong] = new("song", "goal.songs"),
        [PlaySongCrown] = new("crown", "goal.first_crown") { IsPossible = _ => HasCrowns(1) },
        [PlayNewSong] = new("song", "goal.new_songs") { Fits = (_, song) => IsUnplayed(song), UsesUpSongs = true },
        [ReachAny3Stars] = new("star", "goal.three_stars"),
        [ReachAny3Crowns] = new("crown", "goal.three_crowns") { IsPossible = _ => HasCrowns(3) },
        [PlayQuickMatch] = new("trophy", "goal.quick_matches") { Path = "ONLINE", IsPossible = _ => HasBattles },
        [WinQuickMatch] = new("trophy", "goal.wins") { Path = "ONLINE", IsPossible = _ => HasBattles },
        [PlayCustomMatch] = new("trophy", "goal.custom_matches") { Path = "ONLINE/CUSTOM_MATCH", IsPossible = _ => HasBattles },
        [AchieveScore] = new("bolt", "goal.score"),
        [AchieveNewHighscore] = new("trophy", "goal.new_best"),
        [PerfectStreak] = new("bolt", "goal.streak"),
        [HaveSongsInArtistAlbum] = new("song", "goal.artist")
        {
            Path = "DISCOVERY/ARTIST/{0}",
            Fits = (quest, song) => song.artistId.Split(',').Contains(quest.subject),
        },
        [Wishlist] = new("heart", "goal.favourites"),
        [Login] = new("flag", "goal.login") { Path = null, CountsDays = true },
        [PlayNewSongInDays] = new("song", "goal.new_song_days")
        {
            Source = PlayNewSong,
            Fits = (_, song) => IsUnplayed(song),
            UsesUpSongs = true,
            CountsDays = true,
        },
        [ReachAny3StarsInDays] = new("star", "goal.three_star_days") { Source = ReachAny3Stars, CountsDays = true },
        [PlayHotTagSong] = new("song", "goal.tag") { Source = PlaySong, Fits = (_, song) => song.typeSong == "HOT" },
        [PlayNewTagSong] = new("song", "goal.tag") { Source = PlaySong, Fits = (_, song) => song.typeSong == "NEW" },
        [Reach3Stars] = new("star", "goal.song_stars") { Source = ReachAny3Stars, Fits = IsSubject },
        [Reach3Crowns] = new("crown", "goal.song_crowns") { Source = ReachAny3Crowns, Fits = IsSubject, IsPossible = _ => HasCrowns(3) },
    };

    /// <summary>Another type whose reports also count for this one.</summary>
    public QuestType? Source { get; private init; }

    /// <summary>Which songs count; null for all.</summary>
    public Func<Quest, ConfigSongDataItem, bool>? Fits { get; private init; }

    /// <summary>A song fits only until it has been played.</summary>
    public bool UsesUpSongs { get; private init; }

    /// <summary>At most one step counts in a day.</summary>
    public bool CountsDays { get; private init; }

    private string? Path { get; init; } = "HOME/SONG_LIST/{1}";
    private Func<Quest, bool> IsPossible { get; init; } = _ => true;

    /// <summary>The songs that the player can start now.</summary>
    public static List<ConfigSongDataItem> OpenSongs =>
        ConfigManager.Instance.configSongData?.records.FindAll(song => SongOffer.Of(song).IsOpen) ?? [];

    /// <summary>The path of the song list's first category.</summary>
    public static string SongListPath => "HOME/SONG_LIST/" + FirstCategory;

    private static string FirstCategory => ConfigManager.Instance.configsFrb.filterTabs.FirstOrDefault()?.id ?? "all";
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>A battle needs others who play, so it is asked only of players who have found some lately.</summary>
    internal static bool HasBattles => SocialSdk.HasOthers && Profile.BattleModeRanking.battleRankingTrace is { isPlayed: true } trace
        && (Clock.Now - new DateTime(trace.lastTimePlayed)).Duration().TotalDays < DaysWithBattles;

    /// <summary>Null for a number that names no kind.</summary>
    public static MissionKind? Of(QuestType type) => Kinds.GetValueOrDefault(type);

    /// <summary>Whether the player has the songs, the features and the skill for the rest of the mission.</summary>
    public bool CanBeDone(Quest quest) => IsPossible(quest)
        && (Fits == null || OpenSongs.Count(song => Fits(quest, song)) >= (UsesUpSongs ? quest.requirement - quest.count : 1));

    /// <summary>The navigation path of the go button; null when there is nowhere to go, or today's step is done.</summary>
    public string? PathOf(Quest quest)
    {
        if (CountsDays && QuestManager.Today <= quest.lastDay) return null;
        var song = Fits == null ? null : OpenSongs.Find(song => Fits(quest, song));
        return Path == null ? null : string.Format(null, Path, quest.subject, song?.GetCorrectSongId() ?? FirstCategory);
    }

    public QuestGoal GoalOf(Quest quest)
    {
        var config = ConfigManager.Instance;
        object argument = quest.type switch
        {
            HaveSongsInArtistAlbum => config.configArtistDiscovery?.records.Find(artist => artist.id == quest.subject)?.name ?? "",
            Reach3Stars or Reach3Crowns => config.configSongData?.records.Find(song => IsSubject(quest, song))?.songName ?? "",
            PlayHotTagSong => new TextKey("HOT"),
            PlayNewTagSong => new TextKey("NEW"),
            _ => quest.requirement,
        };
        return new(Emblem, Key, argument, quest.count, quest.requirement, quest.IsCompleted);
    }

    private static bool IsSubject(Quest quest, ConfigSongDataItem song) => song.GetCorrectSongId() == quest.subject;
    private static bool IsUnplayed(ConfigSongDataItem song) => !Profile.SongPlayed(song.GetCorrectSongId());

    /// <summary>A mission that is too hard would block its pack for good, so crowns are asked only of players who have won them.</summary>
    private static bool HasCrowns(int crowns) => Profile.SongData.Values.Any(record => record.crown >= crowns);
}
