/*
 * Writes a body held in memory to the request stream piece by piece, calling back after each,
 * under headers copied from another content.
 */
using System.Net;

namespace Starlume.Engine;

/// <summary>Sends a request body in pieces and reports the share that has left.</summary>
internal sealed class CountedContent : HttpContent
{
    private const int PieceSize = 16384;

    private readonly byte[] _body;
    private readonly Action<float> _report;

    public CountedContent(HttpContent original, byte[] body, Action<float> report)
    {
        _body = body;
        _report = report;
        foreach (var (name, values) in original.Headers) Headers.TryAddWithoutValidation(name, values);
    }

    protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context)
    {
        // 40000 bytes report about 0.41, 0.82 and 1. An empty body skips the loop and its
        // division, leaving only the final report.
        for (var sent = 0; sent < _body.Length;)
        {
            var count = Math.Min(PieceSize, _body.Length - sent);
            await stream.WriteAsync(_body.AsMemory(sent, count));
            sent += count;
            _report((float)sent / _body.Length);
        }

        _report(1);
    }

    /// <summary>
    /// A known length lets the request announce its size up front.
    /// </summary>
    protected override bool TryComputeLength(out long length)
    {
        length = _body.Length;
        return true;
    }
}
