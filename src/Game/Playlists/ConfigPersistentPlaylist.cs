using System.Globalization;
using System.Text;

namespace Starlume;

/// <summary>A row of the editors' table. The fields of missing columns stay unset.</summary>
public sealed class PersistentPlaylist
{
    public int position;
    public string? name;
    public List<string>? songIds;
    public int avatarId;
    public string? avatarUrl;
    public string? widecardUrl;

    public PersistentPlaylist()
    {
    }

    public PersistentPlaylist(string[] columns)
    {
        position = Number(columns.ElementAtOrDefault(0));
        name = columns.ElementAtOrDefault(1);
        songIds = columns.ElementAtOrDefault(2)?.Split(';').ToList();
        avatarId = Number(columns.ElementAtOrDefault(3));
        avatarUrl = columns.ElementAtOrDefault(4);
        widecardUrl = columns.ElementAtOrDefault(5);
    }

    private static int Number(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;
}

/// <summary>The playlists that the game's editors publish for everybody.</summary>
public sealed class ConfigPersistentPlaylist : GConfigDataTable<PersistentPlaylist>
{
    /// <summary>Appends the lines after the header, up to the first blank one. The table is ASCII: other characters become "?".</summary>
    public void ManualParse(string text)
    {
        var lines = Encoding.ASCII.GetString(Encoding.ASCII.GetBytes(text)).ReplaceLineEndings("\n").Split('\n');
        records.AddRange(
            lines.Skip(1).TakeWhile(line => !string.IsNullOrWhiteSpace(line)).Select(line => new PersistentPlaylist(line.Split('\t'))));
    }

    /// <summary>The rows in the order of the file.</summary>
    public List<PersistentPlaylist> GetSortedPlaylists() => [.. records];
}
