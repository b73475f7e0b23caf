using Starlume.Engine;

namespace Starlume;

/// <summary>Assigns the install one of the volume-curve options by weight, and gives the curve's volume at a position.</summary>
public sealed class ABSmoothnessManager : MonoSingleton<ABSmoothnessManager>
{
    private const string Pref = "AB_ABSmoothness";
    private const int Whole = 100;

    /// <summary>The positions at which the volume changes.</summary>
    private static readonly float[] ListChangeVolume = [9, 9.25f, 9.5f, 9.75f, 10, 10.25f, 10.5f, 10.75f, 11];

    private int _currOption = -1;
    private float[]? _listVolumeOP2;

    private static GameConfigModel Config => ConfigManager.Instance.configs;

    /// <summary>An option of weight 100 is forced; otherwise the first draw is kept. A draw beyond all weights gives 0, for now.</summary>
    public int GetCurrOptionSmoothness()
    {
        var weights = Config.listABSmooth;
        if (_currOption < 0) _currOption = weights.IndexOf(Whole);
        if (_currOption < 0) _currOption = Prefs.GetInt(Pref, -1);
        if (_currOption >= 0) return _currOption;
        var draw = Rand.Range(0, Whole);
        for (var i = 0; i < weights.Count; i++)
        {
            draw -= weights[i];
            if (draw >= 0) continue;
            Prefs.SetInt(Pref, i);
            return _currOption = i;
        }

        return 0;
    }

    /// <summary>In each interval the volume falls from the next higher configured one to the interval's own.</summary>
    public float GetRealVolume(float pos)
    {
        var (points, volumes) = (ListChangeVolume, GetConfigVolume());
        if (volumes.Length == 0) return 1;
        if (pos >= points[^1]) return volumes[^1];
        if (pos < points[0]) return volumes[0];
        var i = Math.Max(0, Array.FindLastIndex(points, point => point <= pos));
        if (i >= volumes.Length) return volumes[^1];
        var rest = (points[i + 1] - pos) / (points[i + 1] - points[i]);
        return volumes[i] + rest * (GetTheNextVolume(i) - volumes[i]);
    }

    /// <summary>The smallest configured volume above that at an index; 1 when there is none.</summary>
    public float GetTheNextVolume(int index)
    {
        var volumes = GetConfigVolume();
        return volumes.Where(volume => volume > volumes[index]).DefaultIfEmpty(1).Min();
    }

    public float[] GetConfigVolume() => _listVolumeOP2 ??= [.. Config.listVolumeOP2];

    /// <summary>A tester's choice, for this run.</summary>
    public void GMSetSmooth(int op)
    {
        _currOption = op;
        LogV2.Log("Game smooth change " + op);
    }
}
