using System.Globalization;

namespace Starlume;

/// <summary>
/// One column of the song table. Unlike other tables it is forgiving: an empty cell leaves the field alone,
/// and a number that cannot be read counts as 0, so that one slip in a large list costs no song.
/// </summary>
internal sealed class SongColumn
{
    private readonly Reader store;

    private SongColumn(int position, string name, string expected, Reader store)
    {
        Position = position;
        Name = name;
        Expected = expected;
        this.store = store;
    }

    private delegate bool Reader(ConfigSongDataItem song, ReadOnlySpan<char> cell);

    public int Position { get; }

    public string Name { get; }

    /// <summary>What a cell must hold, for the report of a wrong one.</summary>
    public string Expected { get; }

    /// <summary>A text. Many rows repeat the one above, and then share it.</summary>
    public static SongColumn Text(int position, string name, Action<ConfigSongDataItem, string> set)
    {
        var last = "";
        return new(position, name, "text", (song, cell) =>
        {
            var text = last;
            if (!cell.SequenceEqual(text))
                last = text = cell.ToString();
            set(song, text);
            return true;
        });
    }

    /// <summary>A text that tables may carry in double quotes.</summary>
    public static SongColumn Quoted(int position, string name, Action<ConfigSongDataItem, string> set) =>
        Text(position, name, (song, text) => set(song, text.Trim('"')));

    public static SongColumn Whole(int position, string name, Action<ConfigSongDataItem, int> set) =>
        new(position, name, "a whole number", (song, cell) =>
        {
            var read = int.TryParse(cell, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value);
            set(song, value);
            return read;
        });

    public static SongColumn Number(int position, string name, Action<ConfigSongDataItem, float> set) =>
        new(position, name, "a number", (song, cell) =>
        {
            var read = float.TryParse(cell, NumberStyles.Float, CultureInfo.InvariantCulture, out var value);
            set(song, value);
            return read;
        });

    /// <summary>The name of a member of <typeparamref name="TEnum"/>; another one is ignored.</summary>
    public static SongColumn Member<TEnum>(int position, string name, Action<ConfigSongDataItem, TEnum> set)
        where TEnum : struct, Enum =>
        new(position, name, "one of the " + typeof(TEnum).Name, (song, cell) =>
        {
            if (!Enum.TryParse<TEnum>(cell, out var member) || !Enum.IsDefined(member))
                return false;
            set(song, member);
            return true;
        });

    /// <summary>Stores a cell; false when it holds something else than <see cref="Expected"/>.</summary>
    public bool Store(ConfigSongDataItem song, ReadOnlySpan<char> cell) => store(song, cell);
}
