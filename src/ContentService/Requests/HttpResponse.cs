using System.Net;
using System.Net.Http.Headers;

namespace Music.QVN;

/// <summary>The outcome of one HTTP exchange. Every kind of failure is reported in its fields, never as an exception.</summary>
public sealed class HttpResponse
{
    /// <summary>The body, decompressed.</summary>
    public string? Data;

    /// <summary>The declared content length in bytes, or 0.</summary>
    public long Size;
    public string ContentEncoding = "";

    /// <summary>0 when there was no answer.</summary>
    public HttpStatusCode StatusCode;

    /// <summary>1000 on HTTP 200, the service's error code or 3007 on another status, 408 on a time-out, otherwise 0.</summary>
    public int ResponseCode;
    public bool HasError;
    public string ErrorMessage = "";
    public string ErrorDetail = "";
    public Observability? observability;
}

/// <summary>The body of every answer whose status is not 200.</summary>
public sealed class ErrorResponse
{
    public Error error = new();
}

/// <summary>An error as the service describes it. A code below 1 counts as missing.</summary>
public sealed class Error
{
    public int code;
    public string message = "";
    public string detail = "";
}

/// <summary>The server's timestamps (Unix milliseconds as text) and its sampling decision, from the headers of an answer.</summary>
public sealed class Observability
{
    public string current_timestamp = "";
    public string x_honeycomb_process_timestamp = "";
    public bool x_honeycomb_sampling_status;
    public int x_honeycomb_sampling_value;
    public string client_sent_time = "";
    public string server_receive_time = "";
    public string server_sent_time = "";

    internal static Observability From(HttpResponseHeaders headers)
    {
        // Sixteen digits are microseconds.
        var processed = headers.Get_StringValue(TraceConstants.HEADER_HONEYCOMB_TIMESTAMP);
        return new Observability
        {
            current_timestamp = headers.Get_StringValue("current-timestamp"),
            x_honeycomb_process_timestamp = processed.Length >= 16 ? processed[..13] : processed,
            x_honeycomb_sampling_status = headers.Get_BoolValue("x-honeycomb-sampling-status"),
            x_honeycomb_sampling_value = headers.Get_IntValue("x-honeycomb-sampling-value"),
            client_sent_time = headers.Get_StringValue(APIConstant.Header.CLIENT_SENT),
            server_receive_time = headers.Get_StringValue(APIConstant.Header.SERVER_RECEIVE),
            server_sent_time = headers.Get_StringValue(APIConstant.Header.SERVER_SENT),
        };
    }
}
