namespace Starlume;

public sealed class HighValueUserConfig
{
    public bool isActive;
    public int minDiamond = 500;
}

/// <summary>At which continues the popup shows two buttons.</summary>
public sealed class Continue2ButtonConfig
{
    public bool enable;
    public List<SessionInfo> session_each_day = [];
    public bool all_time;
}

public sealed class SessionInfo
{
    public List<int> revive_times = [];
}
