namespace Starlume;

/// <summary>Our own analytics endpoints. A deployment that runs them fills these in; while they are empty, nothing is sent.</summary>
public static class AnalyticsServers
{
    /// <summary>Base address of the analytics server, with scheme and port.</summary>
    public const string Host = "";

    /// <summary>The application's key there, 24 hexadecimal digits.</summary>
    public const string AppKey = "";

    /// <summary>Base address of the funnel endpoint.</summary>
    public const string FunnelHost = "";
}
