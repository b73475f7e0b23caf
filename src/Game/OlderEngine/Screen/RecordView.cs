using Starlume.Engine;

namespace Starlume;

/// <summary>A row of stars or crowns, some of them won.</summary>
public sealed class RecordView : Component
{
    /// <summary>Visual states: the first is missing, the second won.</summary>
    public UiStates[] recordItem = [];
    public UiGroup widget = null!;

    /// <param name="fadeDuration">0 shows or hides it at once.</param>
    public void SetVisible(bool visible, float fadeDuration)
    {
        Tween.Kill(widget);
        var alpha = visible ? 1 : 0;
        if (fadeDuration <= 0)
        {
            widget.Node.Active = visible;
            widget.Alpha = alpha;
            return;
        }

        if (visible) widget.Node.Active = true;
        Tween.To(widget, () => widget.Alpha, value => widget.Alpha = value, alpha, fadeDuration).OnDone(() => widget.Node.Active = visible);
    }

    public void ShowNumRecord(int num, bool hideInactive)
    {
        if (num > recordItem.Length) return;
        for (var i = 0; i < recordItem.Length; i++)
        {
            recordItem[i].Node.Active = i < num || !hideInactive;
            recordItem[i].Set(i < num ? 1 : 0, animated: false);
        }
    }
}
