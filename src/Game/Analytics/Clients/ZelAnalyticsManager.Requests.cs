/*
 * Turns parameters into query strings on ConnectionQueue and empties that queue with GET requests
 * from a single routine. ProcessConnectionQueue starts SendRequests unless one is still running,
 * and that loop also picks up entries added meanwhile. An entry leaves the queue only after it
 * succeeds or its retries are used up.
 */
using System.Collections;
using System.Net;
using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume;

/// <summary>Builds the requests and sends them in order, one at a time.</summary>
public sealed partial class ZelAnalyticsManager
{
    private const double RequestSeconds = 30;

    private Routine? _sending;

    private void Enqueue(params (string Key, string? Value)[] parameters)
    {
        if (!CanSend) return;
        if (_deviceInfo.UDID == null) UpdateDeviceInfo();
        (string Key, string? Value)[] query = [("app_key", AppKey), ("device_id", _deviceInfo.UDID), ("timestamp", $"{getTimeStamp()}"),
            .. parameters];
        // The query has to begin with app_key, since Queue loads back only stored lines that start
        // with it or with "at/". A null value is sent as an empty one.
        ConnectionQueue.Enqueue(string.Join('&', query.Select(pair => $"{pair.Key}={ZelAnalytics.Utils.EscapeURL(pair.Value)}")));
    }

    /// <param name="isPath">The entries are paths instead of query strings; this holds for the whole run.</param>
    private void ProcessConnectionQueue(bool isPath = false)
    {
        if (CanSend && _sending is not { IsDone: false } && ConnectionQueue.Count > 0) _sending = StartRoutine(SendRequests(isPath));
    }

    private IEnumerator SendRequests(bool isPath)
    {
        Log("Start send requests");
        var retries = 0;
        while (CanSend && ConnectionQueue.Count > 0)
        {
            // Only peeked at, so that an entry whose sending is cut short stays in the queue and
            // its file.
            var url = AppHost + (isPath ? "/" : "/i?") + ConnectionQueue.Peek();
            Log($"Request started: <{WebUtility.UrlDecode(PrivateValues().Replace(url, ""))}>");
            using var call = WebCall.Get(url);
            call.TimeLimit = RequestSeconds;
            yield return call.Start(Lifetime);
            // With MaxRetries at 5 an entry is sent at most six times; the sixth failure drops it,
            // so that it cannot block those behind it.
            if (call.Error == null || retries >= MaxRetries)
            {
                Log(call.Error == null ? $"Request successful: <{call.Text}>" : $"Request failed after {retries} retries");
                ConnectionQueue.Dequeue();
                retries = 0;
            }
            else
            {
                Log("Request failed: " + EventText.WithoutSecrets(call.Error));
                Log("Wait 5 seconds before try again");
                yield return Wait.Seconds(5);
                retries++;
            }

            if (ConnectionQueue.Count == 0) break;
            Log("Wait 0.2 sec before exit");
            yield return Wait.Seconds(0.2);
        }

        Log("End send requests");
    }

    /// <summary>
    /// Matches the value but not its name: "app_key=abc&amp;device_id=1" is logged as
    /// "app_key=&amp;device_id=1". It has to run before the URL is decoded, because a decoded
    /// "&amp;" inside a value would end the match early.
    /// </summary>
    [GeneratedRegex("(?<=(app_key|user_details)=)[^&]*")]
    private static partial Regex PrivateValues();
}
