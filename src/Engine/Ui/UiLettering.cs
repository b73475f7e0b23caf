namespace Starlume.Engine;

public enum TextAlign { Left, Center, Right }

public enum TextPlace { Top, Middle, Bottom }

/// <summary>How letters look; shared by texts and numbers.</summary>
public abstract class UiLettering : UiGraphic
{
    private float _size = 24;
    private FontWeight _weight = FontWeight.Bold;
    private TextAlign _align = TextAlign.Center;

    [Authored] public float Size { get => _size; set => Set(ref _size, value); }
    [Authored] public FontWeight Weight { get => _weight; set => Set(ref _weight, value); }
    [Authored] public TextAlign Align { get => _align; set => Set(ref _align, value); }
    [Authored] public TextPlace Place { get; set; } = TextPlace.Middle;

    /// <summary>A gradient in place of the colour, from the top of the text to its bottom, or at another angle.</summary>
    [Authored] public Color[]? Gradient { get => Look.Gradient.Colors; set => Look.Gradient.Colors = value; }

    [Authored] public float GradientAngle { get => Look.Gradient.Angle; set => Look.Gradient.Angle = value; }
    [Authored] public float Outline { get => Look.Outline; set => Look.Outline = value; }
    [Authored] public Color OutlineColor { get => Look.OutlineColor; set => Look.OutlineColor = value; }

    /// <summary>How far a soft light around the letters reaches; 0 for none.</summary>
    [Authored] public float Glow { get => Look.Glow; set => Look.Glow = value; }
    [Authored] public Color GlowColor { get => Look.GlowColor; set => Look.GlowColor = value; }

    internal TextLook Look { get; } = new();

    /// <summary>Something changed that needs a new layout.</summary>
    protected abstract void Reset();

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Reset();
    }
}
