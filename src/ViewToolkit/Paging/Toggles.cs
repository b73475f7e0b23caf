using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Something that shows one of two looks. Setting the value applies the look, even if it did not change.</summary>
public interface IToggle
{
    bool isOn { get; set; }
}

/// <summary>A pair of looks.</summary>
[AuthoredRecord]
public class ToggleData
{
    /// <summary>False leaves the target's property alone.</summary>
    public bool enable = true;
}

/// <inheritdoc/>
public class ToggleDataT<T> : ToggleData
{
    public T? on, off;

    public T? Get(bool isOn) => isOn ? on : off;

    internal void SetBoth(T? value)
    {
        on = value;
        off = value;
    }
}

public sealed class ToggleColor : ToggleDataT<Color>;

public sealed class ToggleSprite : ToggleDataT<Sprite>;

public sealed class ToggleText : ToggleDataT<string>
{
    /// <summary>The texts are keys of the text table.</summary>
    public bool areKeys;
}

/// <summary>Base of the components that switch the look of their node.</summary>
public class ToggleBase : Component, IToggle
{
    public bool m_isOn;

    public bool isOn
    {
        get => m_isOn;
        set
        {
            m_isOn = value;
            Refresh();
        }
    }

    public virtual void Refresh() { }
}

/// <summary>Switches the sprite and the colour of the image on its node.</summary>
[AttachTo(typeof(UiImage), label = "Toggle", onAttached = nameof(OnAttached))]
public sealed class ToggleImage : ToggleBase
{
    public ToggleColor m_colorData = new();
    public ToggleSprite m_spriteData = new();

    public override void Refresh()
    {
        if (Get<UiImage>() is not { } image) return;
        if (m_spriteData.enable) image.Sprite = m_spriteData.Get(m_isOn);
        if (m_colorData.enable) image.Color = m_colorData.Get(m_isOn);
    }

    /// <summary>Takes the image's current look for both states.</summary>
    public void OnAttached()
    {
        if (Get<UiImage>() is not { } image) return;
        m_colorData.SetBoth(image.Color);
        m_spriteData.SetBoth(image.Sprite);
    }
}

/// <summary>Switches the text and the colour of the label on its node.</summary>
[AttachTo(typeof(UiText), label = "Toggle", onAttached = nameof(OnAttached))]
public sealed class ToggleTextTMP : ToggleBase
{
    public ToggleColor m_colorData = new();
    public ToggleText m_textData = new();

    public override void Refresh()
    {
        if (Get<UiText>() is not { } label) return;
        if (m_textData is { enable: true, areKeys: true }) label.Key = m_textData.Get(m_isOn);
        else if (m_textData.enable) label.Text = m_textData.Get(m_isOn) ?? "";
        if (m_colorData.enable) label.Color = m_colorData.Get(m_isOn);
    }

    /// <summary>Takes the label's current look for both states.</summary>
    public void OnAttached()
    {
        if (Get<UiText>() is not { } label) return;
        m_colorData.SetBoth(label.Color);
        m_textData.areKeys = label.Key != null;
        m_textData.SetBoth(label.Key ?? label.Text);
    }
}

/// <summary>Switches all toggles that were active on and below its node when it was created.</summary>
public sealed class ToggleControl : Component, IToggle
{
    public bool m_isOn;

    public ToggleBase[] list { get; private set; } = [];

    public bool isOn
    {
        get => m_isOn;
        set
        {
            m_isOn = value;
            Refresh();
        }
    }

    public override void OnCreate()
    {
        list = [.. Node.AllInChildren<ToggleBase>()];
        Refresh();
    }

    public void Refresh()
    {
        foreach (var toggle in list)
            if (toggle.Alive()) toggle.isOn = m_isOn;
    }
}
