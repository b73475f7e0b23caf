/*
 * Supplies the widget samples, pairs of a name and a script that drives the game to a presentable
 * state. Most scripts call Open, which shows a page and returns its node, and then wait for
 * whatever loads late. ShowHelpers builds a page of its own instead: Cell writes the markup of one
 * widget, and Show joins the cells into a page on a canvas. Waits come before the steps that use
 * loaded content.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Ui;

/// <summary>The testers' pages with the components of src/Game/Ui, and what needs more than a page.</summary>
internal sealed class WidgetSamples : ISamples
{
    public Sample[] All =>
    [
        new("Widgets/texts", game =>
        {
            Open(game, "Texts");
            game.Type("search/input", "Grieg");
            game.Run(1);
        }),
        new("Widgets/pictures", game =>
        {
            var page = Open(game, "Pictures");
            var corner = page.GetInChildren<BGStyleLoader>()!.imgCorner!.Node;
            // The picture and its corner load independently, so both must be ready.
            game.Until(() => page.GetInChildren<LoadABImage2>()!.isLoadSuccess && corner.Active, 30);
            game.Until(() => page.GetInChildren<LoadABGameobject>()!.Node.Children.Count > 0, 30);
            game.WaitForPictures();
        }) { Prepare = _ => LocalServices.Connect() },
        new("Widgets/buttons", game => Open(game, "Buttons")),
        new("Widgets/effects", game => Open(game, "Effects")),
        new("Widgets/motion", game => Open(game, "Motion")),
        new("Widgets/placement", game => Open(game, "Placement")),
        new("Widgets/helpers", ShowHelpers) { Prepare = _ => LocalServices.Connect() },
        new("Widgets/loading", game =>
        {
            SSSceneManager.Instance!.ShowLoading();
            game.Run(1);
            // The result is not used; the lookup only concerns the presence of the loading scene's
            // controller.
            _ = GameDriver.Find<LoadingSceneController>();
        }) { StaysOpen = true },
        new("Widgets/list", game =>
        {
            Open(game, "Scrolling");
            game.Wheel("list", -20);
        }),
    ];

    /// <summary>Opens a page as the testers' panel does, and lets its components start.</summary>
    public static Node Open(GameDriver game, string page)
    {
        WidgetPages.Open(page);
        // The page needs some frames before its node is looked up and handed to the sample.
        game.Run(0.3);
        return GameDriver.Find<WidgetPages>().Node;
    }

    /// <summary>
    /// Builds the page, fills the song card, starts the scene and font loads by hand, waits for
    /// them and puts the results into their cells.
    /// </summary>
    private static void ShowHelpers(GameDriver game)
    {
        const string sample = "Sakura, Sakura";
        // The text has 14 characters, so "14" is what is expected. This is declared before Show
        // builds the helper that works on the text.
        game.Expect($"{sample.Length}");
        var page = Show(
            Cell("UITextHelper", $"""<UiText Style="Small" Text="{sample}" /><UITextHelper />"""),
            Cell("UseFacebookWithConfig", """
                <UiImage Sprite="avatar/avatar_default" Radius="999" />
                <Node><UiImage Sprite="avatar/avatar_3" Radius="999" /><UseFacebookWithConfig /></Node>
                """, "80 80"),
            Cell("LoadABScene", """<UiImage Radius="18" Fit="Cover" /><LoadABScene link="themes/green" />"""),
            Cell("LoadABGameobject", """<LoadABGameobject link="ui/badge" />"""),
            Cell("Font", """<UiText Style="Title" Weight="Medium" Text="Tiếng Việt" /><TMPFontAssetDownloader />"""),
            Cell("IsItalic", """<UiText Style="Title" Text="Allegro" IsItalic="true" />"""),
            Cell("RandomHintLoadingMainGame", """<UiImage Icon="music" /><RandomHintLoadingMainGame />""", "64 64"));
        var song = GameDriver.Song(101);
        // The card comes from the Ui/ItemSong4 template that Show adds below the grid. Its style
        // and corner are set on the song before the song becomes the model.
        song.bgitemsongurl = "hot";
        song.bgCornerImgUrl = "emblems/crown";
        page.GetInChildren<SongCardUGUI>()!.Model = song;

        var scene = page.GetInChildren<LoadABScene>()!;
        var fonts = page.GetInChildren<TMPFontAssetDownloader>()!;
        scene.StaLoadrt();
        fonts.LoadFont();
        // Gives null while the manifest is missing or unfinished, or holds no bundle for the link,
        // so that Until can ask repeatedly.
        AssetBundle? Bundle() => R2_AssetBundleManifest.Get("", "", autoNew: false) is { isDone: true } manifest
            ? manifest.GetBundle(scene.link)?.dataT
            : null;
        // Both loads must be complete here, because the lines below use the bundle and the font
        // without a check.
        game.Until(() => TMPFontAssetDownloader.fontAsset != null && Bundle().Alive(), 30);
        game.Until(() => page.GetInChildren<LoadABGameobject>()!.Node.Children.Count > 0, 30);
        // The sample itself takes a sprite from the bundle and assigns it; the font below is
        // handed over in the same way.
        scene.Get<UiImage>()!.Sprite = Bundle()!.LoadAsset<Sprite>("mood-calm");
        fonts.Get<UiText>()!.Font = TMPFontAssetDownloader.fontAsset;
        game.WaitForPictures();
    }

    /// <summary>
    /// Caption and content go into the markup as they are. The content must therefore be
    /// well-formed XML, and the caption must be valid inside a quoted attribute.
    /// </summary>
    private static string Cell(string caption, string content, string size = "152 88") =>
        $"""<Include template="Debug/Widgets/Cell" Caption="{caption}"><Node offset="0 16" size="{size}">{content}</Node></Include>""";

    /// <summary>
    /// Seven cells in three columns make three rows, 546 units wide: three cells of 174 and two
    /// gaps of 12.
    /// </summary>
    private static Node Show(params string[] cells)
    {
        var page = Template.Parse("Widgets", $"""
            <Node template="Ui/Page" id="page">
              <Change of="page.title"><UiText Text="Widgets" /></Change>
              <Change of="page.body">
                <UiColumn Style="Stack" Padding="20 0 20 0" />
                <Node><UiGrid Cell="174 148" Spacing="12 12" Columns="3" />{string.Concat(cells)}</Node>
                <Include template="Ui/ItemSong4" />
              </Change>
            </Node>
            """).Build(UiCanvas.Create("Widgets", depth: 60).Node);
        // The layout is computed at once, so that the caller gets a page whose parts are already
        // in place.
        Layout.Now(page.Find("Body")!);
        return page;
    }
}
