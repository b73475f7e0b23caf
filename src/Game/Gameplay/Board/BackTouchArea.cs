using Starlume.Engine;

namespace Starlume;

/// <summary>Lies behind all tiles and tells the board of fingers that hit none.</summary>
public sealed class BackTouchArea : Component, IPressTarget
{
    public void OnPress(Press press)
    {
        if (!GMTool.isDisableBackTouch) GamePlayCore.Instance.OnPointerDown_BackCollider(press.World);
    }
}
