/*
 * Passes its view id and layer id to KView.Goto on a click; with an empty layerId, aliases and the
 * view's own layer decide.
 */
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Shows a view. Bind a button to it: Click="#id.OnClick".</summary>
public sealed class KViewButton : Component
{
    [TextDropDown(nameof(getListViewIds))] public string viewId = "";
    public string layerId = KView.LAYER_MAIN;

    public static string[] getListViewIds() => KView.hasValidInstance ? [.. KView.instance.viewInfos.Select(info => info.viewId)] : [];

    [Bindable]
    public void OnClick() => KView.Goto(viewId, null, layerId);
}
