namespace Starlume;

/// <summary>Stub of the VIP offer.</summary>
public static class VipSubcriptionPopUp
{
    /// <summary>The offer counts as shown in the first session.</summary>
    public static bool hasShownFirstSession { get; set; }

    /// <summary>What a paywall is opened with.</summary>
    public sealed class DataOnLoad(string viewState, string source)
    {
        public string stateView = viewState;
        public string fromSceneName = source;
        public string placement = "";
    }
}
