using System.Globalization;

namespace Starlume;

/// <summary>A value that depends on the app version. Versions are compared as their digits run together: 2.10.3 is 2103.</summary>
public abstract class ConfigByVersion<T>(T unset)
    where T : struct
{
    public bool isDirty = true;
    public T currentValue = unset;
    public List<Config> configs = [];

    private readonly T _unset = unset;

    public sealed class Config
    {
        public int version;
        public T value;
    }

    /// <summary>The value of the highest entry that the version reaches, else of the lowest one. The first answer is kept.</summary>
    public T GetValueGreaterEqualTo(string version)
    {
        if (isDirty)
            SetValue(Find(version));
        return currentValue;
    }

    public void SetValue(T value)
    {
        currentValue = value;
        isDirty = false;
    }

    private T Find(string version)
    {
        if (configs.Count == 0
            || !int.TryParse(version.Replace(".", ""), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
            return _unset;
        if (configs.Count == 1)
            return configs[0]?.value ?? _unset;
        configs.Sort((a, b) => a.version.CompareTo(b.version));
        return (configs.FindLast(entry => entry.version <= number) ?? configs[0]).value;
    }
}

public sealed class BoolConfigByVersion() : ConfigByVersion<bool>(false);

public sealed class IntConfigByVersion() : ConfigByVersion<int>(-1);
