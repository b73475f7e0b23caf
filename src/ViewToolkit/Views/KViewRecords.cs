using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>A layer of a <see cref="KView"/>: where its views are created, and how many of them may be visible.</summary>
[AuthoredRecord]
public sealed class KViewLayer
{
    public string id = "";
    public Node? parent;

    /// <summary>The layer may be left without a visible view.</summary>
    public bool allowEmpty;

    /// <summary>Several views may be visible; otherwise a new one replaces the visible one.</summary>
    public bool allowStack;

    /// <summary>A view that is visible may be shown a second time.</summary>
    public bool allowDuplicated;

    public int index { get; internal set; }

    /// <summary>The visible views, oldest first.</summary>
    public List<KViewDetail> stack { get; } = [];

    public bool HideAt(int stackIndex)
    {
        if (stackIndex < 0 || stackIndex >= stack.Count) return false;
        stack[stackIndex].Hide();
        return true;
    }

    public bool HideLast() => HideAt(stack.Count - 1);

    public void HideAll()
    {
        for (var i = stack.Count - 1; i >= 0; i--) HideAt(i);
    }
}

/// <summary>The declaration of a view.</summary>
[AuthoredRecord]
public sealed class KViewInfo
{
    public string viewId = "";
    public Template? template;

    /// <summary>A node of the scene that is shown in place, instead of a copy of a template.</summary>
    public Node? placed;

    [DynamicRange(0, 10)] public float transitionTime = 0.5f;
    [DynamicRange(0, 4)] public int layerIndex;

    public int index { get; internal set; }
}

/// <summary>A name for one view on each layer.</summary>
[AuthoredRecord]
public sealed class KViewAlias
{
    public string alias = "";

    /// <summary>By layer index: a view id, "-" to leave the layer alone, or empty to hide all of its views.</summary>
    public string[] layerViewIds = [];
}

/// <summary>A component on a view's root that is told once which instance it belongs to.</summary>
public interface IKViewInit
{
    void Init(KViewDetail detail);
}

/// <summary>A component on a view's root that takes part in its transitions.</summary>
public interface IKViewTransition
{
    void OnBeforeShow(KViewDetail detail);
    void OnAfterShow(KViewDetail detail);
    void OnBeforeHide(KViewDetail detail);
    void OnAfterHide(KViewDetail detail);
}
