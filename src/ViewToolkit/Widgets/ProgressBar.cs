using System.Globalization;
using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Shows a share from 0 to 1 as a bar and as a text.</summary>
public sealed class ProgressBar : Component, IProgress
{
    [DynamicRange(0, 1)] public float m_Progress;
    public TextProp? text;
    public string textFormat = "Loading...{0:p0}";

    /// <summary>An image with a fill shows the share by that; any other is stretched by its right anchor.</summary>
    public UiImage? fill;

    public float progress
    {
        get => m_Progress;
        set
        {
            m_Progress = value;
            Refresh();
        }
    }

    public override void OnCreate() => Refresh();

    private void Refresh()
    {
        if (text != null) text.Value = string.Format(CultureInfo.CurrentCulture, textFormat, m_Progress);
        if (!fill.Alive()) return;
        if (fill.Fill == FillKind.Whole) fill.Rect.AnchorMax = new Vector2(m_Progress, 1);
        else fill.FillAmount = m_Progress;
    }
}
