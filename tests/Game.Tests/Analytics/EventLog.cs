using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>An analytics event as the log shows it, without its three ids.</summary>
/// <param name="Name">With "_" for blanks.</param>
public sealed record LoggedEvent(string Name, Dictionary<string, object> Data, string Id)
{
    public string this[string key] => EventText.Of(Data[key]);

    /// <summary>"name key=value key=value"</summary>
    public override string ToString() => string.Join(' ', Data.Keys.Select(key => $"{key}={this[key]}").Prepend(Name));
}

/// <summary>Switches the analytics' log tag on and collects what is logged under it. Make it once the world stands.</summary>
public sealed class EventLog : Component
{
    internal const string Start = "Log Event:";
    private const string Middle = ", param->";

    /// <summary>Every line of the tag, those of the channels too.</summary>
    public List<string> Lines { get; } = [];

    public List<LoggedEvent> Events => [.. Lines.Where(line => line.StartsWith(Start) && line.Contains(Middle)).Select(Parse)];
    public List<string> Names => Events.ConvertAll(logged => logged.Name);

    public static EventLog Listen()
    {
        var node = new Node(nameof(EventLog));
        node.Keep();
        return node.Add<EventLog>();
    }

    public LoggedEvent Last(string name) => Events.Last(logged => logged.Name == name);

    /// <summary>The events that an action logs, separated by " | ".</summary>
    public string Of(Action action)
    {
        Lines.Clear();
        action();
        return string.Join(" | ", Events);
    }

    public override void OnCreate()
    {
        OnFrame();
        LogV2.OnLogCallback += (_, tag, message) =>
        {
            if (tag == LogV2Type.EVENT_ANALYTICS) Lines.Add($"{message}");
        };
    }

    // The configuration sets the tags anew while the game starts.
    public override void OnFrame()
    {
        if (!LogV2.GetListTagHash.Contains(LogV2Type.EVENT_ANALYTICS)) LogV2.GetListTagHash.Add(LogV2Type.EVENT_ANALYTICS);
    }

    /// <summary>Reads a line of an event, as any channel logs it: "channel:name, param->{...}".</summary>
    internal static LoggedEvent Parse(string line)
    {
        var middle = line.IndexOf(Middle, StringComparison.Ordinal);
        var data = EventText.ParseJson(line[(middle + Middle.Length)..]) ?? throw new FormatException("Not JSON: " + line);
        data.Remove("zel_device_id");
        data.Remove("zel_id");
        data.Remove("event_id", out var id);
        return new LoggedEvent(line[(line.IndexOf(':') + 1)..middle], data, $"{id}");
    }
}
