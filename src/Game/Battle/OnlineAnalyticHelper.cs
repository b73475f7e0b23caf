namespace Starlume;

/// <summary>A custom room or a quick match.</summary>
public enum ROOM_TYPE { NORMAL = 1, RANK = 2 }

/// <summary>Where a battle event happens.</summary>
public enum OnlineLocation { login_qm }

/// <summary>Stub of the battles' analytics events.</summary>
public static class OnlineAnalyticHelper
{
    public static OnlineLocation location { get; set; }

    public static void LogEventOnlineWithType(string name, bool isCustomMatch) =>
        AnalyticsHelper.LogNormalAnalytic(name, "typemode", isCustomMatch ? "custommatch" : "quickmatch");
}
