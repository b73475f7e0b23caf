/*
 * Checks downloads made through DownloadFileUtil and WebTransfer: retries, timeouts, kept results
 * and decoded pictures. Each test starts its own headless host, then allows the network and
 * replaces WebCall.Transport with its own answers. Callbacks arrive while the host steps, so a
 * test waits with Until before it compares. Check does all this for the retry cases and turns the
 * outcome into two strings.
 */
using System.IO.Pipelines;
using System.Net;
using Starlume.Engine;

namespace Starlume.Game.Tests.Assets;

public class DownloadTests
{
    /// <summary>
    /// The first number says how many answers fail. With 2, tries 0 and 1 fail and try 2 brings the
    /// content; with 9, all three tries fail and the callback gets null. The error callback is
    /// heard only for try 0. A 404 is final: the transfer itself is handed over with its error,
    /// without a retry.
    /// </summary>
    [Theory]
    [InlineData(0, HttpStatusCode.InternalServerError, "content, try 0", "")]
    [InlineData(2, HttpStatusCode.InternalServerError, "content, try 2", "0 HTTP/1.1 500 InternalServerError")]
    [InlineData(9, HttpStatusCode.InternalServerError, "nothing, try 2", "0 HTTP/1.1 500 InternalServerError")]
    [InlineData(9, HttpStatusCode.NotFound, "HTTP/1.1 404 NotFound, try 0", "")]
    public void A_failed_download_is_tried_again_unless_there_is_no_such_file(int failures, HttpStatusCode failure, string result,
        string error) =>
        Check(result, error,
            () => Task.FromResult(
                new HttpResponseMessage(failures-- > 0 ? failure : HttpStatusCode.OK) { Content = new StringContent("content") }));

    [Fact]
    public void A_server_that_stays_silent_is_given_up() =>
        Check("nothing, try 2", "0 timeout", static () => new TaskCompletionSource<HttpResponseMessage>().Task);

    [Fact]
    public void A_slow_download_is_given_up_only_when_nothing_arrives_any_more()
    {
        using var host = new Headless();
        Device.IsForcedOffline = false;
        // The response is there at once, but its body stays open because the pipe's writer is
        // never completed. The test decides when a byte arrives.
        var pipe = new Pipe();
        WebCall.Transport = (_, _) => Task.FromResult(new HttpResponseMessage { Content = new StreamContent(pipe.Reader.AsStream()) });
        using var transfer = new WebTransfer("https://files.example/one", typeof(byte[]), stallSeconds: 100);
        for (var count = 1; count <= 3; count++)
        {
            pipe.Writer.AsStream().WriteByte(1);
            host.Until(() => !transfer.IsDone && transfer.bytesDownloaded == count);
            // Three pauses of 60 seconds make 180 in all, more than the 100 allowed, but each byte
            // starts the count anew. Only the further 60 bring the silence to 120.
            host.Run(60);
        }

        Assert.False(transfer.IsDone);
        host.Run(60);
        Assert.Equal((true, WebTransfer.TimedOut), (transfer.IsDone, transfer.error));
    }

    [Fact]
    public void A_kept_download_is_there_at_once_until_it_is_released()
    {
        using var host = new Headless();
        Device.IsForcedOffline = false;
        var asked = 0;
        WebCall.Transport = (_, _) =>
        {
            asked++;
            return Task.FromResult(new HttpResponseMessage { Content = new StringContent("content") });
        };
        string? got = null;
        DownloadFileUtil.Instance.OnDownloadFile("https://files.example/one", transfer => got = transfer?.text, null, 5);
        host.Until(() => got != null);
        got = null;
        DownloadFileUtil.Instance.OnDownloadFile("https://files.example/one", transfer => got = transfer?.text, null, 5);
        // Compared without stepping the host: a kept download calls back before OnDownloadFile
        // returns, and the server is not asked again.
        Assert.Equal(("content", 1), (got, asked));
        ResourceLoaderManager.Instance.ClearWWW("https://files.example/one");
        got = null;
        DownloadFileUtil.Instance.OnDownloadFile("https://files.example/one", transfer => got = transfer?.text, null, 5);
        host.Until(() => got != null);
        Assert.Equal(2, asked);
    }

    [Fact]
    public void A_picture_is_decoded_and_freed_with_its_transfer()
    {
        using var host = new Headless();
        Device.IsForcedOffline = false;
        var (file, asked) = (new Texture(3, 2).EncodePng(), 0);
        // The first answer is three bytes that are no picture, the later ones a real PNG file.
        WebCall.Transport =
            (_, _) => Task.FromResult(new HttpResponseMessage { Content = new ByteArrayContent(asked++ == 0 ? [1, 2, 3] : file) });
        WebTransfer? got = null;
        DownloadFileUtil.Instance.OnDownloadFile<Texture>("https://files.example/a.png", transfer => got = transfer, null, 5);
        host.Until(() => got != null);
        // An undecodable picture sets the error and leaves the texture null. It is not kept, so
        // the next call asks the server again.
        Assert.Equal((true, null, 1), (got!.error != null, got.texture, asked));
        got = null;
        DownloadFileUtil.Instance.OnDownloadFile<Texture>("https://files.example/a.png", transfer => got = transfer, null, 5);
        host.Until(() => got != null);
        Assert.Equal(3, got!.texture!.Width);
        // Destroys the texture as well as forgetting the transfer, so a texture taken from a kept
        // transfer must not be used after this.
        ResourceLoaderManager.Instance.FreeMemory();
        Assert.False(got.texture.Alive());
        Assert.Null(ResourceLoaderManager.Instance.GetWWW("https://files.example/a.png"));
    }

    /// <summary>
    /// Runs one download with at most two retries. The result reads "text, try n", where an error
    /// goes before the text and "nothing" means that no transfer was passed.
    /// </summary>
    private static void Check(string result, string error, Func<Task<HttpResponseMessage>> answer)
    {
        using var host = new Headless();
        Device.IsForcedOffline = false;
        WebCall.Transport = (_, _) => answer();
        var (got, errors) = ("", new List<string>());

        DownloadFileUtil.Instance.OnDownloadFile2<byte[]>(
            "https://files.example/one",
            (transfer, retry) => got += $"{(transfer == null ? "nothing" : transfer.error ?? transfer.text)}, try {retry}",
            null, 5, maxRetry: 2, onDownloadError: (retry, text) => errors.Add($"{retry} {text}"));
        // The longer limit leaves room for three tries that each run into their timeout.
        host.Until(() => got.Length > 0, 40);
        // One more step, so that a second callback would be added to the text and fail the
        // comparison.
        host.Step();

        Assert.Equal((result, error), (got, string.Join(';', errors)));
    }
}
