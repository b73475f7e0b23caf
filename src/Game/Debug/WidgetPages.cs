/*
 * Shows one sample page at a time, picked by the name given to Open or by the drop-down. Both ways
 * lead to ShowPage, which replaces the page held in _page and, after a short delay, lets Play make
 * the calls that its components need. Play reaches them through Find, which searches the page
 * built last. LevelSource and LevelCell supply and draw the numbers of a long list.
 */
using System.Numerics;
using Starlume.Engine;
using Zelltone.Tindra;

namespace Starlume;

/// <summary>The testers' samples of the components that templates can use. Each page is a template in "Debug/Widgets".</summary>
public sealed class WidgetPages : StateView
{
    private const int ItemCount = 10_000;
    private const float SettleSeconds = 0.1f;

    private static readonly string[] Names = ["Lists", "Toolkit", "Buttons", "Scrolling", "Texts", "Pictures", "Effects", "Motion",
        "Placement"];

    public UiDropDown pages = null!;
    public Node body = null!;

    private Node? _page;

    public static void Open(string page) => ViewFramework.OpenScreen(nameof(WidgetPages), page);

    /// <summary>
    /// The data must be one of Names: for anything else IndexOf gives -1, which ShowPage cannot use
    /// as an index.
    /// </summary>
    public override void OnSet(object? data)
    {
        pages.Options = [.. Names];
        pages.Changed.Add(ShowPage);
        // Setting the drop-down silently keeps ShowPage from running through Changed as well, so
        // the first page is built once, by the direct call.
        pages.SetWithoutNotify(Array.IndexOf(Names, data));
        ShowPage(Array.IndexOf(Names, data));
    }

    private void ShowPage(int index)
    {
        _page.IfAlive()?.Destroy();
        _page = Template.Find("Debug/Widgets/" + Names[index]).Build(body);
        // Drops a Play still waiting for the former page; otherwise it would look for that page's
        // components in the new one and find none.
        Tween.Kill(this);
        Tween.Call(this, SettleSeconds, () => Play(Names[index]));
    }

    /// <summary>Makes the calls that the page's components expect from a screen.</summary>
    private void Play(string page)
    {
        switch (page)
        {
            case "Lists":
                Find<LoopListGridLayout>().InitScrollView(ItemCount, static (_, item, index) =>
                {
                    // Seven pictures repeat along the list: index 0 gets avatar_1, index 6 gets
                    // avatar_7 and index 7 gets avatar_1 again.
                    item.Node.Need<UiImage>().Sprite = BuiltIn.Need<Sprite>($"avatar/avatar_{index % 7 + 1}");
                    return item;
                });
                break;
            case "Toolkit":
                Find<HorizontalFlexBoxLayout>().Node.Children[0].Need<UiImage>().SetSourceUrl(UrlOf("avatar/avatar_3"));
                break;
            case "Buttons":
                Find<ShaderAvatar>().DownloadFacebookAvatar(UrlOf("avatar/avatar_3"), null);
                var hint = Find<TutorialPopupHelper>();
                // The message is made at each click, so it carries the text and priority that the
                // helper has by then.
                hint.Node.Need<UiButton>().Click.Add(() => hint.OnEngageMsg(new Message(hint.engageMessage, hint.priority)));
                break;
            case "Scrolling":
                Find<SimpleLoopListView>().Init(
                    ItemCount, static (index, row) => row.Node.GetInChildren<UiText>()!.SetKey("ui.level_number", index + 1));
                break;
            case "Texts":
                Find<TextZel>().LimitCharTest();
                Find<UITimer>().Init(5);
                Find<CountdownView>().DoCountdown(8, 1);
                Find<TextArea>().Show("+120");
                break;
            case "Pictures":
                Find<PictureView>().Show("covers/sakura");
                Find<LoadWebImage>().UpdateImageURL(UrlOf("covers/spring"));
                Find<BGStyleLoader>().id = "hot";
                Find<BGStyleLoader>().idCorner = "emblems/crown";
                break;
            case "Effects":
                Find<AlphaGradient>().SetupMaterial();
                Find<AlphaGradient>().SetPercentage(0.5f);
                Find<SpriteFill>().SetFill(0.7f);
                Find<SetAlphaInEditor>().SetAlpha(0.4f);
                break;
            case "Motion":
                Find<ButtonZoomAnimation>().StartZoomAnimation2();
                Find<ScaleAnimBar>().PlayAnim(new Vector2(50, 0));
                Find<UiSlider>().Value = 0.7f;
                break;
            case "Placement":
                Find<FitPosPreserveAspect>().Fit();
                Find<CanvasGroupController>().ToggleFadeOnOff(false, 1);
                break;
        }
    }

    /// <summary>
    /// Needs a built page. Hidden components are found too; a missing one comes back as null
    /// despite the return type, so the name in Play must match the template.
    /// </summary>
    private T Find<T>() where T : class => _page!.GetInChildren<T>(includeInactive: true)!;

    private static string UrlOf(string picture) => "file://" + BuiltIn.FileOf(picture);
}

/// <summary>The numbers of ten thousand levels, for the sample of a long list.</summary>
public sealed class LevelSource : DataSourceAssetT<int>
{
    /// <summary>
    /// The second argument is a count, so the data runs from 1 to 10,000 and needs no shift before
    /// it is shown.
    /// </summary>
    public LevelSource() => Data.AddRange(Enumerable.Range(1, 10_000));
}

/// <summary>A row of the long list.</summary>
public sealed class LevelCell : Component, ICell
{
    public UiText label = null!;

    public void SetData(int dataIndex, object? data) => label.SetKey("ui.level_number", data);
}
