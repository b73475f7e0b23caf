/*
 * Tests the remaining widgets one at a time: lists, labels, buttons, painted effects, screen
 * adaptation, bundles and the search field. A test usually builds markup through Build, advances
 * _host by frames or seconds, sends input where needed, and reads the state of the component.
 * Painting is checked by drawing into a bitmap and reading its pixels. Language, screen shape,
 * configuration and the downloaded font are reached through static members, so they are set before
 * the widgets that depend on them are built or updated.
 */
using System.Numerics;
using kesso.UI;
using SkiaSharp;
using Starlume.Engine;
using static Starlume.Game.Tests.Ui.WidgetBench;

namespace Starlume.Game.Tests.Ui;

public sealed class WidgetTests : IDisposable
{
    /// <summary>
    /// Created with the test instance, so that the engine is running before a test builds its first
    /// node.
    /// </summary>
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
        // The order of the rows in the pool says nothing about their place in the list, hence the
        // sorting.
        int[] Shown() => [.. list.items.Where(row => row.Node.Active).Select(row => row.Index).Order()];
        list.Init(10_000, (_, _) => fills++);
        // Each entry holds a scroll distance, the first index then shown and the number of
        // refills. Rows are 150 high and one is kept above the view: at 1000 the top row is 6, so
        // the pool starts at 5. Another 20 leaves the start unchanged and refills nothing. A
        // changed start refills all 8 rows, even where the old and new ranges overlap.
        foreach (var (by, first, refills) in new[] { (200, 0, 0), (800, 5, 8), (20, 5, 0), (900_000, 6005, 8), (-450, 6002, 8) })
        {
            fills = 0;
            list.scrollRect.ScrollBy(new Vector2(0, -by));
            _host.Step();
            Assert.Equal(Enumerable.Range(first, 8), Shown());
            Assert.Equal(refills, fills);
        }

        // A second Init must hide the surplus rows, never ask for an index outside the new count,
        // and return to the top.
        foreach (var count in new[] { 3, 0 })
        {
            list.Init(count, (index, _) => Assert.True(index < count));
            _host.Step(2);
            Assert.Equal(Enumerable.Range(0, count), Shown());
            Assert.Equal(0, list.scrollRect.Content.Rect!.AnchoredPosition.Y);
        }

        // Neither the long jumps nor the smaller counts may add or remove pooled rows.
        Assert.Equal(8, list.items.Count);
    }

    [Fact]
    public void A_list_that_sizes_its_own_pool_fills_a_view_that_grows()
    {
        var list = Build<SimpleLoopListView>("""
            <UiScroll Content="#rows" /><SimpleLoopListView scrollRect="#root" itemPrefab="#row" itemHeight="100" />
            <Node id="rows" top="0" height="0"><Node id="row" top="0" height="100"><SItem /></Node></Node>
            """, "500 200");
        _host.Step();
        list.Init(50, (_, _) => { });
        // Rows are 100 high, so this puts row 10 at the top and, with one spare above, row 9
        // first.
        list.scrollRect.ScrollBy(new Vector2(0, -1000));
        _host.Step();
        // The view grows from two rows to eight. With a spare at both ends it needs ten, 9 to 18,
        // more than the small view called for.
        list.Node.Rect!.Height = 800;
        _host.Step();
        Assert.Equal(Enumerable.Range(9, 10), list.items.Where(row => row.Node.Active).Select(row => row.Index).Order());
    }

    [Fact]
    public void Labels_are_replaced_until_the_font_has_been_downloaded_and_then_take_it()
    {
        const string xml = """
            <UiText Text="hi" Weight="Medium" IsItalic="true" /><TMPTextReplacement customFontAfterReplaced="fonts/Baloo2-ExtraBold" />
            """;
        LocalServices.Connect();
        Localization.Load("key,English,Vietnamese\nhi,Hello,Xin chào\nscore,{0} points,{0} điểm");
        Localization.Language = "Vietnamese";
        var early = Build<TMPTextReplacement>(xml);
        var counted = Build<TMPTextReplacement>(xml);
        // This label has a key with an argument, and both must survive the replacement: 7 gives "7
        // điểm".
        counted.Get<UiText>()!.SetKey("score", 7);
        _host.Run(0.2);
        // The UiText has become a TextZel that keeps the italics, has its text translated and uses
        // the custom font.
        Assert.True(early.Get<UiText>() is TextZel { Text: "Xin chào", IsItalic: true, Font.Name: "Baloo2-ExtraBold" });
        Assert.Equal("7 điểm", counted.Get<TextZel>()!.Text);
        // The replaced label must also be measured with its new font, which is wider than the
        // medium weight of the normal one.
        Assert.True(early.tmpText!.PreferredSize.X > Build<UiText>("""<UiText Key="hi" Weight="Medium" />""").PreferredSize.X);

        Build<TMPFontAssetDownloader>("<TMPFontAssetDownloader />");
        // fontAsset is static, so it affects labels built from here on. The early ones had to be
        // checked before.
        _host.Until(() => TMPFontAssetDownloader.fontAsset != null, 30);
        var late = Build<UiText>(xml);
        _host.Run(0.2);
        // A replaced label would have lost its original component. With the font present, that
        // component stays and only takes the font.
        Assert.True(late.Alive());
        Assert.Same(TMPFontAssetDownloader.fontAsset, late.Font);
    }

    [Fact]
    public void Corners_land_on_their_point_and_only_a_centre_on_the_screen_is_visible()
    {
        var rect = Build<UiImage>("<UiImage />").Rect;
        var point = new Vector2(10, 20);
        // An uneven pivot exposes a calculation that assumes the centre.
        rect.Pivot = new Vector2(0.2f, 0.9f);
        foreach (var (place, corner) in new (Action<Vector2>, Vector2)[]
        {
            (rect.SetLeftBottomPosition, Vector2.Zero), (rect.SetLeftTopPosition, Vector2.UnitY),
            (rect.SetRightBottomPosition, Vector2.UnitX), (rect.SetRightTopPosition, Vector2.One),
        })
        {
            place(point);
            // The corner is a fraction of the size, from (0, 0) at the left bottom to (1, 1) at
            // the right top. Added to the position and Min, it gives the place of that corner.
            Assert.Equal(0, Vector2.Distance(point, rect.LocalPosition + rect.Min + corner * rect.Size), 0.01f);
        }

        Assert.True(rect.IsVisible());
        // The image is 200 wide, so its centre lies 10 units beyond the right edge of the screen
        // while 90 units of it can still be seen. That counts as not visible.
        rect.SetLeftBottomPosition(new Vector2(Screen.Width / 2 - 90, 0));
        Assert.False(rect.IsVisible());
    }

    [Fact]
    public void A_sprite_button_shrinks_under_a_press_and_clicks_once()
    {
        var button = Build<SpriteButton>("<UiImage /><SpriteButton />");
        var clicks = 0;
        var smallest = 1f;
        button.OnButtonClicked.Add(() =>
        {
            clicks++;
            // The scale is read at the moment of the click, while the button is still pressed down
            // to 0.9.
            smallest = button.Node.Scale.X;
        });
        _host.Step();
        // A drag that ends where it began is a press held for 0.4 seconds.
        _host.Drag(Screen.Size / 2, Screen.Size / 2, seconds: 0.4);
        _host.Run(0.3);
        Assert.Equal((1, 0.9f, 1f), (clicks, smallest, button.Node.Scale.X));
    }

    /// <summary>
    /// The dots count towards the limit: "Twinkle Twinkle" keeps 7 characters and gets 3 dots, 10
    /// in all. A text of exactly 10 stays whole, and a limit of 3 leaves no room for a letter
    /// before the dots, so nothing is cut. An emoji takes two chars; a limit of 5 leaves 2, which
    /// would split the first one, so only the "a" remains. Null becomes an empty text.
    /// </summary>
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
        // Without a key of its own, NewUILocalize takes the text "hi" as the key. The second label
        // has an unknown key and shows its default text.
        var keyed = Build<UiText>("""<UiText Text="hi" /><NewUILocalize />""");
        var fallback = Build<UiText>("""<UiText /><NewUILocalize key="none" defaultText="Soon" />""");
        // The labels get a frame in the first language, so they have to react to the change that
        // follows.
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
        // The order matters. "vimage" must drop the gold and the material of "trial", give the
        // same result when set twice, and leave no gradient behind for an unknown id.
        foreach (var (id, color, hasGradient) in new[]
        {
            ("trial", Look.Gold, false), ("vimage", Color.White, true), ("vimage", Color.White, true), ("unknown", Color.White, false),
        })
        {
            button.id = id;
            Assert.Equal((color, hasGradient), (image.Color, image.Gradient != null));
            Assert.Equal(id == "trial", image.Material != null);
        }

        Assert.Same(BuiltIn.Need<Sprite>("emblems/coin"), CachingSpriteAsset.GetSprite("currency.coin"));
    }

    /// <summary>
    /// The expected letters read from left to right. The first case fixes the order of the
    /// gradient's colours: top left, top right, bottom right, bottom left. In the second, green
    /// multiplied by red gives black. In the last, the mask covers only the left half, and the
    /// cutoff image paints outside it.
    /// </summary>
    [Theory]
    [InlineData("""<UiImage /><CornerGradient Colors="#FF0000 #00FF00 #0000FF #000000" />""", "RG", "-B")]
    [InlineData("""<UiImage Color="#FF0000" /><Node><UiImage Color="#00FF00" Material="Multiply" /></Node>""", "--", "--")]
    [InlineData("""<UiImage Color="#FF0000" /><Node><UiImage Color="#00FF00" Material="Custom/AlphaGradient" /></Node>""", "GG", "GG")]
    [InlineData("""<UiImage Color="#FF0000" /><Node><UiImage Color="#00FF00" Material="Custom/SpriteFill" /></Node>""", "RR", "RR")]
    [InlineData("""<Node size="100 100" left="0"><UiMask /><Node size="400 400"><UiImage Color="#FF0000" /><CutoffMaskImage /></Node></Node>""", "-R", "-R")]
    public void Effects_paint_the_right_corners(string xml, string top, string bottom)
    {
        Build<UiImage>(xml);
        using var bitmap = new SKBitmap(588, 1045);
        using var canvas = new SKCanvas(bitmap);
        Renderer.Draw(canvas, bitmap.Width, bitmap.Height);
        // The points lie 95 pixels to either side of the bitmap's centre and about 46 above and
        // below it, just inside the corners of the 200 by 100 node. Red is tested first, so these
        // cases use pure colours.
        string Row(int y) => string.Concat(new[] { 199, 389 }.Select(x => bitmap.GetPixel(x, y) switch
        {
            { Red: > 200 } => "R",
            { Green: > 200 } => "G",
            { Blue: > 200 } => "B",
            _ => "-",
        }));
        Assert.Equal((top, bottom), (Row(476), Row(569)));
    }

    [Fact]
    public void The_icon_of_all_ads_has_the_word_on_it_if_the_configuration_says_so()
    {
        var plain = Draw("video");
        // The flag is read for later drawings, so the picture with the old setting has to be taken
        // before.
        ConfigManager.Instance.configsFrb = new() { IconPlayAdsWithoutAdsLabel = false };
        Assert.NotEqual(plain, Draw("video"));
        Assert.Equal(Draw("ad"), Draw("video"));

        static byte[] Draw(string icon)
        {
            var image = Build<UiImage>($"""<UiImage Icon="{icon}" />""");
            using var bitmap = new SKBitmap(588, 1045);
            using var canvas = new SKCanvas(bitmap);
            Renderer.Draw(canvas, bitmap.Width, bitmap.Height);
            // The node must go before the next drawing, or its icon would be painted there as
            // well.
            image.Node.DestroyNow();
            return bitmap.Bytes;
        }
    }

    [Fact]
    public void A_scrolled_particle_picture_wraps_around()
    {
        using var picture = new SKBitmap(64, 64);
        // The pixel's column is i % 64, so the left half becomes red and the right half blue.
        picture.Pixels = [.. Enumerable.Range(0, 64 * 64).Select(i => i % 64 < 32 ? SKColors.Red : SKColors.Blue)];
        // A single particle without speed, living longer than the two seconds of the test, keeps
        // still while its texture moves.
        var particles = Build<Particles>("""
            <Particles Rate="100" MaxCount="1" Life="9" Speed="0" Size="100" FollowsNode="true" /><PSMeshTextureOffset mainTexSpeedX="0.5" />
            """);
        particles.Sprite = new Sprite(Texture.From(SKImage.FromBitmap(picture)));
        using var bitmap = new SKBitmap(588, 1045);
        using var canvas = new SKCanvas(bitmap);
        // At half a picture a second, the first second brings blue to the left half. The next
        // completes the turn and brings red back, which needs wrapping.
        foreach (var left in new[] { SKColors.Blue, SKColors.Red })
        {
            _host.Run(1);
            Renderer.Draw(canvas, bitmap.Width, bitmap.Height);
            Assert.Equal(left, bitmap.GetPixel(294 - 25, 522));
        }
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
        // The last argument is the density, the diagonal in pixels divided by inches: 2560 / 10 =
        // 256 for the 1536 by 2048 case. The safe area starts at an eighth of the height.
        ScreenShape.Current = new ScreenShape(size, new Bounds(new Vector2(0, height / 8), size), size.Length() / inches);
        var node = Build<EffectButton>("<MoveYByScreenRatio /><EffectButton />").Node;
        Assert.Equal((type, scale), (DetectScreenSize.instance.GetScreenType(), node.Scale.X));
        Assert.Equal(moved, node.Y, 0.1f);
        // Expects the origin of 50 plus half the height missing from 160: a 9:16 screen gives 50,
        // a 3:4 screen 50 + (160 - 120) / 2 = 70.
        Assert.Equal(50 + (160 - 90 * height / width) / 2,
            Build<ScaleBGByScreenRatio>("""<ScaleBGByScreenRatio width="90" origin="0 50" />""").Node.Y, 0.1f);
        // The lower anchor moves up to the start of the safe area, 1/8 of the height.
        Assert.Equal(new Vector2(0, 0.125f), Build<DetectNotchScreen>("<DetectNotchScreen />").Node.Rect!.AnchorMin);
        var dim = Template.Parse("Padded", "<Node stretch=''><DetectNotchScreen /><Node stretch=''><IgnoreNotchOffset /></Node></Node>")
            .Build(UiCanvas.Create("Notch", depth: 1).Node).Children[0];
        // The parent is pushed up by the notch offset, and the child must undo this to reach the
        // bottom of the screen again.
        Assert.Equal(0, dim.ScreenBounds().Min.Y, 0.1f);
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
        // Either flag alone must leave the indicator off; only both together turn it on.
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
        // A theme gives up after some seconds of game time, which must not outrun a busy machine.
        _host.FrameSeconds = 0.001;
        _host.Until(() => holder.Children.Count == 1, 30);
        // The holder stands at (3, 4), so an equal world position means a local position at the
        // origin.
        Assert.Equal(new Vector2(3, 4), holder.Children[0].WorldPosition);
        // The holder was switched off above, so the search must include inactive nodes.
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
        // A long text is cut before the button.
        var mask = search.inputField.Label.Node.GetInParents<UiMask>()!;
        Assert.True(mask.Node.ScreenBounds().Max.X <= search.buttonClear.Node.ScreenBounds().Min.X);
        // Clearing must empty the field without taking the focus from it, so that typing can go
        // on.
        _host.Tap(search.buttonClear.Node.ScreenBounds().Center);
        Assert.Equal((false, true), (search.buttonClear.Node.Active, search.inputField.IsFocused));
        search.OnCancel();
        _host.Run(0.2);
        Assert.Equal((false, "idle"), (search.inputField.IsFocused, search.state.Current));
        // Clearing is reported as a change to an empty text; selecting and cancelling report
        // nothing.
        Assert.Equal(["a", ""], heard);
    }

    /// <summary>
    /// Leaving an empty field ends the search. With text the search stays open, unless keepsText is
    /// set, which returns to idle with the text still in the field.
    /// </summary>
    [Theory]
    [InlineData("", false, "idle")]
    [InlineData("a", false, "searching")]
    [InlineData("a", true, "idle")]
    public void A_search_ends_where_keys_or_clicks_pass_through_a_field_without_a_search(string text, bool keepsText, string expected)
    {
        Localization.LoadFolder("texts");
        var page = Build<UiGroup>($"""
            <UiGroup /><Include template="Ui/SearchField" top="0"><SearchField keepsText="{keepsText}" /></Include>
            <Node name="Next" bottom="0" height="80"><UiButton /></Node>
            """, "500 200");
        var search = page.Node.GetInChildren<SearchField>()!;
        // The field is left first with a key and then with a click, and both must lead to the same
        // state.
        foreach (var leave in new Action[] { () => _host.PressKey("Down"), () => _host.Tap(page.Node.Find("Next")!.ScreenBounds().Center) })
        {
            _host.Tap(search.inputField.Node.ScreenBounds().Center);
            _host.Run(0.2);
            Assert.Equal("searching", search.state.Current);
            // The text is still there in the second pass, and typing it again would give "aa".
            if (search.inputField.Text.Length == 0) _host.Type(text);
            leave();
            _host.Run(0.2);
            Assert.Equal((text, expected), (search.inputField.Text, search.state.Current));
        }
    }
}
