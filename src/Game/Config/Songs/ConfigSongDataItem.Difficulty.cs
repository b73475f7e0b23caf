using System.Globalization;
using Starlume.Engine;

namespace Starlume;

public partial class ConfigSongDataItem
{
    /// <summary>The song's difficulty in words, by the distance at which its notes begin; empty for players who are not shown it.</summary>
    public string GetDifficultText()
    {
        var config = ConfigManager.Instance.configs;
        if (config.cacheBoundDifficulty.Count != 2)
            config.cacheBoundDifficulty = ReadBounds();
        if (config.cacheBoundDifficulty is not [var middle, var high])
            return "";
        return Localization.Get(beginDistanceBySecond < middle ? "954" : beginDistanceBySecond >= high ? "956" : "955");
    }

    private static List<float> ReadBounds()
    {
        var bounds = new List<float>();
        foreach (var part in AbtestController.Instance.GetDataOptionAb(ABName.AB_SHOW_DIFFICULTY).Split(','))
        {
            if (float.TryParse(part, CultureInfo.InvariantCulture, out var bound))
                bounds.Add(bound);
        }
        return bounds.Count == 2 ? bounds : [];
    }
}
