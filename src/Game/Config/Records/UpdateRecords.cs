namespace Starlume;

public sealed class ForceUpdateConfig
{
    public bool isForceLogin;
    public long versionCodeForce;
    public bool canCloseLogin = true;
    public bool canCloseForceUpdate = true;
    public string exceptBundleId = Deployment.PackageName + "1";
    public int timesSongPlayedShowPopup = 3;

    public string linkUpdateGame => Deployment.StorePage;
}

/// <summary>Which app versions must or should update, and how often that is offered.</summary>
public sealed class RequireUpdateConfig
{
    public string? forceVersion;
    public string? optionalVersion;
    public List<string> forceSpecificVersions = [];
    public int maxShow;
    public int showPerSession;
    public int showPerDay;
}
