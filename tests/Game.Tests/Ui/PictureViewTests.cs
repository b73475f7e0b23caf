/*
 * Exercises the views that load pictures by address, from the fake web server as well as from
 * built-in content. Loading is asynchronous: a test sets an address, lets _host run with Until
 * until a callback or a sprite shows completion, and then compares sprites, sizes and the requests
 * recorded in _web.Asked. Loaded pictures are kept in caches reached through static members, which
 * is why some tests wait for earlier work or clear the caches.
 */
using Starlume.Engine;
using static Starlume.Game.Tests.Ui.WidgetBench;

namespace Starlume.Game.Tests.Ui;

public sealed class PictureViewTests : IDisposable
{
    private const string A = FakeWeb.Host + "a/bg.png";
    private const string B = FakeWeb.Host + "b/bg.png";

    private readonly Headless _host = new();
    private readonly FakeWeb _web = new();

    /// <summary>
    /// The two pictures differ in size, 10 against 54, so that a test can tell from a sprite's size
    /// which one has landed.
    /// </summary>
    public PictureViewTests()
    {
        _web.Put("a/bg.png", FakeWeb.Picture(10));
        _web.Put("b/bg.png", FakeWeb.Picture(54));
    }

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(B)]
    [InlineData("covers/spring")]
    [InlineData("")]
    public void A_late_picture_never_lands_on_a_row_that_has_moved_on(string next)
    {
        var row = NewRow();
        var done = 0;
        row.UpdateImageURL(A, () => done++);
        row.UpdateImageURL(next, () => done++);
        // Both callbacks must run, also the one of the replaced request. Waiting for the two gives
        // the late picture its chance to land on the row.
        _host.Until(() => done == 2);
        // An empty address means the default sprite.
        Assert.Same(next.Length == 0 ? row.defaultSprite : PictureRequest.Find(next), row.img!.Sprite);

        row.UpdateImageURL(A);
        // No frame runs between the call and this check: A has been loaded by now, so the sprite
        // must be set during the call.
        Assert.Equal(10, row.img.Sprite!.Size.X);
    }

    [Theory]
    [InlineData(A, 1)]
    [InlineData("covers/spring", 0)]
    public void Rows_share_one_load_and_one_sprite(string address, int downloads)
    {
        // Pictures that an earlier test asked for must not be counted.
        _host.Until(() => !Background.IsBusy);
        var decoded = 0;
        var decoder = Texture.Decoder;
        LoadWebImage[] rows = [NewRow(), NewRow(), NewRow()];
        Texture.Decoder = (bytes, enough) =>
        {
            // The count is interlocked because decoding may happen on several background threads.
            Interlocked.Increment(ref decoded);
            return decoder(bytes, enough);
        };
        foreach (var row in rows) row.UpdateImageURL(address);
        // The first row asked first. Its removal must not cancel the load that the other two are
        // waiting for.
        rows[0].Node.DestroyNow();
        _host.Until(() => rows[1].Picture.Alive() && rows[2].Picture.Alive());
        // Texture.Decoder is static, so the counting wrapper has to be taken out again before
        // other tests decode pictures.
        Texture.Decoder = decoder;
        Assert.Same(rows[1].Picture, rows[2].Picture);
        // The web address costs one download and one decoding for three rows, the built-in one no
        // download and one decoding.
        Assert.Equal((downloads, 1), (_web.Asked.Count, decoded));
    }

    [Fact]
    public void A_failure_leaves_the_default_sprite_and_a_cover_falls_back_to_its_genre()
    {
        var row = NewRow();
        var isDone = false;
        row.UpdateImageURL(FakeWeb.Host + "missing.png", () => isDone = true);
        var cover = Build<SongCover>("<UiImage /><SongCover />");
        cover.Fill(new ConfigSongDataItem { genre = "ROCK", coverUrl = FakeWeb.Host + "gone.png" });
        // The callback also runs after a failed download. The cover then turns to its genre, ROCK
        // giving covers/genre_rock.
        _host.Until(() => isDone && cover.Picture.Alive(), 60);
        Assert.Same(row.defaultSprite, row.img!.Sprite);
        Assert.Equal("covers/genre_rock", cover.Address);
    }

    [Fact]
    public void Shown_pictures_outlive_the_caches()
    {
        // Eight built-in covers and one downloaded picture, so that both sources are on show when
        // the caches are emptied.
        var views = BuiltIn.PathsBelow("covers").Where(path => !Path.HasExtension(path)).Take(8).Append(A).Select(address =>
        {
            var view = Build<PictureView>("<UiImage /><PictureView />");
            view.Show(address);
            return view;
        }).ToList();
        _host.Until(() => views.TrueForAll(view => view.Picture.Alive()));
        ImageFactory.ClearTextureData();
        _host.Until(() => views.TrueForAll(view => view.img!.Sprite.Alive()));
    }

    [Fact]
    public void A_preloaded_picture_is_not_fetched_again()
    {
        // The blank address reports false and the real one true, in the order of the calls. The
        // row that follows must not add a second download.
        var results = new List<bool>();
        LoadWebImage.PreloadImage("   ", results.Add);
        LoadWebImage.PreloadImage(A, results.Add);
        _host.Until(() => results.Count == 2);
        var row = NewRow();
        row.UpdateImageURL(A);
        _host.Until(() => row.Picture.Alive());
        Assert.Equal([false, true], results);
        Assert.Single(_web.Asked);
    }

    [Fact]
    public void The_toolkits_loader_also_reads_sounds_and_bundles()
    {
        _web.Put("sound", File.ReadAllBytes(BuiltIn.FileOf(BuiltIn.PathsBelow("sounds").First(path => path.EndsWith(".ogg")))!));
        // The entry is stored as dot.png but loaded by the name dot, without the extension.
        _web.Put("bundle", new BundleFile("art", new Dictionary<string, byte[]> { ["dot.png"] = FakeWeb.Picture(10) }).Write());
        var sound = Zelltone.Tindra.AssetsLoader.LoadAsync<AudioClip>(FakeWeb.Host + "sound");
        var bundle = Zelltone.Tindra.AssetsLoader.LoadAsync<AssetBundle>(FakeWeb.Host + "bundle");
        _host.Until(() => sound.IsCompleted && bundle.IsCompleted, 30);
        Assert.True(sound.Result!.Samples > 0);
        Assert.Equal(10, bundle.Result!.LoadAsset<Sprite>("dot")!.Size.X);
    }

    [Fact]
    public void A_card_shows_its_latest_corner_and_style()
    {
        var card = Build<BGStyleLoader>("""
            <UiImage /><CornerGradient /><BGStyleLoader img="#root" uiGradient="#root" imgCorner="#corner" />
            <Node id="corner" size="1 1"><UiImage /></Node>
            """);
        // Both values are replaced before a frame has run. "hot" is a style with a gradient of
        // four entries and no sprite, so a late A would show up as a living sprite.
        card.id = A;
        card.id = "hot";
        card.idCorner = A;
        card.idCorner = B;
        // Both downloads must be in before the check, or the outdated A could still arrive after
        // it.
        _host.Until(() => ImageFactory.Contains(A) && ImageFactory.Contains(B));
        // 54 is the size of B, and the corner is shown at half scale.
        Assert.Equal((true, 54f, 0.5f), (card.imgCorner!.Node.Active, card.imgCorner.Rect.Height, card.imgCorner.Node.Scale.Y));
        Assert.Equal((false, 4), (card.img.Sprite.Alive(), card.img.Gradient!.Length));
    }

    [Fact]
    public void The_waiting_layer_gives_up_after_its_time()
    {
        // Being offline keeps the art from loading, so only the time limit can end the wait.
        Device.IsForcedOffline = true;
        _host.Expect("did not load in time");
        var group = Build<LoadWaitingImg>("""
            <LoadWaitingImg WaitingLayout="#wait" ObjLayout="#art" ListLoadAbImg="#art" />
            <Node id="wait"><CanvasGroupController /></Node>
            <Node id="art"><UiImage /><CanvasGroupController /><LoadABImage2 link="event|art" /></Node>
            """);
        Assert.False(group.ObjLayout!.isVisible());
        // The checks at 2.9 and 3.1 seconds enclose the limit. After it the art is shown although
        // it failed, and the waiting layout is switched off.
        _host.Run(2.9);
        Assert.False(group.ObjLayout.isVisible());
        _host.Run(0.2);
        Assert.Equal((true, false), (group.ObjLayout.isVisible(), group.WaitingLayout!.Node.Active));
    }

    private static LoadWebImage NewRow() => Build<LoadWebImage>("""<UiImage /><LoadWebImage defaultSprite="emblems/star" />""");
}
