/*
 * Checks that a song's cover is downloaded once and then reused, through a transport that counts
 * its calls and answers with a shipped image.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

public class LoadingInfoTests
{
    [Fact]
    public void A_cover_from_the_web_is_fetched_once_also_when_the_screen_is_gone_before_it_comes()
    {
        using var host = new Headless();
        // Without this the call would not get as far as the transport.
        Device.IsForcedOffline = false;
        var asked = 0;
        WebCall.Transport = (_, _) =>
        {
            asked++;
            return Task.FromResult(
                new HttpResponseMessage { Content = new ByteArrayContent(File.ReadAllBytes(BuiltIn.FileOf("covers/canon_in_d")!)) });
        };
        var song = new ConfigSongDataItem { songName = "Canon", singerName = "Pachelbel", coverUrl = "https://covers.example/canon.jpg" };
        var first = Template.Find("Gameplay/Loading").Build();
        first.GetInChildren<GameLoadingSongInfo>()!.UpdateSongData(song);
        // The first screen goes before its cover has arrived. The download must still end in
        // ImageFactory, where the second screen finds it, so the count stays at 1.
        first.DestroyNow();
        host.Until(() => ImageFactory.Contains(song.coverUrl));

        var info = Template.Find("Gameplay/Loading").Build().GetInChildren<GameLoadingSongInfo>()!;
        info.UpdateSongData(song);
        Assert.Equal(("Canon", "Pachelbel", true, 1), (info.lbSongTitle.text, info.lbAuthor.text, info.coverBanner.Active, asked));
        Assert.Same(ImageFactory.GetWithoutCheck(song.coverUrl), info.cover.img!.Sprite);
    }
}
