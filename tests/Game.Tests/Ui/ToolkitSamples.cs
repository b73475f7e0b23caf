using Starlume.Engine;
using Zelltone.Tindra;

namespace Starlume.Game.Tests.Ui;

/// <summary>The components of the view toolkit, dressed in the design kit.</summary>
internal sealed class ToolkitSamples : ISamples
{
    private const string Dot = """
        <Node size="32 48">
          <ToggleControl />
          <Node size="12 12">
            <UiImage Radius="999" />
            <ToggleImage><m_colorData on="Ink" off="White/30" /><m_spriteData enable="false" /></ToggleImage>
          </Node>
        </Node>
        """;

    private static readonly string Pages = $"""
        <UiColumn Style="Stack" Padding="20 0 20 0" />
        <Node id="pager" height="200">
          <UiMask Radius="24" />
          <PageView m_Content="#pages" m_indicator="#dots" />
          <Node id="pages" left="0" width="1644">
            <UiRow Style="Even" Spacing="0" ChildHeight="Fill" />
            {Banner("Main", "trophy", "daily.title")}{Banner("Second", "diamond", "ui.diamonds")}{Banner("Main", "star", "shop.themes")}
          </Node>
        </Node>
        <Node id="dots" height="48">
          <PageViewIndicator tabButtonParent="#dots" m_onChangeTab="#pager.ShowIndicatedPage" />
          <UiRow Style="Inline" Spacing="0" ChildWidth="Own" ChildHeight="Own" />
          {Dot}{Dot}{Dot}
        </Node>
        <Node height="56">
          <TabView2 tabButtonParent="#tabs" indicator="#line" />
          <Node id="tabs"><UiRow Style="Even" ChildHeight="Fill" />{Tab("shop.tiles", "a")}{Tab("shop.themes", "b")}</Node>
          <Node id="line" left="0" bottom="0" size="100 4"><UiImage Style="Track" Color="White" Gradient="Main" /></Node>
        </Node>
        <Node id="views" height="540">
          <UiMask />
          <KView initViewId="a">
            <viewLayers><Layer id="MAIN" parent="#views" /></viewLayers>
            <viewInfos>
              <View viewId="a" placed="#list" transitionTime="0.25" /><View viewId="b" placed="#grid" transitionTime="0.25" />
            </viewInfos>
          </KView>
          <Node id="list" stretch="" active="false">
            <KViewTransition />
            <SampleLevels><cells><Cell size="0 72" template="#row" /></cells></SampleLevels>
            <FastScrollRect DataSource="#list" first="#header" Spacing="12" />
            <Node id="header" height="40"><UiText Style="Caption" Align="Left" Key="list.all" /></Node>
            <Include template="Ui/LinkRow" id="row" Icon="star" active="false"><SampleLevelCell label="#row.label" /></Include>
          </Node>
          <Node id="grid" stretch="" active="false">
            <KViewTransition />
            <LoopListGridLayout OriginObj="#item" Padding="12 12" CountItemFit="4" />
            <Node id="item" size="120 120"><UiImage Sprite="avatar/avatar_1" Fit="Cover" Radius="24" /><UiButton /></Node>
          </Node>
        </Node>
        """;

    private const string Widgets = """
        <UiColumn Style="Stack" Padding="20 0 20 0" />
        <Node height="72">
          <UiImage Style="Card" />
          <Node left="20" right="20">
            <UiText Style="Label" Text="Ode to Joy, Canon in D, Greensleeves and the Turkish March" /><ScrollableText speed="60" />
          </Node>
        </Node>
        <Node height="96">
          <UiImage Style="Card" />
          <ProgressBar m_Progress="0.456" textFormat="{0:p0}" fill="#bar.fill"><text node="#share" /></ProgressBar>
          <Node id="share" top="12" height="40"><UiText Style="Label" /></Node>
          <Include template="Ui/ProgressBar" id="bar" left="20" right="20" bottom="24" />
        </Node>
        <Node height="112">
          <UiImage Style="Card" />
          <HorizontalFlexBoxLayout m_Padding="16" m_Spacing="16">
            <childFlexs><Flex child="#picture" flexMode="Ratio" /><Flex child="#texts" flexMode="Flex" /></childFlexs>
          </HorizontalFlexBoxLayout>
          <Node id="picture"><UiImage Sprite="avatar/avatar_default" Radius="20" /></Node>
          <Node id="texts">
            <VerticalFlexBoxLayout>
              <childFlexs><Flex child="#name" flexMode="Flex" /><Flex child="#detail" flexMode="Flex" /></childFlexs>
            </VerticalFlexBoxLayout>
            <Node id="name"><UiText Style="Label" Align="Left" Key="569" /></Node>
            <Node id="detail"><UiText Style="Caption" Align="Left" Key="163" /></Node>
          </Node>
          <Node size="80 80"><MountPrefab m_state="1"><source list="Ui/Badge;Ui/IconButton" /></MountPrefab></Node>
        </Node>
        <Node height="72">
          <Node size="48 48">
            <UiImage Style="Pill" />
            <Resizable source="#caption"><horz enable="true" paddingLeft="24" paddingRight="24" /></Resizable>
          </Node>
          <Node id="caption" size="48 48"><UiText Style="Small" Key="daily.title" /><UiFit Width="true" Height="false" /></Node>
        </Node>
        <Node height="200">
          <Scrollable m_Content="#rows" />
          <Node id="rows" top="0" height="0">
            <UiColumn Style="Stack" /><UiFit />
            <Include template="Ui/LinkRow" Icon="tiles" Key="shop.tiles" />
            <Include template="Ui/LinkRow" Icon="palette" Key="shop.themes" />
            <Include template="Ui/LinkRow" Icon="diamond" Key="ui.diamonds" />
          </Node>
        </Node>
        """;

    public Sample[] All =>
    [
        new("Toolkit/list", game =>
        {
            Show(game, Pages);
            game.Tap("Cell 0");
        }),
        new("Toolkit/grid", game =>
        {
            Show(game, Pages).GetInChildren<PageView>()!.index = 1;
            game.Tap("tab-b");
        }),
        new("Toolkit/widgets", game =>
        {
            var picture = Show(game, Widgets).GetInChildren<HorizontalFlexBoxLayout>()!.Node.Children[0].Need<UiImage>();
            var placeholder = picture.Sprite;
            picture.SetSourceUrl("file://" + BuiltIn.FileOf("avatar/avatar_3"));
            game.Host.Until(() => picture.Sprite != placeholder);
        }),
    ];

    private static string Banner(string gradient, string emblem, string key) => $"""
        <Node>
          <UiImage Gradient="{gradient}" Radius="24" />
          <Node top="24" size="96 96"><UiImage Style="Emblem" Sprite="emblems/{emblem}" /></Node>
          <Node left="20" right="20" bottom="20" height="48"><UiText Style="Title" Key="{key}" /></Node>
        </Node>
        """;

    private static string Tab(string key, string view) => $"""
        <Node id="tab-{view}">
          <UiText Style="Label" Key="{key}" />
          <ToggleTextTMP><m_colorData on="Ink" off="Mute" /><m_textData enable="false" /></ToggleTextTMP>
          <KViewButton viewId="{view}" /><Clickable onClicked="#tab-{view}.OnClick" />
        </Node>
        """;

    private static Node Show(GameDriver game, string body)
    {
        var xml = $"""
            <Node template="Ui/Page" id="page" Title="list.all">
              <SafeArea />
              <Change of="page.backdrop"><InvertSafeArea /></Change>
              <Change of="page.body">{body}</Change>
            </Node>
            """;
        var root = Template.Parse("Toolkit", xml).Build(UiCanvas.Create("Toolkit", depth: 60).Node);
        root.GetInChildren<LoopListGridLayout>(includeInactive: true)?.InitScrollView(10_000, static (_, item, index) =>
        {
            item.Node.Need<UiImage>().Sprite = BuiltIn.Need<Sprite>($"avatar/avatar_{index % 7 + 1}");
            return item;
        });
        game.Settle();
        return root;
    }
}

internal sealed class SampleLevels : DataSourceAssetT<int>
{
    public SampleLevels() => Data.AddRange(Enumerable.Range(1, 10_000));
}

internal sealed class SampleLevelCell : Component, ICell
{
    public UiText label = null!;

    public void SetData(int dataIndex, object? data) => label.SetKey("ui.level_number", data);
}
