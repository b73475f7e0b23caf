namespace Starlume;

/// <summary>A request that <see cref="APIManager"/> can send.</summary>
public interface IAPIRequestData
{
    string ToJson();
    Dictionary<string, string> ToWwwForm();
}

/// <summary>How the body of a request is encoded.</summary>
public enum APIRequestType { WWWFORM, JSON }

public enum WWWResultType { SUCCESS, FAILED, TIME_OUT }

/// <summary>The outcome of <see cref="APIManager.RequestWWW"/>.</summary>
public sealed class WWWResult
{
    public WWWResultType type;
    public string? error;
    public string? text;

    public bool IsSuccess => type == WWWResultType.SUCCESS;
}

/// <summary>The envelope in which a function of the cloud backend answers.</summary>
public sealed class CloudResultData<T>
{
    public int code;
    public string? error;
    public T? result;

    public CloudResultData() { }

    public CloudResultData(int code, string? error)
    {
        this.code = code;
        this.error = error;
    }
}
