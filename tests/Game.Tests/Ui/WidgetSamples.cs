using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Ui;

/// <summary>The components of src/Game/Ui, each in a captioned cell.</summary>
internal sealed class WidgetSamples : ISamples
{
    private const string Star = """<UiImage Sprite="emblems/star" />""";
    private const string Tile = """<UiImage Style="Placeholder" Radius="12" />""";
    private const string Sky = "themes/green|mood-calm";

    private const string Texts = """
        <Node height="128">
          <UiImage Style="Card" />
          <Node id="song" left="20" right="20" top="12" height="56">
            <MoveTextBox partner="#artist" />
            <Node><UiText Style="Title" Align="Left" Text="In the Hall of the Mountain King (Peer Gynt Suite No. 1)" /></Node>
          </Node>
          <Node id="artist" left="20" right="20" top="68" height="40">
            <MoveTextBox partner="#song" />
            <Node><UiText Style="Caption" Size="24" Align="Left" Text="Edvard Grieg, arranged for piano, strings and a very large drum" /></Node>
          </Node>
        </Node>
        <Include template="Ui/SearchField" id="search" />
        """;

    private const string List = """
        <Node height="600">
          <ScrollViewArrow arrow="#arrow" scrollView="#list" />
          <ScrollViewHint scroll="#list" anmtor="#hint" />
          <Node id="list" bottom="48">
            <UiScroll Content="#rows" />
            <EndlessScrollToBottom />
            <SimpleLoopListView scrollRect="#list" itemPrefab="#row" itemHeight="84" />
            <Node id="rows" top="0" height="0"><Include template="Ui/Row" id="row" top="0" Icon="music"><SItem /></Include></Node>
          </Node>
          <Node id="arrow" bottom="4" size="36 36"><UiImage Icon="down" Color="Pink" /></Node>
          <Node id="hint" right="0" bottom="4" size="36 36">
            <UiImage Icon="more" Color="Mute" />
            <ClipPlayer><Clips>
              <Clip Name="show" Seconds="0.2"><Tracks><Track Of="#hint" Member="Scale" Keys="0=0 0;0.2=1 1" /></Tracks></Clip>
              <Clip Name="hide" Seconds="0.2"><Tracks><Track Of="#hint" Member="Scale" Keys="0=1 1;0.2=0 0" /></Tracks></Clip>
            </Clips></ClipPlayer>
          </Node>
        </Node>
        <Node id="credits" height="200">
          <UiImage Style="Card" />
          <UiScroll Content="#names" />
          <AutoScroll scrollView="#credits" scrollSpeed="-0.005" />
          <Node id="names" top="0" height="480"><UiText Style="Body" Place="Top" Text="Bach&#10;Beethoven&#10;Grieg&#10;Mozart&#10;Offenbach&#10;Pachelbel&#10;Satie&#10;Vivaldi" /></Node>
        </Node>
        """;

    public Sample[] All =>
    [
        new("Widgets/texts", ShowTexts),
        new("Widgets/pictures", ShowPictures) { Prepare = _ => LocalServices.Connect() },
        new("Widgets/effects", ShowEffects),
        new("Widgets/motion", ShowMotion),
        new("Widgets/placement", ShowPlacement),
        new("Widgets/helpers", ShowHelpers) { Prepare = _ => LocalServices.Connect() },
        new("Widgets/loading", game =>
        {
            SSSceneManager.Instance!.ShowLoading();
            game.Run(1);
            _ = GameDriver.Find<LoadingSceneController>();
        }) { StaysOpen = true },
        new("Widgets/list", game =>
        {
            Show(List).GetInChildren<SimpleLoopListView>()!
                .Init(10_000, (index, row) => row.Node.GetInChildren<UiText>()!.SetKey("ui.level_number", index + 1));
            game.Wheel("list", -20);
        }),
    ];

    private static void ShowTexts(GameDriver game)
    {
        var page = Show(Texts + Grid(
            Cell("TextZel", """<TextZel Style="Label" limitChar="12" />"""),
            Cell("NewUILocalize", """<UiText Style="Label" /><NewUILocalize key="ui.play" toUpper="true" />"""),
            Cell("TMPTextReplacement", """<UiText Style="Label" Key="ui.ok" /><TMPFontAssetDownloader /><TMPTextReplacement />"""),
            Cell("SplitTextPic", """
                <UiRow Style="Inline" Spacing="2" /><SplitTextPic text1="#before" text2="#after" />
                <Node id="before"><UiText Style="Small" Size="12" MinSize="0" /></Node>
                <Node><UiLayoutItem Preferred="32 32" /><UiImage Sprite="emblems/star" /></Node>
                <Node id="after"><UiText Style="Small" Size="12" MinSize="0" /></Node>
                """),
            Cell("BestFitTextMesh", """<Node id="fit"><UiText Style="Title" Text="Greensleeves" /><BestFitTextMesh textMesh="#fit" defineLength="8" /></Node>"""),
            Cell("PreferredImageToText", """
                <Node size="20 36"><UiImage Style="Main" Radius="8" /><PreferredImageToText textFolow="#tag" preferredFont="20" /></Node>
                <Node id="tag"><UiText Style="Small" Text="Sakura" /></Node>
                """),
            Cell("UpdateStateForLanguage", """
                <Node id="lang" stretch="">
                  <UiStates><States><State Name="DEFAULT" Show="#any" /><State Name="Japanese" Show="#jp" /></States></UiStates>
                  <UpdateStateForLanguage state="#lang" />
                  <Node id="any"><UiText Style="Title" Text="Abc" /></Node><Node id="jp"><UiText Style="Title" Text="あいう" /></Node>
                </Node>
                """),
            Cell("TextArea", """<TextArea lable="#said" /><Node id="said"><UiText Style="Label" Color="Gold" /></Node>"""),
            Cell("GradientTextEffect", """<UiText Style="Headline" Text="Gold" /><GradientTextEffect colors="Orange Gold White" />"""),
            Cell("UITimer", """<Node id="timer"><UiText Style="Title" /><UITimer countText="#timer" /></Node>"""),
            Cell("CountdownView", """<Include template="Ui/Countdown" />""")));
        page.GetInChildren<TextZel>()!.LimitCharTest();
        page.GetInChildren<UITimer>()!.Init(5);
        page.GetInChildren<CountdownView>()!.DoCountdown(8, 1);
        game.Type("search/input", "Grieg");
        page.GetInChildren<TextArea>()!.Show("+120");
        game.Run(1);
    }

    private static void ShowPictures(GameDriver game)
    {
        var url = new Uri(BuiltIn.FileOf("covers/spring")!).AbsoluteUri;
        var page = Show(Grid(
            Cell("PictureView", """<UiImage Radius="18" /><PictureView pixels="160" />""", "88 88"),
            Cell("LoadWebImage", $"""<UiImage Radius="18" /><LoadWebImage link="{url}" />""", "88 88"),
            Cell("defaultSprite", """<UiImage Radius="999" /><LoadWebImage link="file:///missing.png" defaultSprite="avatar/avatar_default" />""", "88 88"),
            Cell("LoadABImage", $"""<UiImage Radius="18" Fit="Cover" /><LoadABImage link="{Sky}" />"""),
            Cell("LoadABSprite", $"""<Node size="0 0" scale="8"><SpriteRenderer /><LoadABSprite link="{Sky}" /></Node>"""),
            Cell("LoadWaitingImg", $"""
                <LoadWaitingImg WaitingLayout="#wait" ObjLayout="#sky" ListLoadAbImg="#sky" TimeOut="600" />
                <Include template="Ui/Busy" id="wait"><CanvasGroupController /></Include>
                <Node id="sky"><UiImage Radius="18" Fit="Cover" /><CanvasGroupController /><LoadABImage2 link="{Sky}" /></Node>
                """),
            Button("vimage"), Button("trial"), Button("playonlineactive"), Button("playonlinedeactive"),
            Cell("BGStyleLoader", """
                <Node id="card">
                  <UiImage Radius="18" /><CornerGradient /><BGStyleLoader img="#card" uiGradient="#card" imgCorner="#corner" />
                  <Node id="corner" right="8" top="8" size="27 27"><UiImage /></Node>
                </Node>
                """),
            Cell("LoadCachingAssetImage", """<UiImage /><LoadCachingAssetImage guid="currency.diamond" />""", "80 80")));
        page.GetInChildren<PictureView>()!.Show("covers/sakura");
        var card = page.GetInChildren<BGStyleLoader>()!;
        card.id = "hot";
        card.idCorner = "emblems/crown";
        game.Until(() => page.GetInChildren<LoadABImage2>()!.isLoadSuccess && card.imgCorner!.Node.Active, 30);
        game.WaitForPictures();

        static string Button(string style) =>
            Cell(style, $"""<UiImage Radius="999" /><BtnStyleLoader id="{style}" /><Node><UiText Style="Small" Key="ui.play" /></Node>""", "140 52");
    }

    private static void ShowHelpers(GameDriver game)
    {
        const string sample = "Sakura, Sakura";
        game.Expect($"{sample.Length}");
        var page = Show(Grid(
            Cell("UITextHelper", $"""<UiText Style="Small" Text="{sample}" /><UITextHelper />"""),
            Cell("UseFacebookWithConfig", """
                <UiImage Sprite="avatar/avatar_default" Radius="999" />
                <Node><UiImage Sprite="avatar/avatar_3" Radius="999" /><UseFacebookWithConfig /></Node>
                """, "80 80"),
            Cell("LoadABScene", """<UiImage Radius="18" Fit="Cover" /><LoadABScene link="themes/green" />"""),
            Cell("LoadABGameobject", """<LoadABGameobject link="ui/badge" />"""),
            Cell("Font", """<UiText Style="Title" Weight="Medium" Text="Tiếng Việt" /><TMPFontAssetDownloader />"""),
            Cell("IsItalic", """<UiText Style="Title" Text="Allegro" IsItalic="true" />"""),
            Cell("RandomHintLoadingMainGame", """<UiImage Icon="music" /><RandomHintLoadingMainGame />""", "64 64"))
            + """<Include template="Ui/ItemSong4" />""");
        var song = GameDriver.Song(101);
        song.bgitemsongurl = "hot";
        song.bgCornerImgUrl = "emblems/crown";
        page.GetInChildren<SongCardUGUI>()!.Model = song;

        var scene = page.GetInChildren<LoadABScene>()!;
        var fonts = page.GetInChildren<TMPFontAssetDownloader>()!;
        scene.StaLoadrt();
        fonts.LoadFont();
        AssetBundle? Bundle() => R2_AssetBundleManifest.Get("", "", autoNew: false) is { isDone: true } manifest
            ? manifest.GetBundle(scene.link)?.dataT
            : null;
        game.Until(() => TMPFontAssetDownloader.fontAsset != null && Bundle().Alive(), 30);
        game.Until(() => page.GetInChildren<LoadABGameobject>()!.Node.Children.Count > 0, 30);
        scene.Get<UiImage>()!.Sprite = Bundle()!.LoadAsset<Sprite>("mood-calm");
        fonts.Get<UiText>()!.Font = TMPFontAssetDownloader.fontAsset;
        game.WaitForPictures();
    }

    private static void ShowEffects(GameDriver game)
    {
        const string plain = "themes/stagenew/dot";
        var page = Show(Grid(
            Cell("ScrollImage", """
                <UiImage Style="Main" /><UiMask Radius="999" />
                <ScrollImage sprite="themes/stagenew/glow" speed="0.8" min="-0.4" offsetPercent="-0.4" delayTime="1" />
                """, "140 52"),
            Cell("VImage Fill", """<UiImage Sprite="covers/sakura" /><VImage fillType="Fill" alignY="1" />"""),
            Cell("VImage Fit", """<UiImage Sprite="covers/sakura" /><VImage fillType="Fit" alignX="0" />"""),
            Cell("SpriteGradient", $"""
                <SpriteRenderer Sprite="{plain}" Kind="Sliced" Size="2 2" />
                <SpriteGradient autoRefreshDefault="true"><colorInfos><Set name="default" colors="Violet Pink" /></colorInfos></SpriteGradient>
                """, scale: 44),
            Cell("AlphaGradient", $"""<SpriteRenderer Sprite="{plain}" Kind="Sliced" Size="2 2" Color="Aqua" /><AlphaGradient />""", scale: 44),
            Cell("SpriteFill", """<SpriteRenderer Sprite="emblems/coin" Material="Custom/SpriteFill" /><SpriteFill />""", scale: 90),
            Cell("CutoffMaskImage", """
                <UiMask Radius="999" /><Node size="140 88"><UiImage Color="Violet" Radius="18" /><CutoffMaskImage /></Node>
                """, "64 64"),
            Cell("PSMeshTextureOffset", Sparks() + """<PSMeshTextureOffset mainTexSpeedX="0.5" />"""),
            Cell("SetAlphaInEditor", Star + "<SetAlphaInEditor />", "80 80")));
        var faded = page.GetInChildren<AlphaGradient>()!;
        faded.SetupMaterial();
        faded.SetPercentage(0.5f);
        page.GetInChildren<SpriteFill>()!.SetFill(0.7f);
        page.GetInChildren<SetAlphaInEditor>()!.SetAlpha(0.4f);
        game.Run(0.7);
    }

    private static void ShowMotion(GameDriver game)
    {
        const string hop = """
            <ClipPlayer First="run"><Clips>
              <Clip Name="run" Seconds="0.6"><Tracks><Track Of="#ID" Member="Angle" Keys="0=0;0.6=360" /></Tracks></Clip>
            </Clips></ClipPlayer>
            """;
        var page = Show(Grid(
            Cell("SpriteButton", Star + "<SpriteButton />", "80 80"),
            Cell("ScaleBtnEffect", """<Include template="Ui/CardButton" Key="ui.play"><ScaleBtnEffect /></Include>"""),
            Cell("ButtonZoomAnimation", """<UiImage Sprite="emblems/gift" /><ButtonZoomAnimation />""", "80 80"),
            Cell("FlashAnimationButton", $"""
                <UiImage /><FlashAnimationButton itemScale="#pop" /><Node id="pop" size="36 36">{Star}</Node>
                """, "140 52"),
            Cell("ScaleAnimBar", """<Node offset="-50 0" size="40 8"><UiImage Style="Main" /><ScaleAnimBar /></Node>"""),
            Cell("starEffect", Star + "<starEffect />", "56 56"),
            Cell("RotateEffect", Star + """<RotateEffect rotateSpeed="90" />""", "80 80"),
            Cell("Rotate", """<UiImage Sprite="emblems/coin" /><Rotate />""", "80 80"),
            Cell("ParticlePlayBox", Sparks() + "<ParticlePlayBox />"),
            Cell("AutoPlay", $"""<AutoPlay particle="#sparks" /><Node id="sparks" active="false">{Sparks()}</Node>"""),
            Cell("EffectMoveInSonglist", $"""<Node id="run">{Star}{hop.Replace("#ID", "#run")}<EffectMoveInSonglist anim="#run" /></Node>""", "72 72"),
            Cell("DelayShowObject", $"""<Node id="late">{Star}{hop.Replace("#ID", "#late")}<DelayShowObject /></Node>""", "72 72"),
            Cell("downloadAnim", """
                <Include template="Ui/Slider" id="bar" bottom="0" width="140" Changed="#mark.SetCurrentPercent" />
                <Node id="mark" top="8" size="28 28"><UiImage Icon="download" /><downloadAnim bar="#bar" pointStart="-56" lengh="56" /></Node>
                """)));
        game.Run(1.1);
        page.GetInChildren<ButtonZoomAnimation>()!.StartZoomAnimation2();
        page.GetInChildren<ScaleAnimBar>()!.PlayAnim(new Vector2(50, 0));
        page.GetInChildren<UiSlider>()!.Value = 0.7f;
        game.Run(0.2);
    }

    private static void ShowPlacement(GameDriver game)
    {
        var page = Show(Grid(
            Cell("CanvasGroupController", Star + "<CanvasGroupController />", "80 80"),
            Cell("ForceUpdatePadding", $"<Node>{Tile}<ForceUpdatePadding /></Node>"),
            Cell("ForceUpdatePosition", $"""<Node top="40">{Tile}<ForceUpdatePosition /></Node>"""),
            Cell("ResizeItemWithGroup", $"""<Node id="two"><UiGrid /><ResizeItemWithGroup group="#two" /><Node>{Tile}</Node><Node>{Tile}</Node></Node>"""),
            Cell("LayoutElementWithPercent", $"""<UiRow Style="Inline" /><Node size="8 48">{Tile}<LayoutElementWithPercent minWidth="0.5" /></Node>"""),
            Cell("FitPosPreserveAspect", $"""<Node id="area"><FitPosPreserveAspect myRect="#square" targetRect="#area" /><Node id="square" size="8 8">{Tile}</Node></Node>"""),
            Cell("FitWidthAspect", $"""
                <Node id="frame" size="60 88"><FitWidthAspect target="#frame" me="#fitted" nativeSizeTarget="2 1" /><Node id="fitted" size="8 30">{Tile}</Node></Node>
                """),
            Cell("ScaleWidthBox", Star + """<ScaleWidthBox x="0.6" y="0.6" />""", "8 8"),
            Cell("DetectNotchScreen", $"<Node>{Tile}<DetectNotchScreen /></Node>"),
            Cell("FixPositionIPX", $"""
                <FixPositionIPX><FixPositonObjects><Entry Target="#moved" DeltaChange="40 0" /></FixPositonObjects></FixPositionIPX>
                <Node id="moved" size="56 56">{Star}<ChangePositionOnNotchScreen /><MoveYByScreenRatio /></Node>
                """),
            Cell("ScaleBGByScreenRatio", $"""<Node size="56 56">{Star}<ScaleBGByScreenRatio width="588" origin="0 0" /></Node>"""),
            Cell("ScaleForIPad", $"""<ScaleForIPad listScaleObjects="#big" /><Node id="big" size="56 56">{Star}</Node>"""),
            Cell("ScaleObjectByScreen", Star + """<ScaleObjectByScreen useFullScale="true" vec_9_16="1.4 1.4" /><ScaleObjectRatio /><ScaleRectByRatio />""", "56 56"),
            Cell("AutoScaleNUIPanel", $"<UiMask /><AutoScaleNUIPanel /><Node>{Tile}</Node>"),
            Cell("ForceUpdateSize", $"""
                <Node size="400 0"><Node size="400 100">{Tile}<ForceUpdateSize contentMissHeight="0" /></Node></Node>
                """, scale: 0.25f),
            Cell("EffectButton", Star + "<EffectButton />", "160 160")));
        page.GetInChildren<FitPosPreserveAspect>()!.Fit();
        page.GetInChildren<CanvasGroupController>()!.ToggleFadeOnOff(false, 1);
        game.Run(0.2);
    }

    private static string Sparks() =>
        """<Particles Sprite="themes/stagenew/sparkle" Rate="24" Speed="20 50" Size="16 30" Colors="Gold Aqua" FollowsNode="true" />""";

    private static string Cell(string caption, string content, string size = "152 88", float scale = 1) => $"""
        <Node>
          <UiImage Style="Card" />
          <Node bottom="32"><Node size="{size}" scale="{scale}">{content}</Node></Node>
          <Node left="8" right="8" bottom="8" height="28"><UiText Style="Caption" Size="16" MinSize="10" Text="{caption}" /></Node>
        </Node>
        """;

    private static string Grid(params string[] cells) =>
        $"""<Node><UiGrid Cell="174 148" Spacing="12 12" Columns="3" />{string.Concat(cells)}</Node>""";

    private static Node Show(string body)
    {
        var page = Template.Parse("Widgets", $"""
            <Node template="Ui/Page" id="page">
              <Change of="page.title"><UiText Text="Widgets" /></Change>
              <Change of="page.body"><UiColumn Style="Stack" Padding="20 0 20 0" />{body}</Change>
            </Node>
            """).Build(UiCanvas.Create("Widgets", depth: 60).Node);
        Layout.Now(page.Find("Body")!);
        return page;
    }
}
