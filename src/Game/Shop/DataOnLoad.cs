namespace Starlume;

/// <summary>What a paywall is opened with.</summary>
public sealed class DataOnLoad(string viewState, string source)
{
    /// <summary>Runs when the paywall closes, also after a purchase.</summary>
    public Action? OnClose;

    public string stateView = viewState;
    public string fromSceneName = source;
    public string placement = "";
    public string session_in_day = "";
    public string time_each_session = "";

    /// <summary>Seconds until the close button shows.</summary>
    public float timeShowCloseBtn;
}
