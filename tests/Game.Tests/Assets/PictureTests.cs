/*
 * Checks how pictures are downloaded, cropped and shared, and how covers are limited and waited
 * for. The constructor routes web calls to a handler that notes each address and answers with
 * _answer, or with 404 while that is null.
 */
using System.Net;
using Starlume.Engine;

namespace Starlume.Game.Tests.Assets;

public sealed class PictureTests : IDisposable
{
    private readonly Headless _world = new();
    private readonly List<string> _asked = [];
    private byte[]? _answer = new Texture(300, 201).EncodePng();

    public PictureTests()
    {
        Device.IsForcedOffline = false;
        WebCall.Transport = (request, _) =>
        {
            // Locked because a web call may run on another thread than the test.
            lock (_asked) _asked.Add(request.RequestUri!.ToString());
            return Task.FromResult(_answer == null
                ? new HttpResponseMessage(HttpStatusCode.NotFound)
                : new HttpResponseMessage { Content = new ByteArrayContent(_answer) });
        };
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Three_who_ask_for_one_picture_share_a_download()
    {
        var heard = new List<Sprite>();
        for (var i = 0; i < 3; i++) ResourceLoaderManager.Instance.DownloadSprite("https://x.example/a.png", heard.Add);
        _world.Until(() => heard.Count == 3);
        Assert.Single(_asked);
        Assert.Single(heard.Distinct());
        // The 300 by 201 picture is cut to a centred square of its shorter side: (300 - 201) / 2
        // is 49.5, which becomes 50.
        Assert.Equal((50, 0, 201, 201), (heard[0].Rect.Left, heard[0].Rect.Top, heard[0].Rect.Width, heard[0].Rect.Height));
    }

    [Fact]
    public void A_picture_that_failed_can_be_asked_for_again()
    {
        var good = _answer;
        _answer = null;
        var heard = 0;
        ResourceLoaderManager.Instance.DownloadSprite("https://x.example/a.png", _ => heard++);
        _world.Until(() => _asked.Count == 1 && !Background.IsBusy);
        // Leaves time for the failure to be dealt with before the same address is asked for again.
        _world.Run(1);
        _answer = good;
        ResourceLoaderManager.Instance.DownloadSprite("https://x.example/a.png", _ => heard++);
        _world.Until(() => heard > 0);
        // Only the second request is called back; the failed one stays silent, even when the
        // picture arrives later.
        Assert.Equal(1, heard);
    }

    /// <summary>
    /// Both limits are 0.225 times the megabytes, rounded: 4096 gives 921.6 and so 922.
    /// </summary>
    [Theory]
    [InlineData(3000, 675)]
    [InlineData(4096, 922)]
    public void The_covers_kept_follow_the_devices_memory(int megabytes, int limit) =>
        Assert.Equal(limit, ImageFactory.LimitFor(megabytes));

    [Fact]
    public void Those_who_wait_for_a_cover_hear_of_it_in_their_order()
    {
        var heard = new List<int>();
        ImageFactory.AddToLoadingQvn("a");
        ImageFactory.AddLoadingCallback("a", () => heard.Add(1));
        ImageFactory.AddLoadingCallback("a", () => heard.Add(2));
        // Ending the loading runs the callbacks at once, in the order they were added, with no
        // step of the world.
        ImageFactory.RemoveLoadingQvn("a");
        Assert.Equal([1, 2], heard);
        Assert.False(ImageFactory.IsLoadingQvnCover("a"));
    }
}
