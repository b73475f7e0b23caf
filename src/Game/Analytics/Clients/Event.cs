using System.Collections;
using System.Globalization;

namespace ZelAnalytics;

/// <summary>One counted event for our analytics server.</summary>
public sealed class Event
{
    private double? _sum;

    public string Key { get; set; } = "";
    public long Count { get; set; }

    /// <summary>In seconds since 1970 UTC.</summary>
    public long Timestamp { get; } = (long)Utils.GetCurrentTime();

    public double Sum { get => _sum ?? 0; set => _sum = value; }
    public bool UsesSum => _sum != null;
    public Dictionary<string, string> Segmentation { get; set; } = [];

    public string JSONSerialize() => Utils.JSONObject(
        ("key", Utils.JSONSerializeString(Key)),
        ("count", Count.ToString(CultureInfo.InvariantCulture)),
        ("timestamp", Timestamp.ToString(CultureInfo.InvariantCulture)),
        ("sum", UsesSum ? Utils.JSONSerializeDouble(Sum) : null),
        ("segmentation", Segmentation.Count > 0 ? Utils.JSONSerializeTexts(Segmentation!) : null));
}

/// <summary>Values that our analytics server keeps for the player; it adds those of the increasing fields to what it has.</summary>
public sealed class UserRecord(Dictionary<string, object?> data, List<string> increasingFields, Dictionary<string, string> segmentation)
{
    public string JSONSerialize() => Utils.JSONObject(
        ("data", JSONSerializeData()),
        ("segmentation", Utils.JSONSerializeTexts(segmentation!)),
        ("increasingFields", Utils.JSONArray(increasingFields.Select(Utils.JSONSerializeString))));

    public string JSONSerializeData() => JSONSerializeValue(data);

    /// <summary>The server expects a 64-bit integer in quotes, like any other type that is not listed here.</summary>
    private static string JSONSerializeValue(object? value) => value switch
    {
        null => "null",
        bool flag => flag ? "true" : "false",
        int number => number.ToString(CultureInfo.InvariantCulture),
        float number => float.IsFinite(number) ? number.ToString(CultureInfo.InvariantCulture) : "null",
        double number => Utils.JSONSerializeDouble(number),
        IDictionary map => Utils.JSONObject(map.Keys.Cast<object>().Select(key => ($"{key}", (string?)JSONSerializeValue(map[key])))),
        IList list => Utils.JSONArray(list.Cast<object?>().Select(JSONSerializeValue)),
        _ => Utils.JSONSerializeString(Convert.ToString(value, CultureInfo.InvariantCulture)),
    };
}
