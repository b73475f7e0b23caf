using System.Text.Json.Serialization;
using Starlume;
using Starlume.Engine;

namespace Util;

/// <summary>A category's colour as it is saved: red, green, blue and alpha.</summary>
public sealed class LogCategory
{
    public string Name = "";
    public float[] Color = [];
}

/// <summary>Numbers of records by log type.</summary>
public sealed class LogCounter
{
    public const int LOG_TYPE_COUNT = 5;

    public readonly int[] LogCount = new int[LOG_TYPE_COUNT];

    public int this[LogType type]
    {
        get => LogCount[(int)type];
        set => LogCount[(int)type] = value;
    }

    public void Set(LogCounter other) => other.LogCount.CopyTo(LogCount, 0);
    public void Clear() => Array.Clear(LogCount);
    public void Increase(LogType type) => this[type]++;
    public void Decrease(LogType type) => this[type]--;
}

/// <summary>
/// Stores the records of <see cref="Logger"/> for a viewer, with a colour and a filter bit for each category.
/// It can be saved and loaded with <see cref="JsonMapper.General"/>.
/// </summary>
public sealed class LoggerData : IJsonOnSerializing, IJsonOnDeserialized
{
    private const int AllCategories = -1;

    public static readonly Color[] Colors =
    [
        new(0.196f, 0.804f, 0.196f, 1), new(0, 1, 1, 1), new(1, 0, 1, 1), new(1, 0.75f, 0.8f, 1), new(0, 1, 0, 1),
        new(1, 0.41f, 0.71f, 1), new(1, 0.92157f, 0.01569f, 1), new(1, 0.4f, 0, 1), new(1, 0.647f, 0, 1), new(1, 0.08f, 0.71f, 1),
    ];

    public List<LogMessage> LogMessages = [];
    public List<LogCategory> LogCategorys = [];
    public int ColorIndex;
    public int _CurrentCategoryMask = AllCategories;
    [JsonIgnore] public readonly List<LogMessage> LogMessagesMasked = [];
    [JsonIgnore] public readonly OrderedDictionary<string, int> CategoryMask = [];
    [JsonIgnore] public readonly Dictionary<string, Color> CategoryColors = [];

    /// <summary>Counts the records that pass the filter.</summary>
    [JsonIgnore] public readonly LogCounter LogCounter = new();

    /// <summary>The bits of the categories that pass the filter; -1 for all.</summary>
    public int CurrentCategoryMask
    {
        get => _CurrentCategoryMask;
        set
        {
            _CurrentCategoryMask = value;
            Refilter();
        }
    }

    public void Log(LogMessage message)
    {
        LogMessages.Add(message);
        Index(message);
    }

    /// <summary>Removes the records; the categories keep their bits and colours.</summary>
    public void Clear()
    {
        LogMessages.Clear();
        Refilter();
        ColorIndex = 0;
    }

    public List<LogMessage> GetLogMessages() => LogMessages;
    public List<LogMessage> GetMaskedLogMessages() => LogMessagesMasked;
    public List<string> GetCategoryNames() => [.. CategoryMask.Keys];
    public Color GetCategoryColor(string category) => CategoryColors.GetValueOrDefault(category, Color.Black);
    public void SetCategoryColor(string category, Color color) => CategoryColors[category] = color;

    /// <summary>Whether the record passes the filter.</summary>
    public bool IsMasked(LogMessage message) =>
        CategoryMask.TryGetValue(message.CategoryName, out var bit) && (bit & _CurrentCategoryMask) == bit;

    /// <summary>Appends another store's records. They are filtered when the filter is next set.</summary>
    public void Copy(LoggerData other) => LogMessages.AddRange(other.LogMessages);

    void IJsonOnSerializing.OnSerializing() => LogCategorys =
        [.. CategoryColors.Select(
            entry => new LogCategory { Name = entry.Key, Color = [entry.Value.R, entry.Value.G, entry.Value.B, entry.Value.A] })];

    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (var category in LogCategorys)
            if (category is { Color: [var red, var green, var blue, var alpha] })
                CategoryColors[category.Name] = new(red, green, blue, alpha);
        Refilter();
    }

    private void Refilter()
    {
        LogMessagesMasked.Clear();
        LogCounter.Clear();
        LogMessages.ForEach(Index);
    }

    private void Index(LogMessage message)
    {
        var category = message.CategoryName;
        if (category == Logger.CategoryNameDefault) CategoryColors.TryAdd(category, Color.White);
        else if (CategoryColors.TryAdd(category, Colors[ColorIndex])) ColorIndex = (ColorIndex + 1) % Colors.Length;
        CategoryMask.TryAdd(category, 1 << (CategoryMask.Count % 32));
        if (!IsMasked(message)) return;
        LogMessagesMasked.Add(message);
        LogCounter.Increase(message.LogType);
    }
}
