using System.Runtime.CompilerServices;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>Finds a song's file: its record names the content of each slot, which is packaged, cached or downloaded.</summary>
public sealed partial class GameService
{
    private const string SongNotFound = "Song does not found";
    private const int MemoryCacheLimit = 40;
    private const int MemoryCacheDrop = 10;

    /// <summary>How long a file on the device is held back until the service has said whether there is a newer one.</summary>
    private const double PatienceSeconds = 5;

    /// <summary>Song records fetched for their files, oldest first. Signing in empties it.</summary>
    private readonly List<SingleSongResponse> _songContentCache = [];
    private readonly CacheSongService _songFiles = new();

    /// <summary>While this is off, <see cref="DownloadContent"/> answers 3006 at once and the game uses its song server.</summary>
    public bool DeliversContent { get; set; }

    public CacheSongService GetCache() => _songFiles;

    /// <summary>
    /// Delivers the file of a song's slot. The callback gets 1000, 2002 before sign-in has begun, 3006 when there is neither a
    /// record nor a cached file, 3002 when the song has no such content, or the code of the download.
    /// </summary>
    /// <param name="contentId">Empty for the slot's first content.</param>
    /// <param name="unwanted">Stops the transfer, unless others wait for the same file. The frame downloader ignores it.</param>
    public async void DownloadContent(
        string slotId, string songId, string? contentId, Action<SdkResponse<DownloadInfo>>? callback, Action<float>? onProgress,
        CancellationToken unwanted = default)
    {
        if (!DeliversContent)
        {
            callback?.Invoke(new(ResultCode.SongNotFound, SongNotFound));
            return;
        }

        var span = StartRootSpan(HoneycombEvents.DOWNLOAD_CONTENT, _contentSampling)
            .SetSongId(songId).SetSlotId(slotId).SetDownloadMethod(Utils.GetDownloadMethod());
        if (RefuseWithoutKey(span, callback)) return;
        var known = _songFiles.GetLocalFileNameBySongIdAndSlotId(songId, slotId, contentId);
        var fetch = GetSongContent(songId, span);
        var isLate = IsCached(known) && !await FrameWait.Until(() => fetch.IsCompleted, PatienceSeconds);
        var song = !isLate && await fetch is { ResponseCode: Succeeded } record ? record : null;
        var content = GetContent(song?.contents, slotId, contentId);
        var local = song == null ? LoadCached(known, span)
            : content != null ? LoadLocal(song, content, span)
            : null;
        if (local != null)
        {
            Succeed(span, callback, local);
        }
        else if (song != null && content != null)
        {
            ContentFile_Download(songId, song.name, content, span, callback, onProgress, unwanted);
        }
        else
        {
            var (code, message) = song == null ? (ResultCode.SongNotFound, SongNotFound)
                : (ResultCode.ContentNotFound, "Content not found");
            Conclude(span, code, message);
            callback?.Invoke(new(code, message));
        }
    }

    /// <summary>The song's record from the memory cache or the service. Test its response code; null after an exception.</summary>
    public async Task<SingleSongResponse?> GetSongContent(string songId, Activity parent)
    {
        var span = parent.CreateChild(HoneycombEvents.GET_SONG_CONTENTS).SetSongId(songId);
        var memorySpan = span.CreateChild(HoneycombEvents.GET_SONG_CONTENT_FROM_MEMORY_CACHE);
        if (SongContent_GetFrom_MemCache(songId) is { } cached)
        {
            span.FinishSpan();
            return cached;
        }

        memorySpan.KillEvent();
        var songSpan = span.CreateChild(HoneycombEvents.GET_SONG).SetSongId(songId);
        songSpan.SetRequestData(RestType.GET, APIConstant.Api.GET_SONG);
        try
        {
            var song =
                await ExecuteGetSongApi(WithQuery(SongUrl(songId), (Key.LANGUAGE, Language)), RestType.GET, songId, songSpan, parent);
            if (song.ResponseCode == Succeeded)
            {
                songSpan.SetResultCode(ResultCode.Success);
                span.FinishSpan();
                SongContent_SetTo_MemCache(song);
                return song;
            }

            Conclude(songSpan.SetResponseCode(song.ResponseCode), ResultCode.NullResponseData, song.ErrorMessage);
            Conclude(span.SetResponseCode(song.ResponseCode), ResultCode.SongNotFound, song.ErrorMessage);
            QVNDebug.Error("Cannot download song, songId: " + songId);
            return song;
        }
        catch (Exception exception)
        {
            Conclude(span, ResultCode.ExceptionFlow, exception.Message);
            QVNDebug.Error("Get song content has exception: " + exception);
            return null;
        }
    }

    public SingleSongResponse? SongContent_GetFrom_MemCache(string songId)
    {
        LogFlow();
        return _songContentCache.Find(song => song.id == songId);
    }

    public void SongContent_SetTo_MemCache(SingleSongResponse song)
    {
        LogFlow();
        _songContentCache.RemoveAll(known => known.id == song.id);
        _songContentCache.Add(song);
        if (_songContentCache.Count >= MemoryCacheLimit) _songContentCache.RemoveRange(0, MemoryCacheDrop);
    }

    /// <summary>Fetches a song's record without a query, the memory cache or an event. The record carries the outcome.</summary>
    public async Task<SingleSongResponse> SongContent_Download(string songId, Activity parent, Activity span)
    {
        LogFlow();
        var song = new SingleSongResponse();
        try
        {
            var url = SongUrl(songId);
            var (call, request) = StartCall(span.SetRequestData(RestType.GET, APIConstant.Api.GET_SONG).SetEndpoint(url), url);
            var response = await Send(url, RestType.GET, null, span, call, Unauthorized);
            if (!response.HasError) Observe(response, parent, call, _contentSampling, request);
            if (IsEmptySuccess(response)) QVNDebug.Error("Json return should not be null or empty, please double check API params.");
            else if (!response.HasError) song = JsonMapper.Plain.Read<SingleSongResponse>(response.Data!);
            song.ResponseCode = response.ResponseCode;
            song.ErrorMessage = response.ErrorMessage;
        }
        catch (Exception exception)
        {
            QVNDebug.Error("Download song has exception: " + exception);
            song.ErrorMessage = exception.Message;
            Conclude(span, ResultCode.ExceptionFlow, exception.ToString());
        }

        return song;
    }

    public static Content? GetContent(Content[]? contents, string slotId, string? contentId) =>
        contents?.FirstOrDefault(content => content.slot_id == slotId && (string.IsNullOrEmpty(contentId) || content.id == contentId));

    public static bool ContentFile_Can_LoadFrom_StreamingAsset(string path) => Exists(path);
    public static bool ContentFile_Can_LoadFrom_FileCache(string path) => Exists(path);

    public static DownloadInfo ContentFile_LoadFrom_Cache(string path)
    {
        LogFlow();
        return new DownloadInfo { localPath = path, bytes = File.ReadAllBytes(path) };
    }

    public static DownloadInfo ContentFile_LoadFrom_StreamingAsset(string path) => LoadAs(path, "Embed File");
    public static DownloadInfo ContentFile_LoadFrom_FileCache(string path) => LoadAs(path, "LocalCache - NA");

    /// <summary>Whether the service may compress its answers.</summary>
    public void SetContentCompressed(bool compressed)
    {
        ApiHandlerCaller.RemoveHeader(APIConstant.Header.ACCEPT_ENCODING);
        if (compressed) ApiHandlerCaller.SetHeader(APIConstant.Header.ACCEPT_ENCODING, "gzip, deflate");
    }

    private string SongUrl(string songId) => Endpoint + APIConstant.Api.GET_SONG + Uri.EscapeDataString(songId);

    /// <summary>The packaged file, or the one downloaded for this very content: a new version of a file has a new content id.</summary>
    private DownloadInfo? LoadLocal(SingleSongResponse song, Content content, Activity span)
    {
        var name = ContentAddress.NameOf(content.content_url);
        if (CacheNames.IsContent(name) && Utils.GetEmbeddedMusicFilePath(name) is var path && ContentFile_Can_LoadFrom_StreamingAsset(path))
            return TryLoad(ContentFile_LoadFrom_StreamingAsset, path,
                span.CreateChild(HoneycombEvents.LOAD_SONG_CONTENT_FROM_STREAMING_ASSET));
        var isCached = _songFiles.GetLocalFileNameBySongIdAndSlotId(song.id, content.slot_id, content.id) == name;
        return isCached ? LoadCached(name, span) : null;
    }

    private static DownloadInfo? LoadCached(string name, Activity span) => IsCached(name)
        ? TryLoad(ContentFile_LoadFrom_FileCache, Utils.ToSavablePath(name),
            span.CreateChild(HoneycombEvents.LOAD_SONG_CONTENT_FROM_FILE_CACHE))
        : null;

    private static bool IsCached(string name) =>
        CacheNames.IsContent(name) && ContentFile_Can_LoadFrom_FileCache(Utils.ToSavablePath(name));

    private static DownloadInfo? TryLoad(Func<string, DownloadInfo> load, string path, Activity span)
    {
        try
        {
            return load(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            span.FinishSpan(exception.Message);
            return null;
        }
    }

    private static bool Exists(string path, [CallerMemberName] string step = "")
    {
        LogFlow(step);
        return File.Exists(path);
    }

    private static DownloadInfo LoadAs(string path, string url, [CallerMemberName] string step = "")
    {
        LogFlow(step);
        var info = ContentFile_LoadFrom_Cache(path);
        info.url = url;
        return info;
    }

    private static void LogFlow([CallerMemberName] string step = "") => QVNDebug.Log("[FLOW] " + step);
}
