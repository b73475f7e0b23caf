/*
 * Forwards static calls to the manager in instance, so that callers need no reference to it. The
 * calls go through Active or hasValidInstance, which log a warning and turn the call into nothing,
 * or into an empty result, while no manager is alive. Popup queries read the visible stack of the
 * popup layer, so a popup whose show is still queued is not found. BuildMap fills lookup tables,
 * such as the alias table of the manager.
 */
using System.Diagnostics.CodeAnalysis;
using Starlume.Engine;

namespace Zelltone.Tindra;

// The calls that go to the active manager, and helpers that need none.
public sealed partial class KView
{
    /// <summary>
    /// Set by OnCreate. It can outlive its manager, so test it with hasValidInstance and not for
    /// null.
    /// </summary>
    public static KView? instance { get; private set; }

    /// <summary>False, with a warning, while there is no manager.</summary>
    [MemberNotNullWhen(true, nameof(instance))]
    public static bool hasValidInstance
    {
        get
        {
            if (instance.Alive()) return true;
            EngineLog.Warning("KView instance not found!");
            return false;
        }
    }

    private static KView? Active => hasValidInstance ? instance : null;
    /// <summary>
    /// Without a manager or a popup layer this is a new empty list; otherwise it is the layer's own
    /// stack, which callers must not change.
    /// </summary>
    private static List<KViewDetail> Popups => Active is { } view && view.GetLayer(LAYER_POPUP, out var layer) ? layer.stack : [];

    public static void Goto(string viewId, object? viewData = null, string? layer = null) => Active?.ShowView(viewId, viewData, layer);

    /// <param name="stack">False hides the last view of the main layer first.</param>
    public static void ShowPopup(string popupId, object? viewData = null, bool stack = true)
    {
        if (!hasValidInstance) return;
        if (!stack) instance.HideLastView(LAYER_MAIN);
        instance.ShowView(popupId, viewData, LAYER_POPUP);
    }

    /// <summary>
    /// Hides every visible popup, not just the top one, and only if the layer has allowEmpty.
    /// </summary>
    public static void HidePopup() => Active?.HideLayer(LAYER_POPUP);
    /// <summary>
    /// Goes straight to the view, so allowEmpty is not consulted.
    /// </summary>
    public static void HidePopupById(string popupId) => FindPopup(popupId)?.Hide();
    public static void CleanUp() => Active?.FreeUpRam();

    public static KViewDetail? GetTopPopup() => Popups.LastOrDefault();
    public static string? GetTopPopupId() => GetTopPopup()?.info.viewId;
    public static KViewDetail? FindPopup(string popupId) => Popups.Find(detail => detail.info.viewId == popupId);
    public static bool IsPopupShowing(string popupId) => FindPopup(popupId) != null;
    public static bool IsPopupOnTop(string popupId) => GetTopPopupId() is { } top && top == popupId;

    /// <summary>Creates a child that fills its parent.</summary>
    public static UiRect CreateRectTransform(string goName, Node parent) => parent.AddRect(goName).MakeRect();

    /// <summary>Refills a lookup table. Null items are skipped; null and repeated keys are skipped with a warning.</summary>
    public static void BuildMap<T, TKey, TValue>(
        IEnumerable<T> items, [NotNull] ref Dictionary<TKey, TValue>? map, Func<T, int, (TKey Key, TValue Value)> pair) where TKey : notnull
    {
        // The table is emptied in place, and TryAdd keeps the first of two equal keys.
        map ??= [];
        map.Clear();
        foreach (var (item, index) in items.WithIndices())
        {
            if (item == null) continue;
            var (key, value) = pair(item, index);
            if (key == null) EngineLog.Warning("Key should not be null!");
            else if (!map.TryAdd(key, value)) EngineLog.Warning($"Duplicated key found <{key}!");
        }
    }

    public static void BuildMap<T, TKey, TValue>(
        IEnumerable<T> items, [NotNull] ref Dictionary<TKey, TValue>? map, Func<T, (TKey Key, TValue Value)> pair) where TKey : notnull =>
        BuildMap(items, ref map, (item, _) => pair(item));

    public static void BuildMap<T, TKey>(IEnumerable<T> items, [NotNull] ref Dictionary<TKey, T>? map, Func<T, TKey> key)
        where TKey : notnull => BuildMap(items, ref map, (item, _) => (key(item), item));
}
