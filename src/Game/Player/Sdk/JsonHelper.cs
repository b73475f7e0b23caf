using System.Reflection;
using Starlume.Engine;

namespace Zelltone.ZelSDK;

/// <summary>The SDK's JSON: public fields only, and an array wrapped as {"items":[…]}. Reading malformed text throws.</summary>
public static class JsonHelper
{
    private const string WrapperStart = "{\"items\":";

    public static T[] FromJsonToArray<T>(string json) =>
        FromJsonToObject<Wrapper<T>>(json.StartsWith(WrapperStart, StringComparison.Ordinal) ? json : WrapperStart + json + "}").items;

    public static T FromJsonToObject<T>(string json) => JsonMapper.Plain.Read<T>(json);

    public static string ToJson<T>(T obj) => JsonMapper.Plain.Write(obj);

    public static string ToJson<T>(T[] array) => ToJson(new Wrapper<T> { items = array });

    private sealed class Wrapper<T>
    {
        public T[] items = [];
    }
}

/// <summary>Converts between a record and a map of its fields.</summary>
public static class ObjectExtensions
{
    /// <summary>Keys that name no public field are skipped.</summary>
    public static T ToObject<T>(this IDictionary<string, object?> source) where T : class, new()
    {
        var record = new T();
        foreach (var (name, value) in source) typeof(T).GetField(name)?.SetValue(record, value);
        return record;
    }

    public static Dictionary<string, object?> AsDictionary(this object source,
        BindingFlags bindingAttr = BindingFlags.Public | BindingFlags.Instance) =>
        source.GetType().GetFields(bindingAttr).ToDictionary(field => field.Name, field => field.GetValue(source));
}
