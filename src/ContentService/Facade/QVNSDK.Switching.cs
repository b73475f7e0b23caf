namespace Music.QVN;

/// <summary>Changing the endpoint and the access key at run time.</summary>
public sealed partial class QVNSDK
{
    public SwitchEndpointEvent OnSwitchEndpointResult { get; } = new();

    /// <summary>
    /// Signs in at another endpoint, or at production when the URL is empty. <see cref="AccessKey"/> and
    /// <see cref="CurrentInitState"/> stay as they are.
    /// </summary>
    public void SubmitSwitching(string? serverUrl, string accessKey, Action<string>? onError, Action? onSuccess)
    {
        var url = string.IsNullOrEmpty(serverUrl) ? QVNConstant.API_BASE_URL : serverUrl;
        HoneycombManager.Initialize(url, _useHoneycombProxy);
        GameService.UpdateEndpointAndAccessKey(url, accessKey, OnError, OnSuccess);

        void OnError(string error)
        {
            Utils.InvokeCallback(onError, error);
            Utils.InvokeCallback(OnSwitchEndpointResult, (false, error));
        }

        void OnSuccess()
        {
            Utils.InvokeCallback(onSuccess);
            Utils.InvokeCallback(OnSwitchEndpointResult, (true, ""));
        }
    }

    /// <summary>Sets both without signing in.</summary>
    public void SetEndpoint(string serverUrl, string accessKey)
    {
        GameService.SetEndpoint(serverUrl);
        AccessKey = accessKey;
    }
}
