using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Fits its rectangle to <see cref="Screen.SafeArea"/> when it starts. Its parent must cover the screen.</summary>
public sealed class SafeArea : Component
{
    public bool debug;

    public override void OnStart()
    {
        var area = Screen.SafeArea;
        if (area.Min == Vector2.Zero) return;
        if (debug) EngineLog.Info($"Screen: {Screen.Width}x{Screen.Height} | safeArea: {area}");
        Anchor(Node, area.Min / Screen.Size, area.Max / Screen.Size);
    }

    internal static void Anchor(Node node, Vector2 min, Vector2 max)
    {
        var rect = node.MakeRect();
        rect.AnchorMin = min;
        rect.AnchorMax = max;
        rect.SizeDelta = Vector2.Zero;
    }
}

/// <summary>Makes a child of a <see cref="SafeArea"/> cover the whole screen again.</summary>
public sealed class InvertSafeArea : Component
{
    public override void OnStart()
    {
        var area = Screen.SafeArea;
        SafeArea.Anchor(Node, -area.Min / area.Size, (Screen.Size - area.Min) / area.Size);
    }
}
