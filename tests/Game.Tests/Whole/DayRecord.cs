using System.Text.RegularExpressions;

namespace Starlume.Game.Tests.Whole;

/// <summary>
/// Writes down what the game tells others: a line for each event with its parameters, for each property of the player and for
/// the path of each request. What is measured or random is replaced by a word.
/// </summary>
internal sealed partial class DayRecord
{
    private const string Attribution = "LogAFAnalytic:";
    private const string Property = "AnalyticsSdk: property ";

    private static readonly string[] OfTheMachine = ["cpu_count", "cpu_frequency", "ram", "device_name", "device_os_version",
        "sqlite_size_kb"];

    /// <summary>
    /// Times that change with every step of the start, or with the time zone. That they are measured at all is worth a word.
    /// </summary>
    private static readonly string[] Measured = ["time", "duration", "splashscreen_duration", "Response_Time", "time_download",
        "install_time"];

    private readonly List<string> _lines = [];
    private int _requests;

    /// <summary>Begins to listen; to be called in each new world, before the game starts.</summary>
    public void Listen()
    {
        _requests = 0;
        EventLog.Listen();
        LogV2.OnLogCallback += (_, tag, message) =>
        {
            if (tag == LogV2Type.EVENT_ANALYTICS) Add($"{message}");
        };
    }

    public void Chapter(string title)
    {
        AddRequests();
        if (_lines.Count > 0) _lines.Add("");
        _lines.Add("# " + title);
    }

    public override string ToString()
    {
        AddRequests();
        return string.Join('\n', _lines) + '\n';
    }

    private void Add(string line)
    {
        AddRequests();
        if (line.StartsWith(Property)) _lines.Add("property " + Plain(line[Property.Length..]));
        else if (line.StartsWith(EventLog.Start)) _lines.Add(Describe(EventLog.Parse(line)));
        else if (line.StartsWith("SecondAttributionSdk")) _lines.Add(line);
        // The attribution channel gets a copy of every event, with its id. Those that it alone gets have none.
        else if (line.StartsWith(Attribution) && EventLog.Parse(line) is { Id: "" } logged) _lines.Add("attribution " + Describe(logged));
    }

    private void AddRequests()
    {
        var all = LocalServices.Requests;
        for (; _requests < all.Count; _requests++) _lines.Add("request " + Plain(all[_requests]));
    }

    private static string Describe(LoggedEvent logged) => string.Join(' ', logged.Data.Keys.Except(OfTheMachine)
        .Select(key => key + "=" + (Measured.Contains(key) && logged[key] != "0" ? "measured" : Plain(logged[key]))).Prepend(logged.Name));

    /// <summary>Without random ids, and without the last digits, in which processors differ.</summary>
    private static string Plain(string text) => Fraction().Replace(Id().Replace(text, "id"), "$1");

    [GeneratedRegex("[0-9a-f]{32}|[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}", RegexOptions.IgnoreCase)]
    private static partial Regex Id();

    [GeneratedRegex(@"(\d+\.\d)\d+")]
    private static partial Regex Fraction();
}
