using System.Collections;
using System.Web;
using Starlume.Engine;

namespace Starlume;

/// <summary>Runs the action that a link asks for. While the game starts it keeps one action, and ignores any further one.</summary>
public static class NotificationDeepLink
{
    private const string PlaylistKey = "playlist_id";
    private const int LongestLink = 2048;
    private const int LongestId = 128;

    private static (IAction Action, string Json)? _pending;

    /// <summary>The start is over, so actions run at once.</summary>
    public static bool isRunning { get; private set; }

    public static bool OpenFromDeepLink { get; set; }

    /// <summary>The home has started a link's song, which counts as having seen the song list.</summary>
    public static bool HasStartedSong { get; private set; }

    public static bool HasDeepLinkAction => _pending != null;

    /// <summary>The pending action's JSON text.</summary>
    public static string? PendingAction => _pending?.Json;

    public static void Activate() => isRunning = true;

    /// <summary>Takes a link from the command line or a tester. Only its query counts.</summary>
    public static void OpenLink(string link)
    {
        var values = ReadQuery(link);
        var playlist = values.GetValueOrDefault(PlaylistKey) as string;
        if (playlist != null && !IsPlainId(playlist)) Refuse();
        else if (!AppsFlyerCallback.ProcessDeepLink(values) && playlist == null) Refuse();
        else if (playlist != null) SharedPlaylistLink.Open(playlist);

        void Refuse() =>
            EngineLog.Error("The link asks for nothing that the game knows: " + ActionSystem.Quote(FileUtilities.WithoutQuery(link)));
    }

    /// <summary>The id of the playlist that the link shares, or null for any other text.</summary>
    public static string? SharedPlaylistIn(string link) =>
        ReadQuery(link.Trim()).GetValueOrDefault(PlaylistKey) is string id && IsPlainId(id) ? id : null;

    public static void ProcessDeeplinkAction(string json)
    {
        if (HasDeepLinkAction || ActionSystem.GenerateAction(json, ActionFrom.DEEPLINK) is not { } action) return;
        OpenFromDeepLink = true;
        _pending = (action, json);
        if (isRunning) RunAndClearDeeplinkAction();
    }

    /// <summary>Starts the song of the pending action and returns true. An action whose song is unknown is dropped.</summary>
    public static bool CheckPlaySong()
    {
        if (_pending?.Action is not APlaySong play) return false;
        var isValid = play.IsParamValid();
        if (isValid) GlobalService.Instance.CurrentSongPlayType = "notisong";
        // An invalid one only logs what is wrong with it.
        RunAndClearDeeplinkAction();
        return isValid;
    }

    /// <summary>Opens the screen of the pending action and returns true, if it names one.</summary>
    public static bool CheckStartupScene()
    {
        if (_pending?.Action is not ANavigate navigate || !navigate.CheckParam()) return false;
        RunAndClearDeeplinkAction();
        return true;
    }

    public static void RunAndClearDeeplinkAction()
    {
        var action = _pending?.Action;
        _pending = null;
        action?.Run(null, null);
    }

    /// <summary>The home's turn: runs an action that the start left pending.</summary>
    public static IEnumerator HandleDeeplink()
    {
        if (CheckPlaySong()) HasStartedSong = true;
        else RunAndClearDeeplinkAction();
        yield break;
    }

    /// <summary>The id becomes part of a path on the server.</summary>
    private static bool IsPlainId(string id) =>
        id.Length is > 0 and <= LongestId && id.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_');

    private static Dictionary<string, object> ReadQuery(string link)
    {
        var values = new Dictionary<string, object>();
        if (link.Length > LongestLink || !Uri.TryCreate(link, UriKind.Absolute, out var uri)) return values;
        foreach (var pair in uri.Query.TrimStart('?').Split('&').Select(pair => pair.Split('=', 2)))
            values.TryAdd(HttpUtility.UrlDecode(pair[0]), HttpUtility.UrlDecode(pair.ElementAtOrDefault(1) ?? ""));
        return values;
    }
}
