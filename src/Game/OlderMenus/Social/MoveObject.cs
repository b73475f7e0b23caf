using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// A panel that makes room when the profile menu above it opens. Otherwise <see cref="MergeScene_Aug2_Op_3_4"/> places it.
/// </summary>
public sealed class MoveObject : Component
{
    private const float MoveSeconds = 0.25f;

    public ClipPanel panelScale = null!;

    /// <summary>Holds the panel, and moves by <see cref="moveValue"/> with the menu.</summary>
    public Node tween = null!;

    // Y and height for each shape of the screen, while the menu is folded.
    public Vector2 scaleFor9_16;
    public Vector2 scaleFor2_3;
    public Vector2 scaleFor3_4;

    /// <summary>How much less the panel shows while the menu is open.</summary>
    public float moveValue = -155;

    public override void OnEnable() => this.Listen<bool>(MessageBusType.OnMoveMenu, SetPanel);

    public void SetPanel(bool isReset)
    {
        if (MergeScene_Aug2_Op_3_4.Variant != ABSceneThemesAug2.Op4) return;
        panelScale.Fit(scaleFor9_16, scaleFor2_3, scaleFor3_4);
        var region = panelScale.Region;
        if (!isReset) panelScale.Region = region with { Y = region.Y + moveValue / 2, Height = region.Height - moveValue };
        Tween.Kill(tween);
        tween.MoveYTo(isReset ? 0 : -moveValue * ClipPanel.Unit, MoveSeconds);
    }
}

/// <summary>Asks the profile menu to announce its state again once its node has come back.</summary>
public sealed class ResetAnmWhenActive : Component
{
    public override void OnEnable()
    {
        UntilDisabled(() => Tween.Kill(this));
        Tween.Call(this, 0.1f, static () => MessageBus.Annouce(new Message(MessageBusType.CanMoveMenu)));
    }
}
