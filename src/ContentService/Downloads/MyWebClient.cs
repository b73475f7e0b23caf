using Starlume.Engine;

namespace Music.QVN;

/// <summary>Streams one URL at a time into a file on a worker thread. The file gets its name only when it is whole.</summary>
public sealed class MyWebClient : IDisposable
{
    private CancellationTokenSource? _cancel;
    private long _received;
    private long _expected;

    public List<(string Name, string Value)> Headers { get; } = [(APIConstant.Header.COOKIE, Cookie)];

    /// <summary>Of the current transfer.</summary>
    public long BytesReceived => Interlocked.Read(ref _received);

    /// <summary>0 while the length is unknown.</summary>
    public int Percentage => Interlocked.Read(ref _expected) is > 0 and var expected ? (int)(100 * BytesReceived / expected) : 0;

    internal static string Cookie => "bundleID=" + SdkDeployment.Current.identifier;

    /// <summary>Tests replace it to fill the disk.</summary>
    internal static Action<string, Action<Stream>> WriteFile { get; set; } = static (path, write) => Files.Write(path, write);

    public Task DownloadFileTaskAsync(string url, string path)
    {
        _cancel = new CancellationTokenSource();
        _received = 0;
        _expected = 0;
        var cancel = _cancel.Token;
        return Background.Run(() => Transfer(url, path, cancel));
    }

    /// <summary>Cancels the current transfer.</summary>
    public void CancelAsync() => _cancel?.Cancel();

    public void Dispose() => CancelAsync();

    private async Task<long> Transfer(string url, string path, CancellationToken cancel)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, url);
        foreach (var (name, value) in Headers) request.Headers.TryAddWithoutValidation(name, value);
        using var answer = await Network.RawClient.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancel);
        Interlocked.Exchange(ref _expected, answer.EnsureSuccessStatusCode().Content.Headers.ContentLength ?? 0);
        await using var body = await answer.Content.ReadAsStreamAsync(cancel);
        WriteFile(path, file =>
        {
            var buffer = new byte[1 << 16];
            // Only the asynchronous read can be cancelled while the server is silent.
            for (int count; (count = body.ReadAsync(buffer, cancel).AsTask().GetAwaiter().GetResult()) > 0;)
            {
                file.Write(buffer, 0, count);
                if (Interlocked.Add(ref _received, count) > WebCall.MaxAnswerBytes)
                    throw new HttpRequestException("The answer is too large");
            }
        });
        return BytesReceived;
    }
}
