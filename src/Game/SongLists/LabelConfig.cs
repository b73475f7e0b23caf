using Starlume.Engine;

namespace Starlume;

/// <summary>The colours of the labels that songs bear in lists.</summary>
public static class LabelConfig
{
    public static Color GetLabelColor(string label) => label switch
    {
        "HOT" => Look.Orange,
        "NEW" => Look.Cyan,
        _ => Look.Violet,
    };
}
