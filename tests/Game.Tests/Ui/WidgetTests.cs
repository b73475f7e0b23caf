using System.Numerics;
using kesso.UI;
using SkiaSharp;
using Starlume.Engine;
using static Starlume.Game.Tests.Ui.WidgetBench;

namespace Starlume.Game.Tests.Ui;

public sealed class WidgetTests : IDisposable
{
    private readonly Headless _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_list_of_ten_thousand_keeps_its_pool_and_may_become_empty()
    {
        var list = Build<SimpleLoopListView>("""
            <UiScroll Content="#rows" /><SimpleLoopListView scrollRect="#root" itemPrefab="#row" poolObjectNumber="8" />
            <Node id="rows" top="0" height="0"><Node id="row" top="0" height="150"><SItem /></Node></Node>
            """, "500 800");
        var fills = 0;
        int[] Shown() => [.. list.items.Where(row => row.Node.Active).Select(row => row.Index).Order()];
        list.Init(10_000, (_, _) => fills++);
        foreach (var (by, first, refills) in new[] { (200, 0, 0), (800, 5, 8), (20, 5, 0), (900_000, 6005, 8), (-450, 6002, 8) })
        {
            fills = 0;
            list.scrollRect.ScrollBy(new Vector2(0, -by));
            _host.Step();
            Assert.Equal(Enumerable.Range(first, 8), Shown());
            Assert.Equal(refills, fills);
        }

        foreach (var count in new[] { 3, 0 })
        {
            list.Init(count, (index, _) => Assert.True(index < count));
            _host.Step(2);
            Assert.Equal(Enumerable.Range(0, count), Shown());
            Assert.Equal(0, list.scrollRect.Content.Rect!.AnchoredPosition.Y);
        }

        Assert.Equal(8, list.items.Count);
    }

    [Theory]
    [InlineData(10, "Twinkle Twinkle", "Twinkle...")]
    [InlineData(10, "Canon in D", "Canon in D")]
    [InlineData(3, "Sakura", "Sakura")]
    [InlineData(5, "a🎹🎹🎹", "a...")]
    [InlineData(10, null, "")]
    public void A_label_keeps_its_limit(int limit, string? text, string shown)
    {
        var label = Build<TextZel>($"""<TextZel limitChar="{limit}" />""");
        label.text = text!;
        Assert.Equal(shown, label.Text);
    }

    [Fact]
    public void Labels_follow_the_language()
    {
        Localization.Load("key,English,Vietnamese\nhi,Hello,Xin chào");
        var keyed = Build<UiText>("""<UiText Text="hi" /><NewUILocalize />""");
        var fallback = Build<UiText>("""<UiText /><NewUILocalize key="none" defaultText="Soon" />""");
        _host.Step();
        Localization.Language = "Vietnamese";
        var replaced = Build<TMPTextReplacement>("""<UiText Text="hi" Size="30" Align="Left" /><TMPTextReplacement />""");
        _host.Run(0.2);
        Assert.Equal(("Xin chào", "Soon"), (keyed.Text, fallback.Text));
        Assert.True(replaced.Get<UiText>() is TextZel { Text: "Xin chào", Size: 30, Align: TextAlign.Left });
    }

    [Fact]
    public void Each_button_style_starts_from_a_reset_button()
    {
        var button = Build<BtnStyleLoader>("""<UiImage /><BtnStyleLoader /><Node><Node><UiText /></Node></Node>""");
        var image = button.Get<UiImage>()!;
        foreach (var (id, color, hasGradient) in new[]
        {
            ("trial", Look.Gold, false), ("vimage", Color.White, true), ("vimage", Color.White, true), ("unknown", Color.White, false),
        })
        {
            button.id = id;
            Assert.Equal((color, hasGradient), (image.Color, image.Gradient != null));
        }

        Assert.Same(BuiltIn.Need<Sprite>("emblems/coin"), CachingSpriteAsset.GetSprite("currency.coin"));
    }

    [Theory]
    [InlineData("""<UiImage /><CornerGradient Colors="#FF0000 #00FF00 #0000FF #000000" />""", "RG", "-B")]
    [InlineData("""<Node size="100 100" left="0"><UiMask /><Node size="400 400"><UiImage Color="#FF0000" /><CutoffMaskImage /></Node></Node>""", "-R", "-R")]
    public void Effects_paint_the_right_corners(string xml, string top, string bottom)
    {
        Build<UiImage>(xml);
        using var bitmap = new SKBitmap(588, 1045);
        using var canvas = new SKCanvas(bitmap);
        Renderer.Draw(canvas, bitmap.Width, bitmap.Height);
        string Row(int y) => string.Concat(new[] { 199, 389 }.Select(x => bitmap.GetPixel(x, y) switch
        {
            { Red: > 200 } => "R",
            { Green: > 200 } => "G",
            { Blue: > 200 } => "B",
            _ => "-",
        }));
        Assert.Equal((top, bottom), (Row(476), Row(569)));
    }

    [Theory]
    [InlineData(1080, 1920, 4, ScaleScreenType.FullHD, 0, 0.39f)]
    [InlineData(1080, 1920, 10, ScaleScreenType.FullHD, 0, 0.39f)]
    [InlineData(1536, 2048, 10, ScaleScreenType.Ipad, -133.3f, 0.51f)]
    [InlineData(1284, 2778, 6.7f, ScaleScreenType.Promax, 0, 0.33f)]
    [InlineData(720, 1440, 5.5f, ScaleScreenType.FullHD, 0, 0.39f)]
    public void Components_adapt_to_the_screen(float width, float height, float inches, ScaleScreenType type, float moved, float scale)
    {
        var size = new Vector2(width, height);
        ScreenShape.Current = new ScreenShape(size, new Bounds(new Vector2(0, height / 8), size), size.Length() / inches);
        var node = Build<EffectButton>("<MoveYByScreenRatio /><EffectButton />").Node;
        Assert.Equal((type, scale), (DetectScreenSize.instance.GetScreenType(), node.Scale.X));
        Assert.Equal(moved, node.Y, 0.1f);
        Assert.Equal(new Vector2(0, 0.125f), Build<DetectNotchScreen>("<DetectNotchScreen />").Node.Rect!.AnchorMin);
    }

    [Fact]
    public void The_background_fills_the_view_and_shows_its_indicator_only_during_a_reload()
    {
        var camera = new Node("Camera").Add<Camera>();
        var main = Template.Parse("Background", """
            <Node id="bg">
              <ScaleToFill spriteRenderers="#sky" /><ChangeMainBG bg="#bg" lazyBgLoading="#busy" />
              <Node id="sky"><SpriteRenderer Sprite="emblems/star" /></Node><Node id="busy" />
            </Node>
            """).Build<ChangeMainBG>();
        foreach (var (isUsed, isParsing) in new[] { (false, true), (true, false), (true, true) })
        {
            LazyConfigLoader.Instance.IsUsingLazyConfigLoader = isUsed;
            LazyConfigLoader.Instance.Enabled = false;
            LazyConfigLoader.IsStartLazyLoading = isParsing;
            _host.Step();
            Assert.Equal(isUsed && isParsing, main.lazyBgLoading!.Active);
        }

        Assert.Equal(camera.WorldBounds.Size.Y, main.bg!.bounds.Y, 0.11f);
    }

    [Fact]
    public void A_bundles_template_becomes_a_child_at_the_origin()
    {
        LocalServices.Connect();
        var holder = Template.Parse("Holder", """<Node position="3 4"><LoadABGameobject link="themes/green" /></Node>""").Build();
        // The theme is built inactive, since it would look for a running game.
        _host.Step();
        holder.Active = false;
        _host.Until(() => holder.Children.Count == 1, 30);
        Assert.Equal(new Vector2(3, 4), holder.Children[0].WorldPosition);
        Assert.True(holder.GetInChildren<ThemeController>(includeInactive: true).Alive());
    }

    [Fact]
    public void The_search_field_offers_to_clear_only_what_was_typed()
    {
        Localization.LoadFolder("texts");
        var search = Build<SearchField>("""<Include template="Ui/SearchField" />""", "500 100");
        var heard = new List<string>();
        search.onValueChanged.Add(heard.Add);
        search.OnSelect();
        _host.Run(0.2);
        _host.Type("a");
        _host.Step();
        Assert.Equal((true, "searching"), (search.buttonClear.Node.Active, search.state.Current));
        _host.Tap(search.buttonClear.Node.ScreenBounds().Center);
        Assert.Equal((false, true), (search.buttonClear.Node.Active, search.inputField.IsFocused));
        search.OnCancel();
        _host.Run(0.2);
        Assert.Equal((false, "idle"), (search.inputField.IsFocused, search.state.Current));
        Assert.Equal(["a", ""], heard);
    }
}
