/*
 * Applies remotely configured switches to the running SDK. Control enters through
 * NotifyFirebaseConfigFetched, either from the game or at the end of FetchFirebaseConfig, and goes
 * on to the ParseConfig methods. These read their key through WithRemoteValue, which skips a
 * missing key and logs whatever goes wrong, and then call the same setters that a game can call
 * itself. RemoteConfig must be set before any of this has an effect.
 */
using System.Collections;
using System.Globalization;
using System.Text;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>The settings that the remote configuration can switch. A missing or unreadable value leaves its setting as it is.</summary>
public sealed partial class QVNSDK
{
    private const string RemoteTag = "[Firebase] ";

    /// <summary>Where the switches are read from. The game sets it; without one every key is missing.</summary>
    public static IRemoteConfig? RemoteConfig { get; set; }

    public bool IsFirebaseConfigFetched { get; private set; }

    /// <summary>Once signing in has begun, this also refreshes the token, whose answer names the new provider's media URL.</summary>
    public void SetCDNProvider(string name)
    {
        QVNDebug.Log("SetCDNProvider: " + name);
        GameService.SetCDNProvider(name);
        // In the Entry state no sign-in has begun, so there is no token to refresh and the name
        // set above is enough. The refresh result is only logged.
        if (CurrentInitState != InitState.Entry)
            GameService.Refresh(response => QVNDebug.Log($"Refresh game service, success: {response.IsSuccess} {response.ErrorMessage}"));
    }

    public void SetUseFrameDownloader(bool use)
    {
        QVNDebug.Log("SetUseFrameDownloader: " + use);
        GameService.SetUseFrameDownloader(use);
    }

    public void SetUseEventClient(bool use)
    {
        QVNDebug.Log("SetUseEventClient: " + use);
        GameService.SetUseEventClient(use);
    }

    /// <summary>For a game that fetches the remote configuration itself.</summary>
    public void NotifyFirebaseConfigFetched()
    {
        // Applies just the CDN and downloader switches. Song parameters and the event client have
        // ParseConfig methods of their own, which the game must call separately.
        IsFirebaseConfigFetched = true;
        ParseConfig_CDNProvider();
        ParseConfig_DownloadMethod();
    }

    /// <summary>A routine for a game that does not: it fetches after ten seconds and applies the switches.</summary>
    public IEnumerator FetchFirebaseConfig()
    {
        yield return Wait.Seconds(10);
        QVNDebug.Log(RemoteTag + "Begin fetch config");
        // Without a RemoteConfig a completed task stands in, so the routine runs on to the check
        // below and ends there with a warning.
        var fetch = RemoteConfig?.FetchAsync(TimeSpan.Zero) ?? Task.CompletedTask;
        // Polling the task instead of awaiting it keeps a failed fetch from throwing here. The
        // wait also has to stay outside the try block, since C# allows no yield return in a try
        // that has a catch.
        yield return Wait.Until(() => fetch.IsCompleted);
        if (fetch.IsCompletedSuccessfully) QVNDebug.Log(RemoteTag + "RemoteConfig fetch completed");
        else QVNDebug.Error(RemoteTag + "RemoteConfig fetch " + (fetch.IsCanceled ? "canceled" : "faulted"));
        try
        {
            if (RemoteConfig is not { LastFetchSucceeded: true })
            {
                QVNDebug.Warning(RemoteTag + "RemoteConfig fetch NOT success");
                yield break;
            }

            _ = RemoteConfig.Activate();
            QVNDebug.Log(RemoteTag + "RemoteConfig fetch success");
            NotifyFirebaseConfigFetched();
        }
        catch (Exception exception)
        {
            QVNDebug.Error(RemoteTag + "InitFirebaseConfig exception: " + exception);
        }
    }

    /// <summary>Reads a switch. Returns false for a missing key and for any type but bool.</summary>
    public bool ParseFirebaseConfig<T>(string key, out T? value)
    {
        object? read = null;
        // The result stays null for a missing key, for text that ToBool rejects and for a type
        // other than bool. The text "0" gives true with a value of false, so callers must look at
        // the return value first.
        WithRemoteValue(key, text => read = typeof(T) == typeof(bool) ? ToBool(text) : null);
        value = read is T found ? found : default;
        return read != null;
    }

    /// <summary>
    /// The text "1" selects FLEX and any other whole number, such as "2", selects AWS. Text that is
    /// no number throws inside WithRemoteValue, which leaves the provider unchanged.
    /// </summary>
    public void ParseConfig_CDNProvider() => WithRemoteValue(QVNConstant.RemoteConfig.CDN, text =>
        SetCDNProvider(long.Parse(text, CultureInfo.InvariantCulture) == 1 ? QVN.CDNProvider.FLEX : QVN.CDNProvider.AWS));

    public void ParseConfig_DownloadMethod() =>
        WithRemoteValue(QVNConstant.RemoteConfig.USE_FRAME_DOWNLOADER, text => SetUseFrameDownloader(ToBool(text)));

    public void ParseConfig_SongParams() => WithRemoteValue(QVNConstant.RemoteConfig.OVERRIDE_SONG_DATA, text =>
    {
        if (string.IsNullOrWhiteSpace(text))
        {
            QVNDebug.Warning($"{RemoteTag}Content is empty. Key '{QVNConstant.RemoteConfig.OVERRIDE_SONG_DATA}'");
            return;
        }

        // Keeps the log short: up to 10 characters nothing is shown, up to 30 the first ten, and
        // beyond that the first and last ten.
        var excerpt = (text.Length > 10 ? text[..10] : "") + (text.Length > 30 ? "..." + text[^10..] : "");
        QVNDebug.Log(RemoteTag + "Override Song param data: " + excerpt);
        // Text that is not valid Base64 throws here, before SetOverrideData, so the earlier table
        // stays in use.
        var table = Encoding.UTF8.GetString(Convert.FromBase64String(text));
        // Only the header line decides: "id,tempo" means comma, and a header without a comma means
        // tab.
        GameService.SetOverrideData(
            table, table.Split('\n', 2)[0].Contains(',') ? SongReaderCSV.Delimiter.Comma : SongReaderCSV.Delimiter.Tab);
    });

    public void ParseConfig_EventClient()
    {
        if (!ParseFirebaseConfig(QVNConstant.RemoteConfig.USE_LEGACY_EVENT_CLIENT, out bool useLegacy)) return;
        // The switch is inverted: legacy true means event client false. An old value equal to
        // useLegacy therefore differs from the new one, and only then is telemetry initialized
        // again. It is compared before the setter runs.
        var changes = HoneycombManager.UseEventClient == useLegacy;
        SetUseEventClient(!useLegacy);
        if (changes) HoneycombManager.Initialize(GameService.Endpoint, useProxy: false);
    }

    /// <summary>
    /// Words are accepted in any letter case. Other text throws a FormatException, which
    /// WithRemoteValue turns into a log entry.
    /// </summary>
    private static bool ToBool(string text) => text.Trim() switch
    {
        "1" => true,
        "0" => false,
        var word => bool.Parse(word),
    };

    /// <summary>
    /// The try block covers reading and applying alike, so an exception from a setter is logged too
    /// and does not stop the next switch.
    /// </summary>
    private static void WithRemoteValue(string key, Action<string> apply)
    {
        try
        {
            if (RemoteConfig?.Keys.Contains(key) == true) apply(RemoteConfig.GetString(key));
            else QVNDebug.Log($"{RemoteTag}Have no key '{key}'");
        }
        catch (Exception exception)
        {
            QVNDebug.Error(RemoteTag + "Parse Firebase config failed. " + exception);
        }
    }
}
