/*
 * Pairs a result code with either data or an error message for the callbacks of the SDK. Both
 * public constructors go through the private one, which derives IsSuccess from the code, and then
 * check that the code suits the constructor chosen. A mismatch is logged, and the code still
 * decides whether the response is a success.
 */
using Starlume.Engine;

namespace Music.QVN;

/// <summary>The outcome of an SDK call. Codes below <see cref="UnknownError"/> count as success.</summary>
public enum ResultCode
{
    /// <summary>
    /// The code that RestAPIHandlerAsync gives to an HTTP 200.
    /// </summary>
    Success = 1000,
    UnknownError = 2000,
    ExceptionFlow = 2001,
    InvalidAccessKey = 2002,
    DownloadFailure = 2003,
    TaskIsCanceled = 2004,
    TaskIsFaulted = 2005,
    InvalidUrl = 2006,
    DownloadTimeOut = 2007,
    DownloadFullDisk = 2008,
    DownloadSharingViolation = 2009,
    DownloadFileAlreadyExist = 2010,
    LicenseOfflineRestriction = 3001,
    ContentNotFound = 3002,
    HttpResponseError = 3003,
    HttpIsUnauthorized = 3004,
    NullResponseData = 3005,
    SongNotFound = 3006,
    /// <summary>
    /// Also stands in when an error answer carries no code of 1 or more.
    /// </summary>
    ServerUnknownError = 3007,
}

/// <summary>What every SDK callback receives: a code with either the data or an error message.</summary>
public sealed class SdkResponse<T>
{
    /// <summary>A failure.</summary>
    public SdkResponse(ResultCode code, string errorMessage) : this(code)
    {
        ErrorMessage = errorMessage;
        if (IsSuccess)
        {
            EngineLog.Warning("Something wrong. This constructor is designed for error response. "
                + $"The statusCode must be larger than ResultCode.UnknownError({ResultCode.UnknownError})");
        }
    }

    /// <summary>A success.</summary>
    public SdkResponse(ResultCode code, T data) : this(code)
    {
        Data = data;
        if (!IsSuccess)
        {
            EngineLog.Error("Something wrong. This constructor is designed for success response. "
                + $"The statusCode must be lass than ResultCode.UnknownError({ResultCode.UnknownError})");
        }
    }

    private SdkResponse(ResultCode code)
    {
        ResultCode = code;
        // The boundary itself is a failure: 1999 would succeed, 2000 does not.
        IsSuccess = code < ResultCode.UnknownError;
    }

    /// <summary>
    /// Setting this later does not recompute IsSuccess, so change the two together.
    /// </summary>
    public ResultCode ResultCode { get; set; }
    public bool IsSuccess { get; set; }
    public string? ErrorMessage { get; set; }
    public T? Data { get; set; }
}
