namespace Zelltone.ZelSDK;

public delegate void ZelIdChanged(string zelId);

/// <summary>The outcome of a request of <see cref="WebRequestHelper"/>.</summary>
public sealed class ResponseData
{
    /// <summary>The text of the answer, or the downloaded texture.</summary>
    public object? data;
    public ErrorResponseData? error;
}

/// <summary>Why a request failed.</summary>
public sealed class ErrorResponseData
{
    public string error = "";
    public string message = "";

    /// <summary>0 when no answer came.</summary>
    public long statusCode;
}

/// <summary>Latitude and longitude.</summary>
public sealed class Location
{
    public string lat = "";
    public string lon = "";
}

/// <summary>An entry of the SDK's catalogue. The game reads only the name and the switch; the rest describes the package.</summary>
public class BaseService
{
    public string id = "";

    /// <summary>The path of the service's template.</summary>
    public string name = "";
    public string installpath = "";
    public bool isEssential;
    public string bucketUrl = "";
    public string documentation = "";
    public bool isEnable;
    public string packageName = "";
    public string prefix = "";
    public string[] depends = [];
    public bool activeDepend;
    public string githudrepo = "";
}

/// <summary>A catalogue entry with its versions.</summary>
public sealed class Service : BaseService
{
    public string changelog = "";
    public string currentVersion = "";
    public int selectedVersionIndex;
    public string[] versions = [];
    public BucketInfo bucketInfo = new();
    public bool installed;
}

/// <summary>The packages of a service.</summary>
public sealed class BucketInfo
{
    public string id = "";
    public string version = "";
    public PackageInfo[] packages = [];
}

/// <summary>One version of a service.</summary>
public sealed class PackageInfo
{
    public string version = "";
    public string date = "";
    public string zelsdk = "";
    public string url = "";
    public Dependency[] dependencies = [];
}

/// <summary>A package that another one needs.</summary>
public sealed class Dependency
{
    public string id = "";
    public string name = "";
    public string version = "";
    public string url = "";
}

/// <summary>The player's social name, for services that keep it.</summary>
public sealed class LocalData
{
    public string fbName = "";
}

/// <summary>A place for an ad, with its reward.</summary>
public sealed record AdPlacement(string PlacementName, string RewardName, int RewardAmount);

public delegate void GetValueError();
