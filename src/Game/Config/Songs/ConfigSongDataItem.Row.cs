/*
 * Turns one tab-separated row of the song table into the fields of a song. A static array pairs
 * column positions with setters, and the overload for loose values joins them with tabs so that
 * one reader serves both. That reader walks cells and array side by side, so the array must stay
 * in rising order of position: an entry behind a higher one would never match and would block
 * those after it. Defaults come after the cells, because blank cells store nothing.
 */
namespace Starlume;

public partial class ConfigSongDataItem
{
    /// <summary>The columns of the song table by position. Positions that are not named hold nothing that the game reads.</summary>
    private static readonly SongColumn[] columns =
    [
        SongColumn.Whole(0, nameof(id), (song, value) => song.id = value),
        SongColumn.Quoted(1, nameof(songName), (song, value) => song.songName = value),
        SongColumn.Quoted(2, nameof(singerName), (song, value) => song.singerName = value),
        SongColumn.Whole(3, nameof(levelUnlock), (song, value) => song.levelUnlock = value),
        SongColumn.Whole(4, nameof(priceRuby), (song, value) => song.priceRuby = value),
        SongColumn.Whole(5, nameof(priceCoin), (song, value) => song.priceCoin = value),
        SongColumn.Whole(6, nameof(songLoop), (song, value) => song.songLoop = value),
        SongColumn.Whole(7, nameof(totalVideoUnlock), (song, value) => song.totalVideoUnlock = value),
        SongColumn.Number(8, nameof(versionNoteData), (song, value) => song.versionNoteData = value),
        SongColumn.Number(9, nameof(versionAudioFile), (song, value) => song.versionAudioFile = value),
        SongColumn.Text(10, nameof(urlNoteData), (song, value) => song.urlNoteData = value),
        SongColumn.Text(11, nameof(urlAudioFile), (song, value) => song.urlAudioFile = value),
        SongColumn.Text(13, nameof(urlPreview), (song, value) => song.urlPreview = value),
        SongColumn.Whole(14, nameof(isCrypto), (song, value) => song.isCrypto = value),
        SongColumn.Whole(15, nameof(unlockWithVideo), (song, value) => song.unlockWithVideo = value),
        SongColumn.Whole(18, nameof(forceLinkS3), (song, value) => song.forceLinkS3 = value),
        SongColumn.Quoted(19, nameof(str_SongClip), (song, value) => song.str_SongClip = value),
        SongColumn.Quoted(20, nameof(str_SongSpeed), (song, value) => song.str_SongSpeed = value),
        SongColumn.Number(21, nameof(beginDistanceBySecond), (song, value) => song.beginDistanceBySecond = value),
        SongColumn.Number(22, nameof(addExtraDistance), (song, value) => song.addExtraDistance = value),
        SongColumn.Text(23, nameof(typeSong), (song, value) => song.typeSong = value),
        SongColumn.Whole(24, nameof(Category), (song, value) => song.Category = value),
        SongColumn.Number(25, nameof(offer), (song, value) => song.offer = value),
        SongColumn.Text(26, nameof(artistId), (song, value) => song.artistId = value),
        SongColumn.Member<SongTypes>(27, nameof(types_Str), (song, value) => (song.types_Str, song.types_S) = (Enum.GetName(value), value)),
        SongColumn.Text(28, nameof(ActionPhase), (song, value) => song.ActionPhase = value),
        SongColumn.Whole(29, nameof(packid), (song, value) => song.packid = value),
        SongColumn.Whole(30, nameof(isChangePitch), (song, value) => song.isChangePitch = value == 1),
        SongColumn.Text(31, nameof(coverUrl), (song, value) => song.coverUrl = value),
        SongColumn.Text(32, nameof(genre), (song, value) => song.genre = value),
        SongColumn.Whole(33, nameof(sotdOrder), (song, value) => song.sotdOrder = value),
        SongColumn.Text(36, nameof(bgitemsongurl), (song, value) => song.bgitemsongurl = value),
        SongColumn.Whole(38, nameof(popularPos), (song, value) => song.popularPos = value),
        SongColumn.Text(39, nameof(squareCover), (song, value) => song.squareCover = value),
        SongColumn.Text(40, nameof(qvnID), (song, value) => song.qvnID = value),
        SongColumn.Text(41, nameof(musicaliztionMidi), (song, value) => song.musicaliztionMidi = value),
        SongColumn.Number(42, nameof(noteTimeUnit), (song, value) => song.noteTimeUnit = value),
        SongColumn.Whole(43, nameof(difficulty), (song, value) => song.difficulty = value),
        SongColumn.Number(44, nameof(autoContentSpeed), (song, value) => song.autoContentSpeed = value),
        SongColumn.Text(45, nameof(categoryFilter), (song, value) => song.categoryFilter = value),
        SongColumn.Number(47, nameof(manualContentSpeed), (song, value) => song.manualContentSpeed = value),
    ];

    /// <summary>
    /// Fills the song from the values of a row. Those that are missing or blank keep the field's value; a wrong number counts as 0
    /// and is logged. Returns null when the row cannot be read.
    /// </summary>
    public ConfigSongDataItem? ReadData(IEnumerable<string?> values) =>
        ReadData(string.Join('\t', values.Select(value => value?.Replace('\t', ' '))), lineNumber: 0);

    /// <summary>The same from a line of the song table, whose number is named with a wrong cell.</summary>
    internal ConfigSongDataItem? ReadData(ReadOnlySpan<char> line, int lineNumber)
    {
        // A failure part way returns null but undoes nothing: the fields stored before it keep
        // their new values.
        try
        {
            // Blank cells leave fields alone, so without this reset an item read a second time
            // could keep the content id of its earlier row.
            qvnID = "";
            var position = 0;
            var next = 0;
            // Empty cells are counted too, which keeps positions right. A short row just ends the
            // loop, and the columns it lacks keep their field values.
            foreach (var cell in line.Split('\t'))
            {
                // Must precede the lookup below, which would run past the array on rows with cells
                // beyond the last named column.
                if (next == columns.Length)
                    break;
                // The position rises with each cell, the array index only on a match. After
                // position 11 the next entry is 13, so cell 12 is passed over and cell 13 goes to
                // urlPreview.
                if (columns[next].Position == position++)
                    ReadCell(columns[next++], line[cell], lineNumber);
            }
            FillDefaults();
            // In this country -2 becomes -1, unlocked by video, while -1 and -5 stay. The country
            // is asked for last, only for levels that could change; without a location manager
            // nothing changes.
            if (levelUnlock < -1 && levelUnlock != -5 && GeoLocationManager.Instance?.GetCountryCode() == "cn")
                levelUnlock = -1;
            return this;
        }
        catch (Exception e)
        {
            LogV2.LogError("kesso: Exception when read song data. " + e.Message);
            return null;
        }
    }

    private void ReadCell(SongColumn column, ReadOnlySpan<char> cell, int lineNumber)
    {
        // Blank cells are skipped before the setter runs, so they raise no warning. A rejected
        // cell is only logged and the row reads on; positions count from 0, so levelUnlock at 3 is
        // reported as column 4.
        if (!cell.IsWhiteSpace() && !column.Store(this, cell))
            LogV2.LogWarning(
                $"Song table, line {lineNumber}, column {column.Position + 1} ({column.Name}): \"{cell}\" is not {column.Expected}");
    }

    private void FillDefaults()
    {
        if (string.IsNullOrWhiteSpace(str_SongSpeed))
            str_SongSpeed = "1;1;1";
        // Three entries make three tracks per loop: GetSpeedinGameTrack(3) gives loop 3 / 3 = 1.
        // An empty list would keep it at loop 0.
        if (string.IsNullOrWhiteSpace(str_SongClip))
            str_SongClip = "0;0;0";
        // Types_S parses this name when first asked, if no type is stored yet.
        if (string.IsNullOrWhiteSpace(types_Str))
            types_Str = nameof(SongTypes.UNLOCK_BY_VIDEO);
        // No column fills this or the increase below; both matter only for an item whose value was
        // set to 0 beforehand.
        if (gameSpeedBegin == 0f)
            gameSpeedBegin = 1f;
        if (gameSpeedIncrease == 0f)
            gameSpeedIncrease = 0.25f;
        // The field starts at 0, so a missing cell and a written 0 both end as 1500.
        if (beginDistanceBySecond == 0f)
            beginDistanceBySecond = 1500f;
        if (addExtraDistance == 0f)
            addExtraDistance = 1000f;
    }
}
