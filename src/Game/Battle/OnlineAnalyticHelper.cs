namespace Starlume;

/// <summary>Where a battle event happens.</summary>
public enum OnlineLocation { login_qm }

/// <summary>Stub of the battles' analytics events.</summary>
public static class OnlineAnalyticHelper
{
    public static OnlineLocation location { get; set; }

    public static void LogEventOnlineWithType(string name, bool isCustomMatch) =>
        AnalyticsHelper.LogNormalAnalytic(name, "typemode", isCustomMatch ? "custommatch" : "quickmatch");
}
