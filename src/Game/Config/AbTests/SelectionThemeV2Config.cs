namespace Starlume;

/// <summary>From which song start or level on a theme may be chosen before a game.</summary>
public sealed class SelectionThemeV2Config
{
    public int songStartX;
    public int levelX = -1;
    public List<SelectionThemeV2Data> listTheme = [];
    public SelectionThemeV2Data? themePlayed;
}

public sealed class SelectionThemeV2Data
{
    public TypeSelectionThemeV2Data type;
    public string? name;
}

public enum TypeSelectionThemeV2Data
{
    DEFAULT,
    REWARDED,
    VIP,
}
