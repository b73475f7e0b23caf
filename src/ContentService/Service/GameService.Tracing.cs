using System.Globalization;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>Joins the SDK's spans with the server's: trace headers go out, timestamps and the sampling decision come back.</summary>
public sealed partial class GameService
{
    /// <summary>Names the span in the default headers, which the next request carries.</summary>
    public void SetTracingHeader(Activity span)
    {
        ApiHandlerCaller.RemoveHeader(TraceConstants.HEADER_HONEYCOMB_TRACE);
        if (span.IsFinished) return;
        var trace = string.Format(
            CultureInfo.InvariantCulture, TraceConstants.HEADER_HONEYCOMB_TRACE_VALUES_FORMAT, span.TraceId, span.Trace.span_id);
        ApiHandlerCaller
            .SetHeader(TraceConstants.HEADER_HONEYCOMB_TRACE, trace)
            .SetHeader(APIConstant.Header.CLIENT_SENT, Utils.UnixNow.ToString(CultureInfo.InvariantCulture))
            .SetHeader(APIConstant.Header.TRACE_PARENT, $"00-{span.TraceId}-{span.Trace.span_id}")
            .SetHeader(APIConstant.Header.TRACE_STATE, "");
        QVNDebug.Log(Clock.UtcNow.ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture));
    }

    public void RemoveTracingHeader()
    {
        ApiHandlerCaller.RemoveHeader(TraceConstants.HEADER_HONEYCOMB_TRACE);
        ApiHandlerCaller.RemoveHeader(TraceConstants.HEADER_HONEYCOMB_TIMESTAMP);
    }

    /// <summary>Takes over the server's sampling decision and moves the trace onto the server's clock.</summary>
    public void GetObservability(Observability? record, Activity root, Activity call, ref int samplingValue, Activity? request = null)
    {
        if (record == null) return;
        samplingValue = record.x_honeycomb_sampling_value;
        if (record.server_receive_time.Length == 0 || record.server_sent_time.Length == 0 || record.client_sent_time.Length == 0) return;
        if (root.Parent == null) root.SetRootSampling(record.x_honeycomb_sampling_status, samplingValue);
        try
        {
            var clientSent = long.Parse(record.client_sent_time, CultureInfo.InvariantCulture);
            var serverReceived = long.Parse(record.server_receive_time, CultureInfo.InvariantCulture);
            var serverSent = long.Parse(record.server_sent_time, CultureInfo.InvariantCulture);
            var now = Utils.UnixNow;
            // Assumes that the way there takes as long as the way back.
            var offset = (serverReceived - clientSent + (serverSent - now)) / 2;
            call.CreateChild(HoneycombEvents.API_RESPONSE, record.server_sent_time).FinishSpan("", now + offset);
            call.CreateChild(HoneycombEvents.RESPONSE_HANDLER);
            root.SetDeltaTime(offset);
            request?.FinishSpan("", serverReceived);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentOutOfRangeException)
        {
            QVNDebug.Log(exception.Message);
        }
    }

    // Root spans start on the device's clock. Each trace is corrected once, by its own answer.
    private static Activity StartRootSpan(string name, StoredInt sampling) => new Activity(name).PresamplingWithValue(sampling.Value);

    /// <summary>Opens the spans of one API call and names them in the headers.</summary>
    private (Activity Call, Activity Request) StartCall(Activity parent, string url)
    {
        var call = parent.CreateChild(HoneycombEvents.CALL_API).SetEndpoint(url);
        var request = call.CreateChild(HoneycombEvents.API_REQUEST);
        SetTracingHeader(call);
        return (call, request);
    }

    private void Observe(HttpResponse response, Activity root, Activity call, StoredInt sampling, Activity request)
    {
        var value = sampling.Value;
        GetObservability(response.observability, root, call, ref value, request);
        sampling.Value = value;
    }
}
