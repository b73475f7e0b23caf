namespace Starlume;

/// <summary>A switch that depends on the app version.</summary>
public sealed class BoolConfigByVersion
{
    public bool isDirty = true;
    public bool currentValue;
    public List<Config> configs = [];

    public sealed class Config
    {
        public int version;
        public bool value;
    }
}

/// <summary>A number that depends on the app version.</summary>
public sealed class IntConfigByVersion
{
    public bool isDirty = true;
    public int currentValue = -1;
    public List<Config> configs = [];

    public sealed class Config
    {
        public int version;
        public int value;
    }
}
