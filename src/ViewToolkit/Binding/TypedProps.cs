using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>A component that can show a text.</summary>
public interface IText
{
    string? text { get; set; }
}

/// <summary>A component that can show a share from 0 to 1.</summary>
public interface IProgress
{
    float progress { get; set; }
}

/// <summary>A component that can show a numbered state.</summary>
public interface IState
{
    int state { get; set; }
}

/// <summary>A component that can show a sprite.</summary>
public interface ISprite
{
    Sprite? sprite { get; set; }
}

/// <summary>A text, bound to an <see cref="IText"/> or a label.</summary>
public sealed class TextProp : MagicProp<string>, IText
{
    public override string? Value { get => GetValue(nameof(text)); set => SetValue(nameof(text), value); }
    public string? text { get => Value; set => Value = value; }

    public override object? DetectTarget(Node owner) => owner.Get<IText>() ?? FirstWith(owner, nameof(text));
}

/// <summary>A sprite, bound to an <see cref="ISprite"/> or an image.</summary>
public sealed class SpriteProp : MagicProp<Sprite>, ISprite
{
    public override Sprite? Value { get => GetValue(nameof(sprite)); set => SetValue(nameof(sprite), value); }
    public Sprite? sprite { get => Value; set => Value = value; }

    public override object? DetectTarget(Node owner) => owner.Get<ISprite>() ?? FirstWith(owner, nameof(sprite));
}

/// <summary>A share, bound to an <see cref="IProgress"/>, to the fill of an image, or to the right anchor of an unfilled image.</summary>
public sealed class ProgressProp : MagicProp<float>, IProgress
{
    public override float Value { get => GetValue(targetProperty); set => SetValue(targetProperty, value); }
    public float progress { get => Value; set => Value = value; }

    public string targetProperty => m_target switch { UiImage => "fillAmount", UiRect => "anchorMax", _ => nameof(progress) };

    public override object? DetectTarget(Node owner)
    {
        if (owner.Get<IProgress>() is { } own) return own;
        if (owner.Get<UiImage>() is not { } image) return null;
        return image.Fill == FillKind.Whole ? image.Rect : image;
    }

    public override void SetValue(string name, float value)
    {
        if (m_target is UiRect rect) rect.AnchorMax = rect.AnchorMax with { X = value };
        else base.SetValue(name, value);
    }

    public override float GetValue(string name) => m_target is UiRect rect ? rect.AnchorMax.X : base.GetValue(name);
}
