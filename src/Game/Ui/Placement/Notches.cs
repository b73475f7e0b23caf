using System.Numerics;
using Starlume.Engine;

namespace Starlume;

public enum NotchScreenOrientaton { Landscape, Portrait }

/// <summary>The part of the screen that is free of notches and round corners.</summary>
public static class NotchScreenUtils
{
    public static Bounds GetAreaSafe() => ScreenShape.Current.SafeArea;

    public static bool IsNotchScreen(NotchScreenOrientaton orientation) =>
        (orientation == NotchScreenOrientaton.Portrait ? GetAreaSafe().Min.Y : GetAreaSafe().Min.X) > 0;
}

/// <summary>Anchors its rectangle to the safe area, except while the top banner has taken over the layout.</summary>
public sealed class DetectNotchScreen : Component
{
    public NotchScreenOrientaton GameOrientation = NotchScreenOrientaton.Portrait;

    /// <summary>Ignores the banner.</summary>
    public bool skipReset;

    public override void OnCreate()
    {
        this.Listen<bool>(MessageBusType.TopBannerStatus, Apply, Until.Destroyed);
        this.Listen(MessageBusType.ProductPurchased, () => Apply(hasBanner: false), Until.Destroyed);
    }

    public override void OnEnable() => Apply(BannerSpace.IsTopBannerShown);

    private void Apply(bool hasBanner)
    {
        var rect = Node.MakeRect();
        if (hasBanner && !skipReset)
        {
            rect.AnchoredPosition = Vector2.Zero;
            rect.SizeDelta = Vector2.Zero;
            return;
        }

        var screen = ScreenShape.Current;
        rect.AnchorMin = screen.SafeArea.Min / screen.Size;
        rect.AnchorMax = screen.SafeArea.Max / screen.Size;
    }
}

/// <summary>Moves a node of the board on a notched screen.</summary>
public sealed class ChangePositionOnNotchScreen : Component
{
    public Vector2 PosOffset;
    public NotchScreenOrientaton GameOrientation = NotchScreenOrientaton.Portrait;

    public override void OnStart()
    {
        if (!NotchScreenUtils.IsNotchScreen(GameOrientation)) return;
        if (Node.Rect != null) LogV2.LogWarning($"{this}: please use script DetectNotchScreen for RecTransform !!");
        else Node.Position += PosOffset;
    }
}

/// <summary>Moves nodes by one of two offsets, depending on whether the screen has a notch.</summary>
public sealed class FixPositionIPX : Component
{
    public List<ObjectPositionInfo> FixPositonObjects = [];

    public override void OnStart()
    {
        var hasNotch = NotchScreenUtils.IsNotchScreen(NotchScreenOrientaton.Portrait);
        foreach (var entry in FixPositonObjects) entry.Target.Position += hasNotch ? entry.DeltaChangeForNotch : entry.DeltaChange;
    }

    [AuthoredRecord]
    public sealed class ObjectPositionInfo
    {
        public Node Target = null!;
        public Vector2 DeltaChange;
        public Vector2 DeltaChangeForNotch;
    }
}
