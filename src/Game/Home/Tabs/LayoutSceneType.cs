using Starlume.Engine;

namespace Starlume;

/// <summary>Marks the root of a page's template and names its slide.</summary>
public sealed class ObjectScenePrefab : Component
{
    public MergeSceneType mySceneType;
    public AnimHorizontal myAnimHorizontal = null!;
}

/// <summary>The slot of one page in the content area. The slot is inactive while its tab is not offered.</summary>
public sealed class LayoutSceneType : Component
{
    public MergeSceneType mySceneType;

    /// <summary>The index in the area's page list.</summary>
    public int MyOrder { get; set; }

    public AnimHorizontal? animScrollview { get; private set; }
    public PrefabLoader? loader => Get<PrefabLoader>();
    public bool isInit { get; private set; }

    public void InitPrefab(Action done)
    {
        if (isInit) Loaded(done);
        else if (loader is { } source) source.Load(_ => Loaded(done));
        else LogV2.LogError("prefabloader is null");
    }

    public void InitAnimStatus(int currentOrder, Node center, Node top, Node bot, Node left, Node right)
    {
        if (animScrollview.IfAlive() is not { } slide)
        {
            LogV2.LogError("Fail to init animScrollview = Null");
            return;
        }

        slide.centerPos = center;
        slide.topPos = top;
        slide.bottomPos = bot;
        slide.leftPos = left;
        slide.rightPos = right;
        slide.init(ColumnFor(currentOrder));
    }

    /// <summary>Slides the page to where it belongs while the page of that order is shown.</summary>
    public void StartAnim(int order)
    {
        var column = ColumnFor(order);
        if (animScrollview.Alive() && animScrollview.posCacheType != column) animScrollview.SwitchTo(column);
    }

    /// <summary>A page that was jumped over still stands on its old side, from where it would cross the leaving page.</summary>
    internal void PlaceBeside(int order)
    {
        if (animScrollview.Alive()) animScrollview.init(ColumnFor(order));
    }

    public void ChangeAnimScrollview(AnimHorizontal anim) => animScrollview = anim;

    private PosCache ColumnFor(int order) => MyOrder == order ? PosCache.CENTER : MyOrder < order ? PosCache.LEFT : PosCache.RIGHT;

    private void Loaded(Action done)
    {
        if (!animScrollview.Alive())
        {
            if (Node.GetInChildren<ObjectScenePrefab>(includeInactive: true) is { } page)
            {
                animScrollview = page.myAnimHorizontal;
                animScrollview.SetTarget(page.Node);
                animScrollview.tabType = mySceneType;
                page.mySceneType = mySceneType;
            }
            else
            {
                LogV2.LogError("gameObject should include ObjectScenePrefab");
            }
        }

        isInit = true;
        done();
    }
}
