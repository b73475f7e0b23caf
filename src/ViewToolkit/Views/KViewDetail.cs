/*
 * Creates a view's node on demand and moves it through show and hide. Show and Hide record the
 * wish in IsWanted at once and queue the rest; Begin and End then run around the transition time
 * and check the state again, because other calls may have come in between. Begin changes the
 * layer's stack and isVisible, and End deactivates what was hidden. Handlers on the node are
 * notified through the manager's TriggerCallback.
 */
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>One instance of a view on a layer. It is hidden and shown again until its manager frees it.</summary>
public sealed class KViewDetail(KView manager, KViewInfo viewInfo, KViewLayer viewLayer)
{
    /// <summary>
    /// Grows with each Hide, so a queued show can tell that it was cancelled: a show queued at 0
    /// does nothing once the count is 1.
    /// </summary>
    private int _hideRequests;
    private bool _isDestroyed;

    public KView kView => manager;
    public KViewInfo info => viewInfo;
    public KViewLayer layer => viewLayer;

    /// <summary>Optional user data, cleared when the view hides.</summary>
    public object? viewData { get; set; }

    public Node? viewGO { get; private set; }
    public ClipPlayer? anim { get; private set; }
    public IKViewTransition[] viewTrans { get; private set; } = [];
    public bool isVisible { get; private set; }

    /// <summary>What <see cref="isVisible"/> will be once the queued transitions have run.</summary>
    internal bool IsWanted { get; private set; }

    private bool IsGone => _isDestroyed || !kView.Alive();

    public void Show()
    {
        var replaces = !layer.allowStack
            && (layer.stack.Count > 0 || kView.listDetails.Exists(other => other.layer == layer && other.IsWanted));
        // Clears this view's own flag as well, so IsWanted must be set after it.
        if (replaces)
            foreach (var other in kView.listDetails.Where(other => other.layer == layer)) other.IsWanted = false;
        IsWanted = true;

        var hideRequests = _hideRequests;
        var hasBegun = false;
        KViewDetail? previous = null;
        // The first view on an empty layer that does not stack has nothing to replace and takes no
        // transition time.
        CoroutineExtention.StartTimeProcessQueue(Begin, End, replaces || layer.allowStack ? info.transitionTime : 0, kView.animQueueShow);

        void Begin()
        {
            if (IsGone || isVisible || hideRequests != _hideRequests) return;
            // Looked up only now, since transitions queued earlier may have changed the layer.
            previous = layer.allowStack ? null : layer.stack.LastOrDefault();
            hasBegun = true;
            // The new view comes first, while the old one is still on the stack: KViewTransition
            // slides a view in only if the stack is not empty.
            BeforeShow();
            previous?.BeforeHide();
        }

        void End()
        {
            previous?.AfterHide();
            if (hasBegun) Notify(handler => handler.OnAfterShow(this));
        }
    }

    public void Hide()
    {
        IsWanted = false;
        _hideRequests++;
        var hasBegun = false;
        CoroutineExtention.StartTimeProcessQueue(Begin, End, info.transitionTime, kView.animQueueHide);

        void Begin()
        {
            // If Show was called again before this runs, IsWanted is true and the view simply
            // stays visible.
            hasBegun = !IsGone && isVisible && !IsWanted;
            if (hasBegun) BeforeHide();
        }

        void End()
        {
            if (hasBegun) AfterHide();
        }
    }

    public void RefreshViewData(object? newViewData) => viewData = newViewData;

    public void BringToTop() => viewGO.IfAlive()?.MoveToFront();

    /// <summary>Ends this instance. A node that was placed in the scene is only deactivated, so that it can be shown again.</summary>
    public void DestroyView(bool removeFromKView)
    {
        if (isVisible) EngineLog.Warning("Deleting a visible view?");
        IsWanted = false;
        LeaveLayer();
        if (removeFromKView) kView.listDetails.Remove(this);
        if (viewGO.Alive())
        {
            viewGO.Active = false;
            if (!info.placed.Alive()) viewGO.Destroy();
        }

        _isDestroyed = true;
        viewGO = null;
        anim = null;
        viewTrans = [];
    }

    public override string ToString() => $"KViewContext [layerId:{layer.id} viewId:{info.viewId}]";

    private void BeforeShow()
    {
        var node = viewGO.IfAlive() ?? CreateView();
        Notify(handler => handler.OnBeforeShow(this));
        isVisible = true;
        node.Active = true;
        if (anim is { IsDestroyed: false, First: not "" }) anim.Play(anim.First);
        layer.stack.Add(this);
        if (layer.allowStack) BringToTop();
        kView.Dispatch(KView.EVENT_SHOW, layer.id, info.viewId);
    }

    private Node CreateView()
    {
        var node = info.placed.IfAlive()
            ?? info.template?.Build(layer.parent, copy =>
            {
                copy.Name = info.viewId;
                copy.Active = true;
            })
            ?? throw new InvalidOperationException($"The view '{info.viewId}' has no template.");
        viewGO = node;
        // viewGO is set by now for Init to use, and the transitions are collected afterwards, so
        // those that Init adds are included.
        foreach (var component in node.Components.OfType<IKViewInit>().ToArray()) component.Init(this);
        viewTrans = [.. node.Components.OfType<IKViewTransition>()];
        anim = node.Get<ClipPlayer>();
        return node;
    }

    private void BeforeHide()
    {
        // Handlers run before LeaveLayer, while viewData and the place on the stack are still
        // there.
        Notify(handler => handler.OnBeforeHide(this));
        LeaveLayer();
    }

    private void LeaveLayer()
    {
        isVisible = false;
        // Data for a queued show must survive: with A visible, showing B and then A gives A new
        // data before B's turn hides it.
        if (!IsWanted) viewData = null;
        layer.stack.Remove(this);
    }

    private void AfterHide()
    {
        // Shows have a queue of their own, so the view may be back already.
        if (isVisible || !viewGO.Alive()) return;
        viewGO.Active = false;
        Notify(handler => handler.OnAfterHide(this));
    }

    private void Notify(Action<IKViewTransition> call)
    {
        // A handler may destroy the view, so the node is tested before each call.
        foreach (var handler in viewTrans)
            if (viewGO.Alive()) kView.TriggerCallback(this, () => call(handler));
    }
}
