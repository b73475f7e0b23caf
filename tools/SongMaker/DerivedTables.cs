/*
 * Builds the tab-separated tables that depend on the whole song list, along with two hand-kept
 * source files. All yields them one by one as name and text: song lists are written by SongTable,
 * while the others are rows of cells that Table joins under a header. Groups collects songs by
 * artist or genre, and Source turns a file into dictionaries from which Packs and Special make
 * their rows. Rows are plain arrays, so a cell belongs to a column by its position alone.
 */
using System.Globalization;
using System.Text;
using Starlume.SongMaker.Scores;

namespace Starlume.SongMaker;

/// <summary>The tables that follow from the song list: lists for the tutorial, children and battles; packs; artists and genres.</summary>
/// <param name="songs">In the order of their ids.</param>
/// <param name="sources">The folder with "packs.tsv" and "special.tsv".</param>
public sealed class DerivedTables(IReadOnlyList<Score> songs, string sources)
{
    private const string Covers = "http://home.starlume.example/content/SongCover/";
    private const int FewestKidSongs = 6;
    private const int FirstArtist = 20000;
    private const int TrialSeconds = 30;

    /// <summary>
    /// Blanks part the names here and Table turns them into tabs. The array in Packs must keep this
    /// order and number, or cells slip under the wrong heading.
    /// </summary>
    private const string PackColumns =
        "id position albumName description backgroundUrl priceIAP priceDiamond eventName str_songID str_typeP "
        + "trialTime group_pack countDownTime priceET coverimage trialimage backgroundUrlspecial str_promoteSongIds qvnPlaylistId";

    /// <summary>
    /// Matched by position with the array in Special, so a column added here needs a cell at the
    /// same place there.
    /// </summary>
    private const string SpecialColumns =
        "index id name author type value country isLocal versionMidi versionMP3 midiURL mp3URL previewURL "
        + "isCrypto speedIncreaseLoop songTrackClip songTrackSpeed beginDistanceBySecond startDistance category actionPhase isChangePitch coverURL qvnID";

    /// <summary>Made of the artist's first song, so that new songs change no id.</summary>
    public static int ArtistId(IEnumerable<Score> songs, Score song) =>
        FirstArtist + songs.Where(other => other.Artist == song.Artist).Min(Id);

    /// <summary>
    /// Parsed as a number because artist and genre ids are computed from it. A score without an
    /// "id" fact fails in Fact with the song's name.
    /// </summary>
    public static int Id(Score song) => int.Parse(song.Fact("id"));

    public static bool IsForChildren(Score song) => song.Fact("filter").Contains("Children");

    /// <summary>
    /// Runs lazily: a table is made when the caller asks for it, so a mistake in a source file
    /// surfaces only after the tables before it have been handed out.
    /// </summary>
    public IEnumerable<(string Name, string Text)> All()
    {
        var free = songs.Where(song => song.Fact("unlock") == "LEVEL 1");
        // False sorts before true, so children's songs lead and others only fill up to six: with
        // four children's songs two others follow, with nine all nine are taken and no other. The
        // list is fixed here because the kid packs below choose from it too.
        var children = songs.OrderBy(song => !IsForChildren(song)).ThenBy(song => song.Fact("difficulty"))
            .Take(Math.Max(FewestKidSongs, songs.Count(IsForChildren))).ToList();
        yield return ("KPop_Songlist_Tut_420", SongTable.Write(songs, free));
        yield return ("kid_songdata", SongTable.Write(songs, children, unlock: "LEVEL 1"));
        // A song counts with any price in RUBY, or with a COIN price of at least four characters:
        // "COIN 1500" is in, "COIN 900" is not.
        yield return ("shard_songdata", SongTable.Write(songs, songs.Where(IsWonWithShards), unlock: "SONG_SHARD 1"));
        yield return ("BM_custommatch_NEW_songdata", SongTable.Write(songs, songs.Where(song => !IsForChildren(song))));
        yield return ("Starlume_Songpack_2019", Packs("main", songs));
        yield return ("kid_songpack", Packs("kid", children));
        yield return ("special_songs", Table(SpecialColumns, Source("special.tsv").Select(Special)));

        var artists = Groups(song => song.Artist);
        yield return ("Discovery_mapping_artist", Table("id name coverUrl qvnId", artists.Select(
            artist => new object[] { ArtistId(songs, artist.First()), artist.Key, Cover(artist.First().Name), Slug(artist.Key) })));
        // Artists get the same ids as in the mapping above, 20000 plus their lowest song id.
        // Genres count from 0, so the two kinds stay apart only while song ids are below 20000.
        yield return ("artists_and_genres", Table("ID ArtistName CoverURL Priority Position",
            [.. Named(Groups(song => song.Fact("genre")), 0), .. Named(artists, FirstArtist)]));
    }

    private static string Cover(string name) => $"{Covers}{name}.jpg";

    /// <summary>The artist's id in the content service: "Antonín Dvořák" becomes "antonin-dvorak".</summary>
    private static string Slug(string name) => string.Join('-', string.Concat(name.Normalize(NormalizationForm.FormD)
            .Where(letter => char.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark)
            .Select(letter => char.IsLetterOrDigit(letter) ? char.ToLowerInvariant(letter) : ' '))
        .Split(' ', StringSplitOptions.RemoveEmptyEntries));

    /// <summary>
    /// The lowest song id in a group makes its id, the number of songs its priority, and its place
    /// in the list, from 1, its position.
    /// </summary>
    private static IEnumerable<object[]> Named(List<IGrouping<string, Score>> groups, int firstId) =>
        groups.Select((group, index) =>
            new object[] { firstId + group.Min(Id), group.Key, Cover(group.First().Name), group.Count(), index + 1 });

    /// <summary>
    /// The header goes through the same line ending as the rows, so a table without rows is still
    /// one full line. Cells are joined unescaped and must hold no tab or line break.
    /// </summary>
    private static string Table(string columns, IEnumerable<object[]> rows) =>
        string.Concat(rows.Select(row => string.Join('\t', row)).Prepend(columns.Replace(' ', '\t')).Select(line => line + "\n"));

    /// <summary>Those with the most songs first.</summary>
    private List<IGrouping<string, Score>> Groups(Func<Score, string> key) =>
        [.. songs.GroupBy(key).OrderByDescending(group => group.Count())];

    /// <summary>
    /// The first line that is neither empty nor a "#" comment names the columns. Zip stops at the
    /// shorter side, so a row with too few cells lacks the keys of its last columns.
    /// </summary>
    private IEnumerable<Dictionary<string, string>> Source(string file)
    {
        var lines = File.ReadAllLines(Path.Combine(sources, file)).Where(line => line.Length > 0 && line[0] != '#')
            .Select(line => line.Split('\t')).ToList();
        return lines.Skip(1).Select(cells => lines[0].Zip(cells).ToDictionary());
    }

    /// <summary>
    /// The filter by list comes before the index, so positions run from 1 within each list.
    /// </summary>
    private string Packs(string list, IEnumerable<Score> offered) => Table(PackColumns, Source("packs.tsv")
        .Where(pack => pack["list"] == list).Select((pack, index) =>
    {
        // A rule is a fact's name, a colon and the accepted values: "genre:A,B" takes songs whose
        // genre is exactly A or B.
        var rule = pack["songs"].Split(':');
        // The trial song moves to the front and the rest keep their order: 3, 5, 8 with trial 5
        // becomes 5, 3, 8. The first id is also the promoted song below.
        var ids = offered.Where(song => rule[1].Split(',').Contains(song.Fact(rule[0]))).Select(Id)
            .OrderBy(id => $"{id}" != pack["trial"]).ToList();
        if (ids.Count == 0) throw new FormatException($"packs.tsv: the pack {pack["id"]} has no songs");
        var cover = Cover(pack["cover"]);
        // The game's name of the popular group ends with a blank.
        var group = pack["product"].Contains("popular") ? "POPULAR " : "NORMAL";
        return new object[]
        {
            pack["id"], index + 1, pack["name"], pack["description"], cover, pack["product"], pack["diamonds"],
            $"songpack{pack["id"]}_purchase", string.Join(';', ids), pack["type"],
            TrialSeconds, group, 3, 0, cover, cover, cover, ids[0], "",
        };
    }));

    private object[] Special(Dictionary<string, string> entry, int index)
    {
        var song = songs.FirstOrDefault(song => song.Name == entry["song"])
            ?? throw new FormatException($"special.tsv: there is no song '{entry["song"]}'");
        // Taking the cells from SongTable keeps addresses, clips and speeds the same as in the
        // song lists.
        var row = SongTable.Cells(songs, song, index + 1, unlockedBy: null);
        return
        [
            index + 1, row["id"], row["songName"], row["singerName"], "UNLOCK_BY_VIDEO", 1, entry["countries"], 1, SongTable.Version,
                SongTable.Version,
            row["urlNoteData"], row["urlAudioFile"], "", 0, 0.25, row["str_SongClip"], row["str_SongSpeed"],
            (int)double.Parse(row["beginDistanceBySecond"]), row["addExtraDistance"], 0, row["ActionPhase"], 0, Cover(song.Name), "",
        ];
    }

    /// <summary>Shards are a second way to the most expensive songs.</summary>
    static bool IsWonWithShards(Score song) => song.Fact("unlock").Split(' ') is ["RUBY", _] or ["COIN", { Length: > 3 }];
}
