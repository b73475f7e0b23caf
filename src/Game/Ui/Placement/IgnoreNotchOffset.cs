using Starlume.Engine;

namespace Starlume;

/// <summary>Lets a stretched element cover the whole screen although a parent keeps to the safe area.</summary>
public sealed class IgnoreNotchOffset : Component
{
    public override void OnEnable()
    {
        if (!Node.GetInParents<DetectNotchScreen>().Alive()) return;
        var screen = ScreenShape.Current.Size;
        var safe = NotchScreenUtils.GetAreaSafe();
        var canvas = Node.GetInParents<UiCanvas>()?.Node.Rect?.Size ?? Screen.Size;
        var before = canvas * safe.Min / screen;
        var after = canvas * (screen - safe.Max) / screen;
        var rect = Node.MakeRect();
        rect.SizeDelta = before + after;
        rect.AnchoredPosition = rect.SizeDelta * rect.Pivot - before;
    }
}
