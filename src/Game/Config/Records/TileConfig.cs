namespace Starlume;

/// <summary>Colours of slide and long tiles, and the hit area of slide tiles.</summary>
public sealed partial class TileConfig
{
    public bool enable;
    public bool showLine;
    public float tileSlideWidth = 1f;
    public float sliderOffsetX = 0.6f; // lane widths
    public float sliderOffsetY = 0.2f; // lane widths
    public float sliderPercentY = 0.125f;
    public float sliderFill = 1.25f; // world units
    public string currentSlider = "slider2";
    public string currentHolder = "holder";
    public List<TileConfigItem> tiles = [];
}

/// <summary>One named set of tile colours.</summary>
public sealed partial class TileConfigItem
{
    public string type = "slider";
    public List<string> colors = [];
    public bool repeat;
    public string? holdColor;
}
