using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A scripted move of a node between two places in its parent's space.</summary>
public static class MoveUtils
{
    /// <param name="objCallback">The callback is skipped when this has been destroyed meanwhile.</param>
    public static void MoveWithEaseType(
        Node? target, Node? objCallback, Vector2 vecStart, Vector2 vecEnd, Action? callbackFinish, Func<float, float> easyType, float time)
    {
        if (!target.Alive()) return;
        target.Position = vecStart;
        target.MoveTo(vecEnd, time).Ease(easyType).OnDone(() =>
        {
            if (objCallback.Alive()) callbackFinish?.Invoke();
        });
    }
}
