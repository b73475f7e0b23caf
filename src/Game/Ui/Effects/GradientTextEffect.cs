using Starlume.Engine;

namespace kesso.UI;

/// <summary>Base of the effects that change how their node's label is painted.</summary>
public abstract class BaseTextEffect : Component
{
    public override void OnEnable() => ModifyMesh();

    /// <summary>Applies the effect; call it again after changing its settings.</summary>
    public void ModifyMesh()
    {
        if (IsWorking && Get<UiLettering>() is { } label) Process(label);
    }

    protected abstract void Process(UiLettering label);
}

public enum GradientType { Vertical, Horizontal }

/// <summary>Replaces a label's colour by a gradient from the bottom or the left. Fewer than two colours change nothing.</summary>
public sealed class GradientTextEffect : BaseTextEffect
{
    public GradientType gradientType;
    public Color[] colors = [Color.White, Color.White];

    protected override void Process(UiLettering label)
    {
        if (colors.Length < 2) return;
        label.Gradient = colors;
        label.GradientAngle = gradientType == GradientType.Vertical ? 90 : 0;
        UntilDisabled(() => label.Gradient = null);
    }
}
