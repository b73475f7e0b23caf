using Starlume.Engine;

namespace Music.QVN;

/// <summary>Signing in with the access key and refreshing the token. Neither recovers from a 401 itself.</summary>
public sealed partial class GameService
{
    private const string TokenKey = "@Qvn_cached_token@";
    private const string RefreshTokenKey = "@Qvn_cached_refresh_token@";
    private const double RecoverySeconds = 15;

    private string _accessKey = "";

    /// <summary>True from the first <see cref="Init"/> with a key on, whatever its answer. Until then queries answer 2002.</summary>
    public bool HasAccessKey => _accessKey.Length > 0;

    public string CurrentToken { get => SecretPrefs.Get(TokenKey); set => SecretPrefs.Set(TokenKey, value); }
    public string RefreshToken { get => SecretPrefs.Get(RefreshTokenKey); set => SecretPrefs.Set(RefreshTokenKey, value); }

    /// <summary>Signs in. The callback gets 1000, 2002 for an empty key, or 2001 for any other failure.</summary>
    public async void Init(string? accessKey, Action<SdkResponse<InitResponse>>? callback, Activity? parent = null)
    {
        _songContentCache.Clear();
        var span = StartSignInSpan(HoneycombEvents.INIT, parent, _initSampling);
        if (string.IsNullOrEmpty(accessKey))
        {
            QVNDebug.Error("Init SDK error: Empty access key");
            span.SetResultCode(ResultCode.InvalidAccessKey).FinishSpan("Empty or null access key");
            callback?.Invoke(new(ResultCode.InvalidAccessKey, "Empty or null acccess key"));
            return;
        }

        _accessKey = accessKey;
        var url = Endpoint + APIConstant.Api.INIT;
        try
        {
            var request = new InitRequest { access_key = accessKey, device_id = DeviceUniqueId, region = RegionCode };
            var answer = await RequestTokens<InitResponse>(APIConstant.Api.INIT, request, span, _initSampling, "Task is cancelled");
            GameName = answer.game;
            SetGameId(answer.game_id);
            SetProductCode(answer.product_code);
            span.SetResultCode(ResultCode.Success).FinishSpan();
            SendInitEvent(url, "");
            callback?.Invoke(new(ResultCode.Success, answer));
        }
        catch (Exception exception)
        {
            span.SetResultCode(ResultCode.ExceptionFlow).FinishSpan(exception.Message);
            SendInitEvent(url, exception.Message);
            QVNDebug.Error($"Init task has exception: {exception}");
            callback?.Invoke(new(ResultCode.ExceptionFlow, exception.Message));
        }
    }

    /// <summary>Exchanges the refresh token for new tokens. The callback gets 1000 or 2001; a failure keeps the old tokens.</summary>
    public async void Refresh(Action<SdkResponse<RefreshResponse>>? callback, Activity? parent = null)
    {
        QVNDebug.Log("Refresh token");
        var span = StartSignInSpan(HoneycombEvents.REFRESH, parent, _refreshSampling);
        try
        {
            var request = new RefreshRequest { refresh_token = RefreshToken };
            var answer = await RequestTokens<RefreshResponse>(APIConstant.Api.REFRESH, request, span, _refreshSampling, "Task is canceled");
            span.SetResultCode(ResultCode.Success).FinishSpan();
            callback?.Invoke(new(ResultCode.Success, answer));
        }
        catch (Exception exception)
        {
            QVNDebug.Warning($"Refresh token has exception: {exception}");
            span.SetResultCode(ResultCode.ExceptionFlow).FinishSpan(exception.Message);
            callback?.Invoke(new(ResultCode.ExceptionFlow, exception.Message));
        }
    }

    /// <summary>True when signing in with the stored key succeeds within 15 seconds. A later answer still stores its tokens.</summary>
    public Task<bool> InitAsync(Activity? parent = null) => Recover<InitResponse>(
        callback => Init(_accessKey, callback, parent),
        "Got Unauthorized because of expired tokens and reInit successfully",
        error => "Tokens are expired. Error message: " + error);

    /// <summary>True when refreshing succeeds within 15 seconds. A later answer still stores its tokens.</summary>
    public Task<bool> RefreshAsync(Activity? parent = null) => Recover<RefreshResponse>(
        callback => Refresh(callback, parent), "Got Unauthorized and refresh token successfully", _ => "Calling Refresh Token Failed");

    /// <summary>Changes the endpoint for the rest of the run and signs in there.</summary>
    public void UpdateEndpointAndAccessKey(string url, string accessKey, Action<string>? onError, Action? onSuccess)
    {
        SetEndpoint(url);
        Init(accessKey, response =>
        {
            if (response.IsSuccess) onSuccess?.Invoke();
            else onError?.Invoke(response.ErrorMessage ?? "");
        });
    }

    private static async Task<bool> Recover<T>(Action<Action<SdkResponse<T>>> start, string successLine, Func<string?, string> failureLine)
    {
        bool? succeeded = null;
        start(response =>
        {
            succeeded ??= response.IsSuccess;
            if (response.IsSuccess) QVNDebug.Log(successLine);
            else QVNDebug.Warning(failureLine(response.ErrorMessage));
        });
        await FrameWait.Until(() => succeeded != null, RecoverySeconds);
        return succeeded == true;
    }

    private Activity StartSignInSpan(string name, Activity? parent, StoredInt sampling) =>
        (parent?.CreateChild(name) ?? StartRootSpan(name, sampling)).SetCDNName(CDNProvider).SetRegionCode(RegionCode);

    /// <summary>Posts the request and stores the tokens and the media URL of its answer. Throws on any failure.</summary>
    private async Task<T> RequestTokens<T>(string path, object request, Activity span, StoredInt sampling, string cancelledText)
        where T : RefreshResponse
    {
        var url = Endpoint + path;
        span.SetRequestData(RestType.POST, path).SetDownloadCDN(Utils.GetCDNInformation(MediaBaseUrl));
        var (call, requestSpan) = StartCall(span, url);
        ApiHandlerCaller.SetHeader(APIConstant.Header.CDN_PROVIDER, CDNProvider);
        HttpResponse response;
        try
        {
            response = await ApiHandlerCaller.AsyncCallApi(url, RestType.POST, JsonMapper.Plain.Write(request));
        }
        catch (Exception exception)
        {
            if (exception is OperationCanceledException) span.SetResultCode(ResultCode.TaskIsCanceled).FinishSpan(cancelledText);
            else span.SetResultCode(ResultCode.TaskIsFaulted).FinishSpan("Task is faulted");
            throw;
        }

        call.SetContentData(response.Size, response.ContentEncoding).SetStatusCode((int)response.StatusCode);
        if (response.HasError)
        {
            span.SetResponseCode(response.ResponseCode);
            call.SetResultCode(ResultCode.HttpResponseError)
                .SetResponseCode(response.ResponseCode, response.ErrorMessage, response.ErrorDetail);
            throw new HttpRequestException(response.ErrorMessage);
        }

        Observe(response, span, call, sampling, requestSpan);
        var answer = JsonMapper.Plain.Read<T>(response.Data!);
        // Any JSON object reads as an answer; without this a stray one would wipe the stored tokens and count as a sign-in.
        if (answer.token.Length == 0) throw new InvalidDataException("The answer holds no token");
        CurrentToken = answer.token;
        RefreshToken = answer.refresh_token;
        if (answer.media.Length > 0) SetMediaBaseUrl(answer.media);
        ApiHandlerCaller.SetHeader(APIConstant.Header.AUTHORIZATION, answer.token);
        QVNDebug.Log(ApiHandlerCaller.DumpHeader());
        span.SetDownloadCDN(Utils.GetCDNInformation(MediaBaseUrl));
        return answer;
    }

    private void SendInitEvent(string url, string failureReason) => _logService.SendEvent_Init(
        HoneycombManager.LibraryVersion, url, Utils.GetHost(url), GameId, GameName ?? "", ProductCode, MediaBaseUrl, CDNProvider,
        UseFrameDownloader, failureReason);
}
