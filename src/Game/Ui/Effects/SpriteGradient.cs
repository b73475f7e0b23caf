using Starlume.Engine;

namespace Starlume;

/// <summary>Colours a white sprite from bottom to top with one of several named colour sets.</summary>
public sealed class SpriteGradient : Component
{
    public const string DEFAULT = "default";
    public const string TOP_COLOR = "_TopColor";
    public const string BOT_COLOR = "_BottomColor";
    public const string SHADER_NAME = "Custom/SpriteGradient";

    private readonly Dictionary<Color, Material> _materials = [];

    /// <summary>Applies <see cref="materialName"/> at the start.</summary>
    public bool autoRefreshDefault;

    public Color top = Color.White;
    public Color bottom = Color.White;
    public string materialName = DEFAULT;
    public List<ColorInfo> colorInfos = [];
    public SpriteRenderer? spriteRenderer;

    public override void OnStart()
    {
        if (autoRefreshDefault) Refresh(materialName);
    }

    /// <summary>Stores the colours; <see cref="Refresh"/> applies them.</summary>
    public void SetColor(Color top, Color bottom)
    {
        this.top = top;
        this.bottom = bottom;
    }

    public ColorInfo? GeInfoColorByName(string name)
    {
        foreach (var info in colorInfos)
            if (info.name == name) return info;
        return null;
    }

    /// <summary>The component's material for a top colour, created on first use.</summary>
    public Material GetMaterialByName(Color color) =>
        _materials.TryGetValue(color, out var material) ? material : _materials[color] = new Material(SHADER_NAME);

    /// <summary>Applies a colour set, or the current colours if there is no such set, with the renderer's opacity.</summary>
    public void Refresh(string name)
    {
        if ((spriteRenderer ??= Get<SpriteRenderer>()).IfAlive() is not { } renderer) return;
        materialName = name;
        var colors = GeInfoColorByName(name)?.colors;
        bottom = (colors is [var first, ..] ? first : bottom).WithAlpha(renderer.Alpha);
        top = (colors is [_, var second, ..] ? second : top).WithAlpha(renderer.Alpha);
        renderer.Material = GetMaterialByName(top);
        renderer.Material.SetColor(TOP_COLOR, top);
        renderer.Material.SetColor(BOT_COLOR, bottom);
    }
}

/// <summary>A colour set of a <see cref="SpriteGradient"/>: the bottom colour, then the top colour.</summary>
[AuthoredRecord]
public sealed class ColorInfo
{
    public string name = "";
    public List<Color> colors = [];
}
