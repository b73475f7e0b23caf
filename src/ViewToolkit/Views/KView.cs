/*
 * Turns a view id or alias into shows on layers and keeps the instances that result. ShowView
 * picks the layers, ShowOn decides what happens on each, and DetailFor finds or creates the
 * KViewDetail, whose Show and Hide do the queued work. listDetails keeps instances for reuse until
 * they are freed, while a layer's stack holds those visible now. OnCreate registers the manager
 * before it shows the first view, so handlers can use the static calls.
 */
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>
/// Shows and hides the views that a scene declares, by id. The first manager to be created serves the static calls.
/// Every failure is a warning in the log.
/// </summary>
public sealed partial class KView : Component, IEventSource
{
    public const string LAYER_MAIN = "MAIN";
    public const string LAYER_POPUP = "POPUP";
    public const string LAYER_SYSTEM = "SYSTEM";

    /// <summary>Dispatched for each show, with the layer id and the view id.</summary>
    public const string EVENT_SHOW = "KView.Show";

    /// <summary>The view or alias to start with; empty for none.</summary>
    public string initViewId = "";

    /// <summary>
    /// The order matters: a view's layerIndex and the entries of an alias are positions in this
    /// list.
    /// </summary>
    public List<KViewLayer> viewLayers = [];
    public List<KViewInfo> viewInfos = [];
    public List<KViewAlias> aliases = [];

    private readonly List<KViewDetail> _detailStack = [];
    private Dictionary<string, string[]>? _aliasCache;

    /// <summary>Every instance that was created and not freed, oldest first.</summary>
    public List<KViewDetail> listDetails { get; } = [];

    /// <summary>The instance whose handler is running.</summary>
    public KViewDetail? currentDetail => _detailStack.LastOrDefault();

    /// <summary>
    /// Shows and hides have separate queues, so a hide does not wait for queued shows.
    /// </summary>
    public string animQueueShow => $"{RuntimeHelpers.GetHashCode(this)}-show";
    public string animQueueHide => $"{RuntimeHelpers.GetHashCode(this)}-hide";

    public override void OnCreate()
    {
        if (instance.Alive() && instance != this)
        {
            Destroy();
            return;
        }

        instance = this;
        viewLayers.ForEach((layer, index) => layer.index = index);
        viewInfos.ForEach((info, index) => info.index = index);
        if (!string.IsNullOrEmpty(initViewId)) ShowView(initViewId);
    }

    /// <param name="layerId">Overrides the view's own layer; aliases are not consulted then.</param>
    public void ShowView(string viewIdOrAlias, object? viewData = null, string? layerId = null)
    {
        // An explicit layer wins, then an alias, then a plain view id, so an alias hides a view of
        // the same name.
        if (!string.IsNullOrEmpty(layerId))
        {
            if (GetLayer(layerId, out var layer)) ShowOn(layer, viewIdOrAlias, viewData);
        }
        else if (GetAlias(viewIdOrAlias, out var viewIds))
        {
            // Templates cannot write empty entries, so missing ones at the end count as empty.
            for (var i = 0; i < viewLayers.Count; i++) ShowOn(viewLayers[i], viewIds.ElementAtOrDefault(i), viewData);
        }
        else if (GetView(viewIdOrAlias, out var info))
        {
            // An index outside the list gives null, which ShowOn reports.
            ShowOn(viewLayers.ElementAtOrDefault(info.layerIndex), viewIdOrAlias, viewData);
        }
    }

    public void HideLayer(string layerId)
    {
        if (!GetLayer(layerId, out var layer)) return;
        if (layer.allowEmpty) layer.HideAll();
        else EngineLog.Warning($"Can not hide layer {layerId}: allowEmpty == false!");
    }

    public void HideLastView(string layerId)
    {
        if (!GetLayer(layerId, out var layer)) return;
        if (layer.allowEmpty || layer.stack.Count != 1) layer.HideLast();
        else EngineLog.Warning($"Can not hide last View on layer: {layerId}: allowEmpty == false!");
    }

    /// <summary>Destroys the hidden instances.</summary>
    public void FreeUpRam()
    {
        // Runs backwards because DestroyView removes the entry from this list. IsWanted spares a
        // hidden view whose show is still queued.
        for (var i = listDetails.Count - 1; i >= 0; i--)
            if (listDetails[i] is { isVisible: false, IsWanted: false } detail) detail.DestroyView(removeFromKView: true);
    }

    public bool GetLayer(string layerId, [NotNullWhen(true)] out KViewLayer? result)
    {
        result = viewLayers.Find(layer => layer.id == layerId);
        if (result == null) EngineLog.Warning("Layer not found <" + layerId);
        return result != null;
    }

    public bool GetView(string viewId, [NotNullWhen(true)] out KViewInfo? result)
    {
        result = viewInfos.Find(info => info.viewId == viewId);
        if (result == null) EngineLog.Warning($"View not found <{viewId}>");
        return result != null;
    }

    public bool GetAlias(string alias, [NotNullWhen(true)] out string[]? result)
    {
        // The counts differ on the first call, when the table is null, and after an alias was
        // added or removed.
        if (_aliasCache?.Count != aliases.Count) BuildMap(aliases, ref _aliasCache, static entry => (entry.alias, entry.layerViewIds));
        return _aliasCache.TryGetValue(alias, out result);
    }

    internal void TriggerCallback(KViewDetail detail, Action handler)
    {
        // Handlers can nest: if one of A causes one of B to run, the stack is A, B until B
        // returns, and then A is current again. A nested call for the same detail pushes nothing,
        // so it must not pop either.
        var isPushed = currentDetail != detail;
        if (isPushed) _detailStack.Add(detail);
        else EngineLog.Warning("Something wrong? Same detail pushed twice?");
        Dispatcher.TryCatchWrapper(handler, useTryCatch: true);
        if (currentDetail != detail) EngineLog.Warning("Something wrong! Popping detail out of order!");
        else if (isPushed) _detailStack.RemoveAt(_detailStack.Count - 1);
    }

    /// <summary>
    /// With three layers and an alias with the entries "Home" and "-", the first layer shows Home,
    /// the second stays as it is and the third hides its views.
    /// </summary>
    private void ShowOn(KViewLayer? layer, string? viewId, object? viewData)
    {
        if (layer == null) EngineLog.Warning("Layer should not be null!");
        else if (string.IsNullOrEmpty(viewId)) layer.HideAll();
        else if (viewId != "-" && DetailFor(layer, viewId) is { } detail)
        {
            detail.viewData = viewData;
            // A view that is already wanted only gets the new data; its handlers are not told.
            if (!detail.IsWanted) detail.Show();
        }
    }

    private KViewDetail? DetailFor(KViewLayer layer, string viewId)
    {
        // A wanted instance is passed over only where duplicates are allowed, so a second show
        // uses another instance there.
        var detail = listDetails.Find(
            known => known.layer.id == layer.id && known.info.viewId == viewId && !(known.IsWanted && layer.allowDuplicated));
        if (detail != null || !GetView(viewId, out var info)) return detail;
        detail = new KViewDetail(this, info, layer);
        // Listed before it has a node, so that later shows can find it while its own is queued.
        listDetails.Add(detail);
        return detail;
    }
}
