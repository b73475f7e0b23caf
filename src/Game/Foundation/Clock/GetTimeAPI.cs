using System.Globalization;
using System.Text.Json;
using Starlume.Engine;

namespace Starlume;

/// <summary>A public service that tells the time.</summary>
public abstract class GetTimeAPI(string api)
{
    public string API { get; } = api;

    public string GetAPI() => API;

    /// <summary>The time that an answer names, as local time; the device's own where it names none.</summary>
    public abstract DateTime HandleResponse(string response);
}

/// <summary>A JSON service: the key "datetime" with a time in ISO 8601.</summary>
public sealed class WorldTimeAPI() : GetTimeAPI(Deployment.TimeService + "api/ip")
{
    public override DateTime HandleResponse(string response)
    {
        if (string.IsNullOrWhiteSpace(response)) return Clock.Now;
        try
        {
            using var document = JsonDocument.Parse(response);
            return document.RootElement.TryGetProperty("datetime", out var time)
                ? DateTimeOffset.Parse(time.GetString()!, CultureInfo.InvariantCulture).LocalDateTime
                : Clock.Now;
        }
        catch (Exception exception) when (exception is JsonException or FormatException or InvalidOperationException
            or ArgumentNullException)
        {
            EngineLog.Error($"WorldTimeAPI response: {response} - error: {exception.Message}");
            CrashReports.LogException(exception);
            return Clock.Now;
        }
    }
}

/// <summary>A web page that carries a time stamp in milliseconds.</summary>
public sealed class WorldTimeServer() : GetTimeAPI(Deployment.TimePage + "current_time_in_LA.aspx")
{
    private const string Marker = "id=\"serverTimeStamp\" value=\"";

    public override DateTime HandleResponse(string response)
    {
        var start = response?.IndexOf(Marker, StringComparison.Ordinal) ?? -1;
        if (start < 0) return Clock.Now;
        var digits = response![(start + Marker.Length)..].Split('"', '.')[0];
        return long.TryParse(digits, NumberStyles.Integer, CultureInfo.InvariantCulture, out var stamp)
            && stamp > DateTimeOffset.MinValue.ToUnixTimeMilliseconds()
            && stamp < DateTimeOffset.MaxValue.ToUnixTimeMilliseconds()
            ? DateTimeOffset.FromUnixTimeMilliseconds(stamp).LocalDateTime
            : Clock.Now;
    }
}
